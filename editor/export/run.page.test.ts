import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { HostApi } from '../../common/bridge';
import { field } from '../base/window/elements';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { Preview } from '../preview/preview';
import preview from '../preview/view/preview.html?raw';
import type { MediaItem } from '../model/types';
import { AudioEng } from '../sound/audio-eng';
import layout from './dialog/export-dialog.html?raw';
import { lookForFiles } from '../jobs/changed-files';
import { Exporter } from './exporter';
import type { ExportReport, FailedExport } from './report';
import { start } from './run';

const host = vi.hoisted(() => ({
  on: vi.fn<HostApi['on']>(),
  ask: vi.fn<HostApi['ask']>(),
  confirmLoss: vi.fn<HostApi['confirmLoss']>(),
  choose: vi.fn<HostApi['choose']>(),
  checkPlace: vi.fn<HostApi['checkPlace']>(),
  saveFile: vi.fn<HostApi['saveFile']>(),
  fileExists: vi.fn<HostApi['fileExists']>(),
  fileKeys: vi.fn<HostApi['fileKeys']>(),
  isClosed: vi.fn<HostApi['isClosed']>(),
  freeSpace: vi.fn<HostApi['freeSpace']>(),
  workCopySize: vi.fn<HostApi['workCopySize']>(),
  workCopy: vi.fn<HostApi['workCopy']>(),
  writeTemp: vi.fn<HostApi['writeTemp']>(),
  exportStart: vi.fn<HostApi['exportStart']>(),
  exportFrame: vi.fn<HostApi['exportFrame']>(),
  exportFinish: vi.fn<HostApi['exportFinish']>(),
  exportCancel: vi.fn<HostApi['exportCancel']>(),
  jobCancel: vi.fn<HostApi['jobCancel']>(),
  seqCloseAll: vi.fn<HostApi['seqCloseAll']>(),
}));
vi.mock('../base/bridge', () => ({ zx: host }));
vi.mock('../jobs/changed-files', async (original) => ({
  ...(await original<object>()),
  lookForFiles: vi.fn<typeof lookForFiles>(async () => []),
}));

/** What the hardware got; with `isStuck` it never gives anything back, and it breaks down at frame `last`. */
const encoder = { frames: [] as (number | string)[], isStuck: false, last: Infinity };

class Hardware {
  static isConfigSupported = async () => ({ supported: true });
  state = 'configured';
  encodeQueueSize = 0;
  constructor(readonly on: { output(chunk: object): void; error(error: Error): void }) {}
  configure(): void {}
  encode({ timestamp }: VideoFrame, { keyFrame }: VideoEncoderEncodeOptions): void {
    encoder.frames.push(keyFrame ? `${timestamp} key` : timestamp);
    if (encoder.isStuck) this.encodeQueueSize++;
    else this.on.output({ byteLength: 1, copyTo() {} });
    if (encoder.frames.length < encoder.last) return;
    this.state = 'closed';
    this.on.error(new Error('The driver has gone'));
  }
  async flush(): Promise<void> {
    if (this.state === 'closed') throw new Error('Cannot flush a closed codec');
  }
  close(): void {}
}

const text = (id: string): string => document.getElementById(id)!.textContent;
const questions = (): string[] => host.ask.mock.calls.map(([message]) => message);

