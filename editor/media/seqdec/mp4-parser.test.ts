import { expect, test } from 'vitest';
import type { Bytes } from '../../../common/bytes';
import { AVC_RECORD, box, bytes, fragment, hevcRecord, trak, u32 } from '../../../tests/films/mp4';
import { Mp4Parser } from './mp4-parser';

// A track of 29.97 frames a second that starts 24024/30000 s late, and two samples, the first of them shown last.
const STREAM = Uint8Array.from(
  atob(
    'AAAAEGZ0eXBpc281AAAAAAAAATBtb292AAAAHG12aGQAAAAAAAAAAAAAAAAAAHUwAAAAAAAAAQx0cmFrAAAAMGVkdHMAAAAoZWxzdAAAAAAAAAACAABd2P////8AAQAAAAAAAAAAB9IAAQAAAAAA1G1kaWEAAAAgbWRoZAAAAAAAAAAAAAAAAAAAdTAAAAAAAAAAAAAAACFoZGxyAAAAAAAAAAB2aWRlAAAAAAAAAAAAAAAAAAAAAIttaW5mAAAAg3N0YmwAAAB7c3RzZAAAAAAAAAABAAAAa2F2YzEAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAHgAQ4AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAVYXZjQwFkACr/4QABZwEAAWgAAAB0bW9vZgAAABBtZmhkAAAAAAAAAAAAAABcdHJhZgAAABh0ZmhkAAIAKAAAAAEAAAPpAQEAAAAAABR0ZmR0AQAAAAAAAAAAABONAAAAKHRydW4BAAoFAAAAAgAAAHwCAAAAAAAABgAAB9IAAAAF///8FwAAABNtZGF0AAAAAmWIAAAAAUE=',
  ),
  (character) => character.charCodeAt(0),
);

function parsed(stream: Bytes, pieceLength = stream.length) {
  const parser = new Mp4Parser();
  for (let at = 0; at < stream.length; at += pieceLength) parser.push(stream.slice(at, at + pieceLength));
  const samples = parser.zdarzenia.flatMap((event) => (event.typ === 'probki' ? event.probki : []));
  return { parser, samples, errors: parser.bledy };
}

test.each([1, 13, STREAM.length])('a stream that comes in pieces of %i bytes', (length) => {
  const { parser, samples, errors } = parsed(STREAM, length);
  expect(parser.track).toMatchObject({
    timescale: 30000,
    codec: 'avc1.64002a',
    width: 1920,
    height: 1080,
    fmt: 'avc1',
    przesuniecie: 0.8008,
    mediaStart: 2002,
  });
  expect(samples).toEqual([
    { dts: 5005, pts: 7007, dur: 1001, key: true, data: Uint8Array.of(0, 0, 0, 2, 0x65, 0x88) },
    { dts: 6006, pts: 5005, dur: 1001, key: false, data: Uint8Array.of(0, 0, 0, 1, 0x41) },
  ]);
  expect(errors).toEqual([]);
});

test.each([
  ['sound comes first', [trak({ handler: 'soun' }), trak()], 'avc1.64002a', []],
  ['only sound', [trak({ handler: 'soun' })], undefined, []],
  ['HEVC', [trak({ fmt: 'hev1', record: box('hvcC', [...hevcRecord()]) })], 'hvc1.1.6.L93.B0', []],
  [
    'parameters only in the stream',
    [trak({ fmt: 'avc3', record: box('avcC', AVC_RECORD.with(5, 0xe0), [0]) })],
    '',
    ['nieobsługiwany kodek w mp4: avc3'],
  ],
  ['another codec', [trak({ fmt: 'mp4v' })], '', ['nieobsługiwany kodek w mp4: mp4v']],
])('tracks: %s', (_, tracks, codec, expected) => {
  const { parser, errors } = parsed(bytes(box('moov', ...tracks)));
  expect(parser.track?.codec).toBe(codec);
  expect(errors).toEqual(expected);
});

test('empty edits add up until something is shown', () => {
  const start = (...edits: [number, number][]) => {
    const { track } = parsed(bytes(box('moov', trak({ edits })))).parser;
    return [track!.przesuniecie, track!.mediaStart];
  };
  expect(start([500, -1], [250, -1], [9, 40], [100, -1], [9, 80])).toEqual([0.75, 40]);
  expect(start([500, -1])).toEqual([0.5, 0]);
  expect(start()).toEqual([0, 0]);
});

test('what is missing costs only its own samples', () => {
  const [first, second] = [fragment([{ time: 0, key: true }]), fragment([{ time: 5 }, { time: 7 }])];
  const moofOf = (made: number[]) => made.slice(0, new DataView(bytes(made).buffer).getUint32(0));
  const { samples, errors } = parsed(bytes(first.slice(moofOf(first).length), moofOf(first), second));
  expect(samples.map(({ dts, dur, key }) => [dts, dur, key])).toEqual([
    [5, 2, false],
    [7, 0, false],
  ]);
  expect(errors).toEqual(['mdat bez moof']);

  const moof = moofOf(fragment([{ time: 0 }, { time: 1 }, { time: 2 }]));
  const short = parsed(bytes(moof, box('mdat', u32(2, 0, 2, 0))));
  expect(short.samples.map(({ dts }) => dts)).toEqual([0, 1]);
  expect(short.errors).toEqual(['próbka poza mdat']);
});

test('runs without values of their own take those of their track', () => {
  const moof = (place: number) =>
    box(
      'moof',
      box(
        'traf',
        // Duration 40, size 3, no keyframes; the first sample of the first run is one.
        box('tfhd', u32(0x20038, 1, 40, 3, 0x10000)),
        box('trun', u32(0x5, 2, place, 0)),
        box('trun', u32(0x800, 1, -10)),
      ),
    );
  const { samples } = parsed(bytes(moof(moof(0).length + 8), box('mdat', [1, 1, 1, 2, 2, 2, 3, 3, 3])));
  expect(samples.map(({ pts, key, data }) => [pts, key, data[0]])).toEqual([
    [0, true, 1],
    [40, false, 2],
    [80 + 2 ** 32 - 10, false, 3],
  ]);
});

test.each([
  ['box free o rozmiarze 0', u32(0, 0x66726565)],
  ['uszkodzony box free', u32(4, 0x66726565)],
  ['box mdat większy niż 512 MiB', u32(0x20000001, 0x6d646174)],
])('a stream that has lost its place fails: %s', (error, head) => {
  const parser = new Mp4Parser();
  expect(() => parser.push(bytes(head))).toThrow(error);
  expect(parser.bledy).toEqual([error]);
});
