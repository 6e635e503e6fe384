/*
 * Drives `Source` against a mocked host and a fake decoder, and checks which frame each time gets.
 * `film` sets what the host streams, so it must run before `open`, which starts a source and
 * registers it for closing. The source's samples reach `FakeDecoder`, whose frames carry only a
 * timestamp and a counted `close`. Statistics, log and the decoder's static fields are shared by
 * the tests and reset before each one. Afterwards each frame put out must have been closed exactly
 * once. Fake timers come in only after the opening, because the decoder answers by `setTimeout`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SeqHandle } from '../../../common/bridge';
import type { Bytes } from '../../../common/bytes';
import { box, bytes, fragment, type MadeSample, trak } from '../../../tests/films/mp4';
import { SeqDec } from './seqdec';
import { LIMIT_MS, NA_PRZOD } from './state';

/**
 * Mock factories run before this module's own body, so what they use has to be hoisted with them.
 */
const host = vi.hoisted(() => ({
  seqOpen: vi.fn<(o: { src: string; start: number }) => Promise<Partial<SeqHandle> | null>>(),
  seqRead: vi.fn<(id: number) => Promise<Bytes | null>>(),
  seqClose: vi.fn<(id: number) => Promise<true>>(),
}));
vi.mock('../../base/bridge', () => ({ zx: host }));
// A getter puts off reading the class: the factory runs while the imports load, when the class
// below isn't initialised yet.
vi.mock('./far-decoder', () => ({
  get FarDecoder() {
    return FakeDecoder;
  },
}));

/** Puts out one frame for each sample, a moment later. */
class FakeDecoder extends EventTarget {
  static isConfigSupported = vi.fn<(config: VideoDecoderConfig) => Promise<{ supported: boolean }>>();
  static isSilent = false;
  /**
   * One counter for each frame put out: 0 while it is held, 1 once released, more if it was
   * released twice.
   */
  static closings: number[] = [];
  decodeQueueSize = 0;
  state = 'unconfigured';

  constructor(readonly init: { output: (frame: VideoFrame) => void; error: (error: Error) => void }) {
    super();
  }

  configure() {
    this.state = 'configured';
  }

  decode({ timestamp, data }: { timestamp: number; data: Bytes }) {
    this.decodeQueueSize++;
    // The sample stays in the queue and no event follows, as with hardware that hangs.
    if (FakeDecoder.isSilent) return;
    setTimeout(() => {
      if (this.state === 'closed') return;
      this.decodeQueueSize--;
      this.dispatchEvent(new Event('dequeue'));
      // A sample with this byte closes the decoder and reports an error instead of a frame;
      // samples still waiting then end at the check for `closed` above.
      if (data[5] === BROKEN) {
        this.state = 'closed';
        this.init.error(new DOMException('Decoding error.', 'EncodingError'));
        return;
      }
      this.putOut(timestamp);
    });
  }

  putOut(timestamp: number) {
    // `push` returns the new length, so less one it is this frame's own index in `closings`.
    const frame = FakeDecoder.closings.push(0) - 1;
    this.init.output({ timestamp, close: () => FakeDecoder.closings[frame]++ } as unknown as VideoFrame);
  }

  async flush() {
    // Polls, one timer turn at a time. The check of the state lets a flush end when the decoder is
    // closed with samples still queued.
    while (this.decodeQueueSize && this.state !== 'closed') await new Promise((done) => setTimeout(done));
  }

  close() {
    this.state = 'closed';
  }
}
const BROKEN = 0xff;

const FRAME = 1e6 / 30;
/**
 * Times are rounded to whole µs: 0, 33333, 66667, 100000. `first` moves them along the film, and
 * only the first sample is a keyframe.
 */
const frames = (count: number, first = 0): MadeSample[] =>
  Array.from({ length: count }, (_, i) => ({ time: Math.round((first + i) * FRAME), key: i === 0 }));

/** What the host streams; each opening takes the next, the last one stays. */
function film(...streams: MadeSample[][]): void {
  // For each opening what is left to read: the header, then one fragment with all samples, if
  // there are any. After that `seqRead` gives null, the end of the stream.
  const pieces: Record<number, (Bytes | null)[]> = {};
  let id = 0;
  host.seqOpen.mockImplementation(async () => {
    const samples = streams.length > 1 ? streams.shift()! : streams[0];
    pieces[++id] = [bytes(box('moov', trak())), ...(samples.length ? [bytes(fragment(samples))] : [])];
    return { id, start: 0, rotation: 0 };
  });
  host.seqRead.mockImplementation(async (id) => pieces[id].shift() ?? null);
}