let reports: ExportReport[];
let drawn: number[];
beforeEach(() => {
  document.body.innerHTML = `${preview}${layout}<div id="toast"></div>`;
  for (const request of Object.values(host)) request.mockReset().mockResolvedValue(undefined as never);
  host.exportFinish.mockResolvedValue(true);
  host.ask.mockResolvedValue(false);
  host.confirmLoss.mockImplementation((question) => host.ask(question));
  vi.stubGlobal('VideoEncoder', Hardware);
  Object.assign(encoder, { frames: [], isStuck: false, last: Infinity });
  S.newProject();
  Preview.init();
  drawn = [];
  vi.spyOn(Preview, 'renderFrame').mockImplementation((time, _provider, g) => void (g && drawn.push(time)));
  S.project.tracks[1].clips = [S.makeClip(null, 0, 6)];
  reports = [];
  vi.spyOn(console, 'log').mockReturnValue();
  Exporter.onReport = [(report) => reports.push(report)];
  Exporter.openModal();
  for (const [id, value] of Object.entries({ expRes: '720', expFps: '25', expDir: '/films', expName: 'a' }))
    field(id).value = value;
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('each frame shows the middle of its time and tells the encoder when it comes', async () => {
  for (const [id, value] of Object.entries({ expRange: 'custom', expStart: '2', expEnd: '4.04' }))
    field(id).value = value;
  await start();
  expect(drawn.map((time) => time.toFixed(2))).toEqual(
    Array.from({ length: 51 }, (_, f) => (2.02 + f / 25).toFixed(2)),
  );
  expect(encoder.frames.slice(0, 3)).toEqual(['0 key', 40_000, 80_000]);
  expect(encoder.frames.filter((frame) => typeof frame === 'string')).toEqual(['0 key', '2000000 key']);
  expect(host.exportFrame).toHaveBeenCalledTimes(51);
  expect(text('expProgressText')).toMatch(/^✔ Done in \d:\d\d: \/films\/a.mp4 • H.264 • hardware encoder$/);
  expect(reports).toMatchObject([{ tor: 'h264', klatek: 51, plik: '/films/a.mp4', bitrate: 10_400_000 }]);
  expect(Exporter.running).toBe(false);
});

/** Lets seconds go by at once, in which the computer sleeps or the export's clocks tick. */
function quickClock(): Record<'sleep' | 'pass', (seconds: number) => void> {
  const now = performance.now.bind(performance);
  let later = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now() + later);
  const timers = vi.spyOn(globalThis, 'setInterval');
  const sleep = (seconds: number): void => void (later += seconds * 1000);
  return {
    sleep,
    pass(seconds) {
      for (let i = 0; i < seconds; i++) {
        sleep(1);
        for (const [tick, ms] of timers.mock.calls) if (ms === 1000) tick();
      }
    },
  };
}

test.each([
  ['is silent for ten minutes', 600, () => Promise.reject(new Error('ETIMEDOUT'))],
  ['takes nothing for a while, but still knows its files', 35, async () => false],
])('a film whose drive %s is finished all the same', async (_, seconds, answer) => {
  host.isClosed.mockImplementation(answer);
  let takeOn = (): void => {};
  const taken = new Promise<true>((resolve) => (takeOn = () => resolve(true)));
  host.exportFrame.mockReturnValue(taken);
  const { pass } = quickClock();
  const over = start();
  await vi.waitFor(() => expect(host.exportFrame.mock.calls.length).toBeGreaterThan(12));
  pass(seconds);
  // Limits are looked at ten times a second.
  await new Promise((next) => setTimeout(next, 300));
  takeOn();
  await over;
  expect(text('expProgressText')).toMatch(/^✔ Done/);
});

test.each([
  [true, 16],
  [false, 4],
])(
  "hardware that stops encoding ends the export, the computer's sleep doesn't (fast mode %s)",
  async (isFast, queue) => {
    const { createImageBitmap } = globalThis;
    if (!isFast) Reflect.deleteProperty(globalThis, 'createImageBitmap');
    encoder.isStuck = true;
    const { sleep, pass } = quickClock();
    const over = start();
    let given = 0;
    // Until the frames that were under way have come too.
    await vi.waitFor(
      () => {
        const before = given;
        given = encoder.frames.length;
        expect(given).toBe(before);
        expect(given).toBeGreaterThan(queue);
      },
      { interval: 500 },
    );
    expect(Exporter.running).toBe(true);
    sleep(3600);
    await new Promise((next) => setTimeout(next, 300));
    expect(Exporter.running).toBe(true);
    pass(61);
    await over;
    Object.assign(globalThis, { createImageBitmap });
    const { klatka, blad } = reports[0] as FailedExport;
    expect(blad).toBe(
      `video encoder has not responded for 60 s (frame ${klatka}) — export aborted instead of hanging`,
    );
    expect(text('toast')).toBe(`Export aborted: ${blad}`);
    expect(host.exportCancel).toHaveBeenCalled();
    expect(Exporter.running).toBe(false);
    expect(document.querySelector<HTMLButtonElement>('#btnExportStart')!.disabled).toBe(false);
  },
);

test('hardware that breaks down at the last frame is named as the reason', async () => {
  encoder.last = 150;
  await start();
  expect(text('expProgressText')).toBe('✖ The driver has gone');
});

test('a full disk lets the user try again, for the same place without asking about the file there', async () => {
  host.exportFrame.mockRejectedValueOnce(new Error('ffmpeg exited\nav_write: No space left on device'));
  const disk = { dir: '/films', root: '/', free: 1e12, total: 1e12 };
  host.freeSpace.mockResolvedValue({ out: disk, temp: disk, tenSamDysk: true });
  // The second of the three buttons makes room, and the question stands again.
  host.choose.mockResolvedValueOnce(1).mockResolvedValueOnce(0);
  Exporter.cleanTemp = vi.fn(async () => true);
  host.fileExists.mockResolvedValueOnce(false).mockResolvedValue(true);
  await start();
  expect(Exporter.cleanTemp).toHaveBeenCalledOnce();
  expect(host.choose.mock.calls).toEqual(
    Array.from({ length: 2 }, () => [
      expect.stringContaining('on the disk with /films and'),
      ['Retry', '🧹 Clear temporary files', 'Cancel'],
    ]),
  );
  expect(questions()).toEqual([expect.stringContaining('Open the folder')]);
  expect(host.exportStart).toHaveBeenCalledTimes(2);
  expect(reports.map(({ blad }) => blad?.split('\n')[0])).toEqual(['ffmpeg exited', undefined]);
});

test('a host that says nothing of a finished film has none', async () => {
  host.exportFinish.mockResolvedValue(false);
  await start();
  expect(text('expProgressText')).toBe('✖ Export is not running');
});

test('what is asked before an export starts', async () => {
  const asked = async (...answers: boolean[]): Promise<string[]> => {
    host.ask.mockClear();
    host.exportStart.mockClear();
    for (const answer of answers) host.ask.mockResolvedValueOnce(answer);
    await start();
    return questions().map((question) => question.split('\n')[0]);
  };
  const lose = (count: number) => {
    S.media = Array.from(
      { length: count },
      (_, i) => ({ id: `${i}`, name: `${i}.mp4`, missing: true }) as MediaItem,
    );
    S.project.tracks[0].clips = S.media.map((media, i) => S.makeClip(media, i / 10, 0.1));
  };
  lose(6);
  host.fileExists.mockResolvedValue(true);
  expect(await asked(true, false)).toEqual([
    '6 file(s) used in the exported range are missing — those clips will be empty (black picture, silent audio):',
    'The file “a.mp4” already exists in this folder. Overwrite it?',
  ]);
  expect(host.ask.mock.calls[0][0]).toContain(' • 4.mp4\n • …\n');
  lose(5);
  expect(await asked(false)).toHaveLength(1);
  expect(host.ask.mock.calls[0][0]).toContain(' • 4.mp4\n\n');
  expect(host.exportStart).not.toHaveBeenCalled();

  // A missing one has been named.
  S.media.forEach((media, i) => (media.missing = i > 1));
  vi.mocked(lookForFiles).mockResolvedValueOnce(S.media.slice(1, 3));
  expect(await asked(false)).toHaveLength(1);
  expect(host.ask.mock.calls[0][0]).toMatch(
    /^3 file.*missing[^]*1 file.*still being written[^]*:\n • 1.mp4\n\n/,
  );

  // The system's dialog has asked already.
  lose(0);
  field('expDir').value = '';
  host.saveFile.mockResolvedValueOnce('C:\\Trip.mp4');
  expect(await asked()).toEqual(['Export complete ✔']);
  expect([field('expDir').value, field('expName').value]).toEqual(['C:\\', 'Trip']);
  expect(host.exportStart.mock.calls[0][0].outPath).toBe('C:\\Trip.mp4');
  expect(await asked(false)).toEqual(['The file “Trip.mp4” already exists in this folder. Overwrite it?']);

  host.checkPlace.mockRejectedValueOnce(new Error('The disk is gone'));
  expect(await asked()).toEqual([]);
  expect(text('toast')).toBe('The disk is gone');

  S.media = [{ id: 'm', name: 'Beach', path: 'C:\\trip.MP4' } as MediaItem];
  expect(await asked()).toEqual([]);
  expect(text('toast')).toContain('Cannot export to “Beach” — that file is in the project media library');
});

test('a film without sound is a question only when a clip that plays in it could not be read', async () => {
  const song = { id: 'm', name: 'Song.mp3', type: 'audio', hasAudio: true, missing: true } as MediaItem;
  S.media = [song];
  S.project.tracks[3].clips = [S.makeClip(song, 4, 2)];
  for (const [end, silent] of [
    ['3', []],
    ['5', [expect.stringContaining('are missing'), expect.stringContaining('None of the 1 audio clips')]],
  ] as const) {
    for (const [id, value] of Object.entries({ expRange: 'custom', expStart: '0', expEnd: end }))
      field(id).value = value;
    host.ask.mockClear().mockImplementation(async (question) => !question.includes('Open the folder'));
    await start();
    expect(questions()).toEqual([...silent, expect.stringContaining('Open the folder')]);
  }
});

test('sounds whose drive falls silent are in the film all the same', async () => {
  const song = {
    id: 'm',
    name: 'Song.mp3',
    path: '/nas/Song.mp3',
    type: 'audio',
    hasAudio: true,
  } as MediaItem;
  S.media = [song];
  S.project.tracks[3].clips = [S.makeClip(song, 0, 6)];
  host.fileKeys.mockImplementation(async (paths) => paths.map((path) => `${path}:1:1`));
  host.isClosed.mockRejectedValueOnce(new Error('ETIMEDOUT')).mockRejectedValueOnce(new Error('ETIMEDOUT'));
  const mix = vi.spyOn(AudioEng, 'renderMix').mockImplementation(async () => {
    const pominiete = mix.mock.calls.length === 1 ? [{ nazwa: song.name, powod: 'ETIMEDOUT' }] : [];
    AudioEng.ostatniMiks = { klipow: 1, wMiksie: 1 - pominiete.length, pominiete };
    await new Promise((next) => setTimeout(next, 100));
    return new AudioBuffer({ length: 1, numberOfChannels: 2, sampleRate: 48_000 });
  });
  await start();
  expect(mix).toHaveBeenCalledTimes(2);
  expect(questions()).toEqual([expect.stringContaining('Open the folder')]);
});

test('the sound is mixed while a working copy is made', async () => {
  const film = { id: 'm', name: 'Film.mp4', path: '/film.mp4', type: 'video', fps: 25 } as MediaItem;
  S.media = [film];
  S.project.tracks[1].clips = [S.makeClip(film, 0, 1)];
  host.fileExists.mockImplementation(async (path) => path === film.path);
  let copied = (): void => {};
  host.workCopy.mockReturnValue(new Promise((done) => (copied = () => done(null))));
  const over = start();
  await vi.waitFor(() => expect(host.writeTemp).toHaveBeenCalled());
  expect(text('expProgressText')).toMatch(/^Preparing footage .*Film.mp4$/);
  Exporter.cancel();
  copied();
  await over;
  expect(host.exportStart).not.toHaveBeenCalled();
});

test('Cancel while the export still asks its questions ends it', async () => {
  host.fileExists.mockImplementation(async () => {
    Exporter.cancel();
    return false;
  });
  await start();
  expect(host.exportStart).not.toHaveBeenCalled();
  expect(text('toast')).toBe('');
});

test('Cancel while the file is completed stops the host at once', async () => {
  host.exportFinish.mockReturnValue(new Promise(() => {}));
  const over = start();
  await vi.waitFor(() => expect(host.exportFinish).toHaveBeenCalled());
  Exporter.cancel();
  expect(host.exportCancel).toHaveBeenCalled();
  await over;
  expect(text('expProgressText')).toBe(`✖ ${I18N.t('export.cancelled')}`);
});
