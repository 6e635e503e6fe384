// Writes small MP4 streams, box by box.
import type { Bytes } from '../../common/bytes';

export const u32 = (...numbers: number[]): number[] =>
  numbers.flatMap((n) => [n >>> 24, n >>> 16, n >>> 8, n].map((byte) => byte & 255));
const characters = (text: string): number[] => Array.from(text, (character) => character.charCodeAt(0));
const zeros = (count: number): number[] => Array.from({ length: count }, () => 0);

export const box = (type: string, ...content: number[][]): number[] => {
  const all = content.flat();
  return [...u32(all.length + 8), ...characters(type), ...all];
};

/** H.264 with one set of parameters. */
export const AVC_RECORD = [1, 0x64, 0, 0x2a, 0xff, 0xe1];

/** HEVC with these bytes in other places. */
export const hevcRecord = (changes: Record<number, number> = {}): Bytes => {
  const record = new Uint8Array(23);
  for (const [at, byte] of Object.entries({ 1: 1, 2: 0x60, 6: 0xb0, 12: 93, 22: 1, ...changes }))
    record[Number(at)] = byte;
  return record;
};

export interface MadeTrack {
  handler?: string;
  fmt?: string;
  record?: number[];
  /** Each a duration in ms and a time in the track, -1 for nothing. */
  edits?: [number, number][];
}

/** A track of 1920×1080 whose times are in µs. */
export const trak = ({
  handler = 'vide',
  fmt = 'avc1',
  record = box('avcC', AVC_RECORD, [0]),
  edits = [],
}: MadeTrack = {}) =>
  box(
    'trak',
    box('edts', box('elst', u32(0, edits.length), ...edits.map((edit) => u32(...edit, 0x10000)))),
    box(
      'mdia',
      box('mdhd', u32(0, 0, 0, 1_000_000, 0, 0)),
      box('hdlr', u32(0, 0), characters(handler), zeros(13)),
      box(
        'minf',
        box('stbl', box('stsd', u32(0, 1), box(fmt, zeros(24), [7, 0x80, 4, 0x38], zeros(50), record))),
      ),
    ),
  );

export interface MadeSample {
  /** µs. */
  time: number;
  key?: boolean;
  size?: number;
  /** Its last byte is 255. */
  broken?: boolean;
}

/** Samples that follow each other as they are shown. */
export const fragment = (samples: MadeSample[]): number[] => {
  const moof = (place: number) =>
    box(
      'moof',
      box(
        'traf',
        box('tfhd', u32(0x20000, 1)),
        box('tfdt', u32(0, samples[0].time)),
        box(
          'trun',
          u32(0x701, samples.length, place),
          ...samples.map(({ time, key, size = 6 }, i) =>
            u32((samples[i + 1]?.time ?? time) - time, size, key ? 0 : 0x10000),
          ),
        ),
      ),
    );
  const content = samples.flatMap(({ size = 6, key, broken }) =>
    [0, 0, 0, 2, key ? 5 : 1, broken ? 255 : 0, ...zeros(size)].slice(0, size),
  );
  return [...moof(moof(0).length + 8), ...box('mdat', content)];
};

export const bytes = (...parts: number[][]): Bytes => Uint8Array.from(parts.flat());