const opened: InstanceType<typeof SeqDec.Source>[] = [];
async function open(start = 0, programowo = false) {
  const source = new SeqDec.Source('/films/film.mp4', start, 30, { programowo });
  // Registered before the opening, so that it is closed even when the expectation below fails.
  opened.push(source);
  expect(await source.open()).toBe(true);
  return source;
}

beforeEach(() => {
  vi.stubGlobal('VideoDecoder', FakeDecoder);
  // Called with `new`, a function that returns an object yields that object, so the decoder gets
  // the plain timestamp and data. An arrow function could not be constructed.
  vi.stubGlobal('EncodedVideoChunk', function chunk(init: object) {
    return init;
  });
  FakeDecoder.isConfigSupported.mockReset().mockImplementation(async () => ({ supported: true }));
  FakeDecoder.isSilent = false;
  FakeDecoder.closings = [];
  // Clears only the calls, which several tests count; the answers come from `film`.
  host.seqOpen.mockClear();
  host.seqClose.mockResolvedValue(true);
  SeqDec.zeruj();
  SeqDec.zbierzZdarzenia();
});

afterEach(() => {
  for (const source of opened.splice(0)) source.close();
  // Whatever happened: nothing is kept, and nothing is released twice.
  expect(FakeDecoder.closings.every((times) => times === 1)).toBe(true);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('a time shows the last frame that has begun', async () => {
  film(frames(4));
  // Rounding allows 10 µs: 66657 + 10 reaches the frame at 66667, 66656 + 10 does not. Each time
  // needs its own source, since one that already shows 66667 would keep it for a time 11 µs
  // earlier.
  for (const [time, shown] of [
    [0.066657, 66667],
    [0.066656, 33333],
    [-1, 0],
    [99, 100000],
  ]) {
    const source = await open();
    expect((await source.frameAt(time))!.timestamp).toBe(shown);
    const { klatek, pominietych } = source;
    expect((await source.frameAt(time))!.timestamp).toBe(shown);
    expect(source.pominietych).toBe(pominietych);
    expect(klatek).toBeLessThanOrEqual(4);
  }
  film([]);
  expect(await (await open()).frameAt(1)).toBeNull();
});

test('a little way back the frame stays, further back the film is opened again', async () => {
  film(frames(30));
  const source = await open();
  // A quarter of a frame is 8333 µs, so the frame at 500000 serves times down to 491667: 0.495 s
  // keeps it, 0.49 s opens the film again at 0.49 − 0.05 = 0.44 s.
  expect((await source.frameAt(0.5))!.timestamp).toBe(500000);
  expect((await source.frameAt(0.495))!.timestamp).toBe(500000);
  expect(SeqDec.staty!.zrodel).toBe(1);
  expect((await source.frameAt(0.49))!.timestamp).toBe(466667);
  expect(SeqDec.staty!.zrodel).toBe(2);
  expect(host.seqOpen.mock.calls.map(([{ start }]) => start)).toEqual([0, 0.44]);
});

test.each([false, true])(
  'a stream without its first keyframe starts earlier, once (ahead: %s)',
  async (ahead) => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    // Frames 30 to 49 with their only keyframe at 40, that is 1333333 µs. Frame 31, wanted at 1.05
    // s, can't be decoded from this stream.
    const orphans = frames(20, 30).map((sample, i) => ({ ...sample, key: i === 10 }));
    film(orphans, frames(40));
    const source = await open(1.05);
    if (ahead) {
      // Decoding ahead gets past the keyframe before anybody asks. Its frames are then queued but
      // none is current, so the earlier start must still be tried.
      source._dogrywaj();
      await vi.waitFor(() => expect(source.klatek).toBeGreaterThan(1));
    }
    expect((await source.frameAt(1.05))!.timestamp).toBe(1033333);
    // The first stream began at 1.05 − 0.05 = 1 s; the second goes back 0.35 s and once more the
    // margin of 0.05 s.
    expect(host.seqOpen.mock.lastCall![0].start).toBeCloseTo(0.6);

    // Now the second opening lacks the keyframe too. The source doesn't go back again but shows
    // the first frame it has, which makes two openings for each of the two sources.
    film(orphans);
    const hopeless = await open(1.05);
    expect((await hopeless.frameAt(1.05))!.timestamp).toBe(1333333);
    expect(host.seqOpen).toHaveBeenCalledTimes(4);
  },
);

test('samples without a picture never reach the decoder', async () => {
  film(frames(6).map((sample, i) => (i === 3 ? { ...sample, size: 4 } : sample)));
  const source = await open();
  // Frame 3, at 100000 µs, would be due here; without a picture it yields no frame, so frame 2
  // stays.
  expect((await source.frameAt(0.11))!.timestamp).toBe(66667);
  expect(source.pustych).toBe(1);
});

test('of a clip at eight times its speed the frames between are dropped ahead', async () => {
  film(frames(60));
  const source = await open();
  await source.frameAt(0);
  // The step is now 283333 µs, more than one and a half frames, so frames are dropped up to 283333
  // + 0.75 × 283333 = 495833 µs. Frame 14 at 466667 is the last one within that and stays at the
  // head of the queue.
  await source.frameAt(8.5 / 30);
  // The next request comes at frame 16.5; decoding ahead stops just before it.
  await vi.waitFor(() => expect(source._stream._kolejka[0].timestamp).toBe(Math.round(14 * FRAME)));
  expect((await source.frameAt(16.5 / 30))!.timestamp).toBe(Math.round(16 * FRAME));
  expect(SeqDec.staty!.zrodel).toBe(1);
});

test('after a jump forward each frame is shown again', async () => {
  film(frames(60));
  const source = await open();
  const shown = async (frame: number) =>
    Math.round((await source.frameAt((frame + 0.5) / 30))!.timestamp / FRAME);
  for (const frame of [0, 20]) expect(await shown(frame)).toBe(frame);
  // The jump by 20 frames looks like a sped-up clip, so frames from 21 on are dropped. Waiting
  // until that is over makes sure that 21 is gone and the film must be opened again. The restart
  // forgets the step, so 22 and 23 need no further one.
  await vi.waitFor(() => expect(source._dogrywanie).toBe(false));
  for (const frame of [21, 22, 23]) expect(await shown(frame)).toBe(frame);
  expect(SeqDec.staty!.zrodel).toBe(2);
});

test('a request need not wait until decoding ahead has given up', async () => {
  film(frames(60));
  const source = await open();
  FakeDecoder.isSilent = true;
  source._dogrywaj();
  await vi.waitFor(() => expect(source._stream._czekaj).not.toBeNull());
  vi.useFakeTimers();
  // The expectation is attached before the clock moves, or the rejection would come while nobody
  // handles it.
  const answer = expect(source.frameAt(0)).rejects.toThrow('dekoder nie odpowiada');
  // The request's own limit counts from now on.
  await vi.advanceTimersByTimeAsync(LIMIT_MS);
  await answer;
});

test('hardware that holds back its last frames until others are released', async () => {
  film(frames(8));
  const source = await open();
  // Three unreleased frames block the next one. The flush below can therefore end only if the
  // source goes on releasing frames while it is pending.
  const isFull = () => FakeDecoder.closings.filter((times) => !times).length > NA_PRZOD;
  vi.spyOn(FakeDecoder.prototype, 'flush').mockImplementation(async function flush(this: FakeDecoder) {
    for (const timestamp of [9 * FRAME, 10 * FRAME, 11 * FRAME]) {
      while (isFull()) await new Promise((done) => setTimeout(done));
      this.putOut(timestamp);
    }
  });
  for (let frame = 0; frame < 12; frame++) await source.frameAt((frame + 0.5) / 30);
  expect(source.klatka!.timestamp).toBe(11 * FRAME);
});

test('a decoded frame need not wait until the film was read further', async () => {
  film(frames(6));
  const source = await open();
  const read = host.seqRead.getMockImplementation()!;
  const reading = vi.fn<() => Promise<never>>(() => new Promise(() => {}));
  // Where the stream would end, the read hangs instead, so the source never learns that frame 5 is
  // the last.
  host.seqRead.mockImplementation(async (id) => (await read(id)) ?? reading());
  await source.frameAt(0);
  await vi.waitFor(() => expect(source.klatek).toBe(6));
  await source.frameAt(4.5 / 30);
  await vi.waitFor(() => expect(reading).toHaveBeenCalledOnce());
  // The reading never gives up.
  vi.useFakeTimers();
  // Frame 5 at 166667 is queued beyond 153333, which proves that frame 4 is right. The answer must
  // bypass the chain of jobs, where the pending read would hold it up.
  expect((await source.frameAt(4.6 / 30))!.timestamp).toBe(133333);
});

test('a host that stops answering', async () => {
  film(frames(1));
  const source = await open();
  vi.useFakeTimers();
  // Set only after the opening, which needs the header. One frame alone can't answer for 1 s: a
  // later one might still come.
  host.seqRead.mockReturnValue(new Promise(() => {}));
  const answer = expect(source.frameAt(1)).rejects.toThrow('strumień nie odpowiada');
  await vi.advanceTimersByTimeAsync(LIMIT_MS);
  await answer;
});

test('closing ends whatever is under way, and counts once', async () => {
  film(frames(60));
  const source = await open();
  await source.frameAt(0.5);
  const waiting = expect(source.frameAt(1.5)).rejects.toThrow('źródło zamknięte');
  source.close();
  source.close();
  await waiting;
  await expect(source.frameAt(0)).rejects.toThrow('źródło zamknięte');
  expect(SeqDec.staty!.klatek).toBe(source.klatek);

  // From here on only the closing of the late source counts. Its handle arrives after `close` and
  // must still be given back, without being counted as a failure.
  host.seqClose.mockClear();
  const late = new SeqDec.Source('/films/film.mp4', 0);
  const opening = late.open();
  late.close();
  expect(await opening).toBe(false);
  expect(host.seqClose).toHaveBeenCalledOnce();
  expect(SeqDec.staty!.awarie).toBe(0);
});

test('a failure of the decoder tells what it was given', async () => {
  film(frames(12).map((sample, i) => (i === 5 ? { ...sample, broken: true } : sample)));
  const source = await open();
  const error = await source.frameAt(1).catch((error: Error) => error);
  expect(error).toMatchObject({ dekoder: true });
  expect(String(error)).toContain('EncodingError: Decoding error. — avc1.64002a 1920×1080, sprzętowo, po ');
  expect(String(error)).toContain('ostatnie: K0.000[5] d0.033[1]');
  // The failure is kept, so a later request rejects with the same object instead of trying again.
  await expect(source.frameAt(1)).rejects.toBe(error);
});

test('hardware is preferred, and may be ruled out', async () => {
  film(frames(1));
  // Takes the calls out of the mock, so each question covers only the openings since the last one.
  const asked = () =>
    FakeDecoder.isConfigSupported.mock.calls.splice(0).map(([config]) => config.hardwareAcceleration);
  expect((await open()).sprzetowo).toBe(true);
  expect(asked()).toEqual(['prefer-hardware']);
  expect(SeqDec.staty!.sprzetowo).toBe(true);
  expect((await open(0, true)).sprzetowo).toBe(false);
  expect(asked()).toEqual(['prefer-software']);
  await open();
  // One source in software settles it for the whole export; a later one in hardware doesn't turn
  // it back to true.
  expect(SeqDec.staty!.sprzetowo).toBe(false);
  asked();
  FakeDecoder.isConfigSupported.mockRejectedValue(new TypeError('odd'));
  const refused = new SeqDec.Source('/films/film.mp4', 0);
  expect(await refused.open()).toBe(false);
  expect(asked()).toEqual(['prefer-hardware', 'no-preference']);
  expect(refused._blad!.message).toBe('dekoder odrzucił avc1.64002a');
});

test.each([
  ['seqOpen: no ffmpeg', () => host.seqOpen.mockRejectedValue(new Error('no ffmpeg'))],
  ['brak strumienia', () => host.seqOpen.mockResolvedValue(null)],
  ['strumień skończył się przed moov', () => host.seqRead.mockResolvedValue(null)],
  ['mdat bez moof', () => host.seqRead.mockResolvedValue(bytes(box('mdat')))],
  [
    'nieobsługiwany kodek w mp4: mp4v',
    () => host.seqRead.mockResolvedValue(bytes(box('moov', trak({ fmt: 'mp4v' })))),
  ],
])('a film that cannot be opened: %s', async (reason, arrange) => {
  film(frames(1));
  // After `film`, because it replaces one of the answers set there.
  arrange();
  const source = new SeqDec.Source('/films/film.mp4', 0);
  expect(await source.open()).toBe(false);
  expect(source._blad!.message).toBe(reason);
  // An opening that fails counts as a failure with its reason, not as a source.
  expect(SeqDec.staty).toMatchObject({ awarie: 1, powody: [reason], zrodel: 0 });
  source.close();
});
