/*
 * Runs whole exports with a real ffmpeg and looks at what is left in the folder: finished,
 * cancelled, failed, or blocked from its place. A test calls exportStart, sends pictures by
 * drawnFrame or chunks by exportFrame, and ends with exportFinish or exportCancel. The export
 * module keeps one current film and one job, so the tests depend on each export being over before
 * the next starts. Each test gets a new folder and new options.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ExportOptions } from '../../common/bridge';
import { frameNumbers, makeFilm, numbered, PICTURE, SOUND } from '../../tests/films/make-film';
import { openSettings } from '../../desktop/settings-file';
import { temporaryName } from '../../desktop/safe-write';
import {
  drawnFrame,
  exportCancel,
  exportFinish,
  exportFrame,
  exportStart,
  removeExportRests,
} from './export';
import { exportJob } from '../ffmpeg/jobs';
import { probeMedia } from '../sources/probe';
import { state } from '../state';

let folder = '';
let options: ExportOptions;
beforeEach(() => {
  // The messages expected below are the English ones.
  state.currentLang = 'en';
  folder = mkdtempSync(join(tmpdir(), 'tavelo-export-'));
  options = {
    width: 64,
    height: 32,
    fps: 25,
    outPath: join(folder, 'film.mp4'),
    audioPath: null,
    crf: 16,
    mode: 'sw',
    format: 'h264',
    videoBitrate: 0,
    autoBitrate: 8_000_000,
    av1Factor: 0.6,
    rateMode: 'variable',
  };
});
afterEach(() => {
  // Comes before the folder goes: an ffmpeg left over from a failed test would go on writing there
  // and block the next exportStart. After a finished export it does no harm.
  exportCancel();
  rmSync(folder, { recursive: true });
});

function drawn(): Uint8Array[] {
  const all = readFileSync(
    makeFilm(join(folder, 'drawn'), `${numbered(25, 2)} -pix_fmt yuv420p -f rawvideo`),
  );
  // A yuv420p frame of 64 × 32 takes 3072 bytes; the raw file is nothing but such frames, one
  // after another.
  const length = (64 * 32 * 3) / 2;
  return Array.from({ length: all.length / length }, (_, n) => all.subarray(n * length, (n + 1) * length));
}

/**
 * Leaves out what the tests themselves put there as input, so that what remains comes from the
 * export or was placed on purpose.
 */
const films = (): string[] => readdirSync(folder).filter((name) => !/^drawn$|\.wav$/.test(name));

test('pictures that arrive in any order become the film; until it is whole the older one stays', async () => {
  const { outPath } = options;
  writeFileSync(outPath, 'older film');
  const audioPath = makeFilm(join(folder, 'mix.wav'), SOUND);
  await exportStart({ ...options, audioPath });
  // The refusal comes before exportStart replaces its current film, so the first export goes on
  // with its own frames.
  await expect(exportStart(options)).rejects.toThrow('Export already in progress');
  const frames = drawn().map((frame, n) => ({ frame, n }));
  // Sorted by n % 7, frame 7 is sent before frame 1. All are sent at once and awaited together:
  // awaiting them singly would hang, as a frame is answered only when those before it have been
  // taken.
  await Promise.all(
    frames.toSorted((a, b) => (a.n % 7) - (b.n % 7)).map(({ frame, n }) => drawnFrame(n, frame)),
  );
  expect(readFileSync(outPath, 'utf8')).toBe('older film');
  expect(await exportFinish()).toBe(true);
  expect(frameNumbers(outPath)).toEqual(frames.map(({ n }) => n));
  expect(await probeMedia(outPath)).toMatchObject({ fps: 25, hasAudio: true });
  expect(films()).toEqual(['film.mp4']);
});

test('a cancelled export leaves no frame waiting and no film that looks finished', async () => {
  const [first, second] = drawn();
  await exportStart({ ...options, audioPath: join(folder, 'missing.wav') });
  // The expectation is attached at once, because the frame may fail before the test gets to await
  // it, and a rejection without a handler would count as an error.
  const waiting = expect(drawnFrame(1, second)).rejects.toThrow('Export is not running');
  await drawnFrame(0, first);
  exportCancel();
  await waiting;
  await expect(drawnFrame(2, second)).rejects.toThrow('Export is not running');
  expect(await exportFinish()).toBe(false);
  // exportCancel doesn't wait until the unfinished file is removed, so the folder is empty only a
  // little later.
  await vi.waitFor(() => expect(films()).toEqual([]));

  // A cancelled export must not block the next one. As the sound file doesn't exist, hasAudio is
  // false and the film is made silent instead of failing.
  await exportStart({ ...options, audioPath: join(folder, 'missing.wav') });
  await drawnFrame(0, first);
  await exportFinish();
  expect(await probeMedia(options.outPath)).toMatchObject({ nbFrames: 1, hasAudio: false });
});

