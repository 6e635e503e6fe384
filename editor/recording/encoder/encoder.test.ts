import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { HostApi } from '../../../common/bridge';
import { reasonInFull } from '../../base/failure';
import { bitrateSteps } from './ladder';
import { _tik } from './pump';
import { ScreenEnc } from './screen-enc';

const host = vi.hoisted(() => ({
  recStart: vi.fn<HostApi['recStart']>(),
  recData: vi.fn<HostApi['recData']>(),
  recFinish: vi.fn<HostApi['recFinish']>(),
  recCancel: vi.fn<HostApi['recCancel']>(),
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

interface Sent {
  timestamp: number;
  keyFrame: boolean;
  picture: string;
}

/** What the encoder got; each frame makes a chunk of one byte, the frame's number. */
let sent: Sent[] = [];
let accepts: (config: VideoEncoderConfig) => boolean;
let asked = 0;

class Frame {
  displayWidth = 64;
  displayHeight = 32;
  timestamp = 0;
  constructor(
    public picture: Frame | string,
    init?: { timestamp: number },
  ) {
    Object.assign(this, init);
  }
  close(): void {}
}

class Encoder {
  static isConfigSupported = async (config: VideoEncoderConfig) => {
    asked++;
    return { supported: accepts(config) };
  };
  state = 'unconfigured';
  encodeQueueSize = 0;
  constructor(private init: VideoEncoderInit) {}
  configure(): void {
    this.state = 'configured';
  }
  encode({ timestamp, picture }: Frame, { keyFrame }: { keyFrame: boolean }): void {
    const bytes = [sent.length % 256];
    sent.push({ timestamp, keyFrame, picture: String((picture as Frame).picture) });
    const chunk = { byteLength: 1, copyTo: (to: Uint8Array) => to.set(bytes) };
    this.init.output(chunk as unknown as EncodedVideoChunk);
  }
  async flush(): Promise<void> {}
  close(): void {
    this.state = 'closed';
  }
}

let show: (picture: string) => Promise<void>;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['performance', 'setInterval', 'clearInterval'] });
  sent = [];
  asked = 0;
  accepts = () => true;
  let screen: ReadableStreamDefaultController<Frame>;
  show = async (picture) => {
    screen.enqueue(new Frame(picture));
    await new Promise(setImmediate);
  };
  vi.stubGlobal('VideoFrame', Frame);
  vi.stubGlobal('VideoEncoder', Encoder);
  vi.stubGlobal('MediaStreamTrackProcessor', function processor() {
    return { readable: new ReadableStream<Frame>({ start: (controller) => void (screen = controller) }) };
  });
  vi.resetAllMocks();
  host.recFinish.mockResolvedValue('/film.mp4');
  host.recData.mockResolvedValue(true);
  host.recCancel.mockResolvedValue(true);
});
afterEach(async () => {
  await ScreenEnc.przerwij();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const start = (onFault = vi.fn<() => void>(), fps = 30): Promise<true> =>
  ScreenEnc.start({
    stream: { getVideoTracks: () => [{}] } as unknown as MediaStream,
    fps,
    cfg: { codec: 'avc1.640034', width: 64, height: 32 },
    onFault,
  });

const wait = (ms: number): void => void vi.advanceTimersByTime(ms);

test('a screen that stands still gives every frame of its time, the first picture from the very start', async () => {
  await start();
  wait(500);
  await show('desk');
  expect(sent).toEqual([]);
  // The next tick.
  wait(50);
  expect(sent).toHaveLength(16);
  expect(sent.slice(0, 3)).toEqual([
    { timestamp: 0, keyFrame: true, picture: 'desk' },
    { timestamp: 33_333, keyFrame: false, picture: 'desk' },
    { timestamp: 66_667, keyFrame: false, picture: 'desk' },
  ]);
  wait(9450);
  const film = await ScreenEnc.wynik();
  expect(film).toMatchObject({ path: '/film.mp4', prawdziwych: 1, duplikatow: 299, sekund: 10, blad: null });
  expect(sent.flatMap(({ keyFrame }, n) => (keyFrame ? n : []))).toEqual([0, 60, 120, 180, 240]);
  const bytes = host.recData.mock.calls.flatMap(([data]) => [...(data as Uint8Array)]);
  expect(bytes).toEqual(sent.map((_, n) => n % 256));
});

test('every picture of a screen that moves comes into the film', async () => {
  await start();
  const pictures = Array.from({ length: 30 }, (_, n) => `picture ${n}`);
  for (const picture of pictures) {
    await show(picture);
    wait(34);
  }
  await ScreenEnc.wynik();
  expect(sent.map(({ picture }) => picture)).toEqual(pictures);
});

test('after a standstill the encoder gets two seconds at once, until it has caught up', async () => {
  await start();
  await show('desk');
  const counts: number[] = [];
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 10_000);
  for (let tick = 0; tick < 6; tick++) {
    _tik();
    counts.push(sent.length);
  }
  now.mockRestore();
  expect(counts).toEqual([60, 120, 180, 240, 300, 300]);
  expect(ScreenEnc._s!.tikowSpoznionych).toBe(1);
});

test.each([24, 30, 60])('in ten minutes at %i frames a second no frame is missing', async (fps) => {
  await start(undefined, fps);
  await show('desk');
  let passed = 0;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => ScreenEnc._s!.start + passed);
  const late: number[] = [];
  // Ticks of a busy window come when they can.
  for (let n = 0; passed < 600_000; n++) {
    passed += 50 + ((n * 37) % 90);
    _tik();
    late.push(passed / 1000 - sent.length / fps);
  }
  now.mockRestore();
  expect(Math.max(...late)).toBeLessThan(1 / fps + 1e-6);
  expect(Math.min(...late)).toBeGreaterThan(-1e-6);
});