test('a failed export leaves nothing; a film of the user beside it stays', async () => {
  // Looks like an unfinished film, yet belongs to the user: tidying up must not go by such a name.
  writeFileSync(join(folder, 'film.part.mp4'), 'a part of a film');
  // In this mode ffmpeg expects raw H.264 and finds none in the text sent below.
  await exportStart({ ...options, mode: 'h264' });
  await exportFrame(Buffer.from('no film'));
  await expect(exportFinish()).rejects.toThrow('ffmpeg exited with code');
  await vi.waitFor(() => expect(films()).toEqual(['film.part.mp4']));
  expect(readFileSync(join(folder, 'film.part.mp4'), 'utf8')).toBe('a part of a film');
});

test('what ends a film at its last frame is told at its end', async () => {
  const audioPath = join(folder, 'mix.wav');
  writeFileSync(audioPath, 'no sound');
  await exportStart({ ...options, audioPath });
  // More than ffmpeg takes before it looks at the sound.
  await drawnFrame(0, Buffer.alloc(1_000_000));
  // ffmpeg has ended by itself before anyone asked for the result, so its reason must still be
  // there for exportFinish.
  await vi.waitFor(() => expect(exportJob.isRunning()).toBe(false));
  await expect(exportFinish()).rejects.toThrow('Invalid data found');
});

test('a film that cannot take its place is kept beside it, and the user learns where', async () => {
  const [frame] = drawn();
  await exportStart(options);
  await drawnFrame(0, frame);
  // A folder now stands where the film should go. It is made only after the start, so the export
  // runs to its end and fails just at the last step.
  mkdirSync(options.outPath);
  const kept = join(folder, 'film-2.mp4');
  await expect(exportFinish()).rejects.toThrow(`the new one was saved beside it: ${kept}`);
  expect(await probeMedia(kept)).toMatchObject({ nbFrames: 1 });
  // "film.mp4" is the folder made above.
  expect(films()).toEqual(['film-2.mp4', 'film.mp4']);
});

test('chunks of an AV1 encoder become a film, in every export anew', async () => {
  const encoder = '-pix_fmt yuv420p -c:v libaom-av1 -usage realtime -cpu-used 8';
  const ivf = readFileSync(makeFilm(join(folder, 'a.ivf'), `${PICTURE} ${encoder}`));
  // The second round shows that each export gets a new ivfWriter: one kept from the first would
  // write no file header again and go on counting frames.
  for (let times = 0; times < 2; times++) {
    await exportStart({ ...options, width: 320, height: 180, mode: 'av1hw', format: 'av1' });
    // Takes the IVF file apart as the page would send it: past the 32 bytes of the file header,
    // each frame has a header of 12 bytes that begins with its length. Only the bare frame is
    // sent, since the export adds headers itself.
    for (let at = 32, end; at < ivf.length; at = end) {
      end = at + 12 + ivf.readUInt32LE(at);
      await exportFrame(ivf.subarray(at + 12, end));
    }
    await exportFinish();
    const film = await probeMedia(options.outPath);
    // The 30 frames are timed anew by the export's 25 a second: 30 / 25 = 1.2 s.
    expect(film).toMatchObject({ codec: 'av1', width: 320, nbFrames: 30, fps: 25, duration: 1.2 });
  }
});

// The last path passes the check of the name and is refused only when the place is prepared,
// before ffmpeg starts.
test.each([
  ['film.mp4', 'the film needs a name that ends in .mp4'],
  ['/etc/profile', 'the film needs a name that ends in .mp4'],
  ['/no/such/folder/film.mp4', 'The folder no longer exists'],
])('no film is written to %s', (outPath, reason) =>
  expect(exportStart({ ...options, outPath })).rejects.toThrow(reason),
);

test('a size of the film brings no options of ffmpeg along', async () => {
  const other = join(folder, 'profile');
  // Put into the command unchecked, this text would be split at its spaces and make ffmpeg write a
  // second file. Number() turns it into NaN, which is no whole number, so the start is refused.
  const height = `32 -framerate 1 -i - -f data ${other} -f rawvideo -video_size 64x32`;
  await expect(exportStart({ ...options, height: height as unknown as number })).rejects.toThrow('rozmiar');
  expect(films()).toEqual([]);
});

test('what an export that was killed has left goes with the next start', async () => {
  const settings = join(folder, 'settings.json');
  // With settings open, exportStart notes the folder of the film there; removeExportRests later
  // looks only in that folder.
  state.settings = openSettings(settings);
  await exportStart(options);
  exportCancel();
  await state.settings.flush();
  // The cancelled export removes its own file first, so that the one written below is the only
  // rest to be found.
  await vi.waitFor(() => expect(films()).toEqual(['settings.json']));
  // No process has that number.
  writeFileSync(temporaryName(folder, '', 2 ** 30), 'half a film');
  // Opened again from the disk, as after a restart of the program; this is why the flush above is
  // needed.
  state.settings = openSettings(settings);
  await removeExportRests();
  state.settings = null;
  expect(films()).toEqual(['settings.json']);
});