test('a fault ends the recording at once, and what came before is a film', async () => {
  const onFault = vi.fn<() => void>(ScreenEnc.stop);
  await start(onFault);
  await show('desk');
  host.recData.mockResolvedValueOnce(true).mockRejectedValueOnce(new Error('The disk is full'));
  for (let tick = 0; tick < 40; tick++) {
    wait(50);
    await new Promise(setImmediate);
  }
  expect(onFault).toHaveBeenCalledOnce();
  const film = await ScreenEnc.wynik();
  expect([film.path, film.blad?.message]).toEqual(['/film.mp4', 'The disk is full']);
  // What follows the lost batch would not fit.
  expect(host.recData).toHaveBeenCalledTimes(2);

  host.recFinish.mockRejectedValue(new Error('ffmpeg exited with code 1'));
  await start();
  await expect(ScreenEnc.wynik()).rejects.toThrow('no picture arrived');
  await start();
  await show('desk');
  wait(50);
  await expect(ScreenEnc.wynik()).rejects.toThrow('code 1');
});

test.each([
  ["ENOENT: no such file or directory, lstat 'a.mp4'", ''],
  [
    'ffmpeg exited with code 1\nmoov',
    ' — what was recorded is kept: the program offers it at its next start',
  ],
])('the first fault is the reason, whatever follows it: %s', async (then, kept) => {
  await start();
  await show('desk');
  host.recData.mockRejectedValue(new Error('ffmpeg exited with code 1\n-x:\nUnrecognized option x'));
  wait(200);
  await new Promise(setImmediate);
  host.recFinish.mockRejectedValue(new Error(then + kept.replace(' — ', '\n')));
  const error: unknown = await ScreenEnc.wynik().catch((why: unknown) => why);
  expect(reasonInFull(error)).toBe(`ffmpeg exited with code 1 — Unrecognized option x${kept}`);
});

test('a second start leaves the first recording alone', async () => {
  await start();
  await expect(start()).rejects.toThrow('już trwa');
  expect([host.recStart.mock.calls.length, host.recCancel.mock.calls.length]).toEqual([1, 0]);
  await ScreenEnc.wynik();
  host.recStart.mockRejectedValue(new Error('Export already in progress'));
  await expect(start()).rejects.toThrow('in progress');
  expect(host.recCancel).not.toHaveBeenCalled();
});

test('every mode is tried at the full bit rate before a lower one', async () => {
  accepts = ({ codec, bitrateMode, latencyMode }) =>
    codec === 'avc1.64002A' && bitrateMode === 'variable' && latencyMode === 'realtime';
  expect(await ScreenEnc.wspierany(1920, 1080, 60, 24_883_200)).toMatchObject({
    bitrate: 24_883_200,
    hardwareAcceleration: 'prefer-hardware',
    avc: { format: 'annexb' },
  });
  expect(asked).toBe(7);
  accepts = () => false;
  expect(await ScreenEnc.wspierany(2560, 1440, 60, 77_414_400)).toBeNull();
  expect([asked, ScreenEnc._powod]).toEqual([7 + 48, 'the hardware encoder refused every configuration']);
  expect([22_118_400, 12_441_600, 1_000_000].map(bitrateSteps)).toEqual([
    [22_118_400, 13_271_040, 8_000_000],
    [12_441_600, 8_000_000],
    [2_000_000],
  ]);
});
