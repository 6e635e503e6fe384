import { beforeEach, expect, test, vi } from 'vitest';
import type { MediaInfo } from '../../common/bridge';
import { film } from '../../tests/films/film';
import { zx } from '../base/bridge';
import { onRedraw } from '../base/redraw';
import { U } from '../base/u';
import { Media } from '../media/media';
import { NoPicture } from '../media/thumbnails';
import { S } from '../model/s';
import type { HiddenAt, MediaItem } from '../model/types';
import { lookAgain, lookForFiles } from './changed-files';

const thumbnails = vi.hoisted(() => ({ captureFrame: vi.fn<(url: string) => Promise<string>>() }));
vi.mock('../media/thumbnails', async (original) => ({ ...(await original<object>()), ...thumbnails }));

/** What each file holds; a film that begins with "bad" can't be read. */
let disk: Record<string, string>;
const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
vi.spyOn(console, 'warn').mockImplementation(() => {});
vi.spyOn(zx, 'fileKeys').mockImplementation(async (paths) =>
  paths.map((path) => (disk[path] ? `${path}:${disk[path].length}:${disk[path]}` : '')),
);
vi.spyOn(zx, 'audioPeaks').mockResolvedValue(null);
vi.spyOn(zx, 'isClosed').mockResolvedValue(false);
const probe = vi.spyOn(zx, 'probe').mockImplementation(async (path) => {
  if (disk[path].startsWith('bad')) return null;
  const isFilm = path.endsWith('.mp4');
  const info = {
    duration: disk[path].length,
    hasVideo: isFilm,
    hasAudio: true,
    audioCodec: 'aac',
    codec: 'h264',
  };
  return { ...info, pixFmt: '', colorTransfer: '' } as MediaInfo;
});
thumbnails.captureFrame.mockImplementation(async (url) => {
  const path = new URL(url, 'http://a').searchParams.get('p')!;
  if (disk[path].startsWith('bad')) throw new NoPicture();
  return disk[path];
});

const FILM = '/film.mp4';
const SONG = '/song.ogg';

const shown = (): unknown[] =>
  S.media.map(({ missing, thumb, duration }) => (missing ? 'missing' : (thumb ?? duration)));

async function look(): Promise<void> {
  const looking = lookForFiles(S.media);
  await vi.advanceTimersByTimeAsync(1000);
  await looking;
}

beforeEach(async () => {
  vi.useFakeTimers();
  film();
  S.media = [];
  disk = { [FILM]: 'old film', [SONG]: 'song' };
  for (const path of [FILM, SONG]) await Media.importPath(path);
  await vi.runAllTimersAsync();
  S.markSaved();
  vi.clearAllMocks();
  Media.onReturn = [];
  return () => vi.useRealTimers();
});

test('a replaced film is read anew, and the project stays saved', async () => {
  const returned = vi.fn<(item: MediaItem) => void>();
  Media.onReturn = [returned];
  const [{ id, url }] = S.media;
  disk[FILM] = 'new';
  // Two at once, as when an export begins.
  await Promise.all([look(), look()]);
  expect(S.media[0]).toMatchObject({ id, thumb: 'new', duration: 3 });
  expect(S.media[0].url).not.toBe(url);
  expect([returned.mock.calls.length, probe.mock.calls, S.isDirty()]).toEqual([1, [[FILM]], false]);
});

test('a look that finds nothing new takes no time and draws nothing', async () => {
  const paint = vi.fn<() => void>();
  for (const view of ['library', 'timeline', 'frame'] as const) onRedraw(view, paint);
  const before = [...S.media];
  expect(await lookForFiles(S.media)).toEqual([]);
  expect(S.media).toEqual(before);
  // Gone for a moment.
  delete disk[FILM];
  const looking = lookForFiles(S.media);
  await vi.advanceTimersByTimeAsync(500);
  disk[FILM] = 'old film';
  await vi.advanceTimersByTimeAsync(500);
  expect(await looking).toEqual([]);
  expect([S.media[0] === before[0], paint.mock.calls.length, toast.mock.calls.length]).toEqual([true, 0, 0]);
});

test('who has censored a film is told once that another one has taken its place', async () => {
  const clip = S.makeClip(S.media[0], 0, 3);
  const at: HiddenAt[] = [[0, 1, 0, 0, 1, 0, 0]];
  clip._hides = [{ by: 'censor', of: [`${disk[FILM].length} `], isRound: false, at }];
  S.project.tracks = [{ ...S.makeTrack('video', ''), clips: [clip] }];
  const returnToWindow = async (): Promise<void> => {
    lookAgain();
    await vi.advanceTimersByTimeAsync(1000);
  };
  // Copied anew.
  disk[FILM] = 'old FILM';
  await returnToWindow();
  expect(toast).not.toHaveBeenCalled();
  delete disk[FILM];
  await returnToWindow();
  disk[FILM] = 'another cut';
  await returnToWindow();
  await returnToWindow();
  expect(toast.mock.calls).toEqual([
    [expect.stringMatching(/under a censor has changed .*: film.mp4$/), true],
  ]);
});

test('a project that has the file twice shows the new one twice', async () => {
  await Media.importPath(FILM, 'twin');
  S.markSaved();
  disk[FILM] = 'new';
  await look();
  expect([...shown(), S.isDirty()]).toEqual(['new', 4, 'new', false]);
  expect(S.media[2].id).toBe('twin');
});

test('a film that is gone is missing until it is back', async () => {
  delete disk[FILM];
  await look();
  expect(shown()).toEqual(['missing', 4]);
  disk[FILM] = 'old film';
  await look();
  expect(shown()).toEqual(['old film', 4]);
});

test('a drive that falls silent again while its film is read brings it when it is back', async () => {
  delete disk[FILM];
  await look();
  disk[FILM] = 'old film';
  probe.mockImplementationOnce(async () => {
    delete disk[FILM];
    throw new Error("ETIMEDOUT: no answer, '/'");
  });
  await look();
  expect(shown()).toEqual(['missing', 4]);
  disk[FILM] = 'old film';
  await look();
  expect(shown()).toEqual(['old film', 4]);
});

test('a film that lacks the copy that is played in its place is made ready again', async () => {
  Object.assign(S.media[0], { playPath: '/copy.mp4' });
  await look();
  expect([S.media[0].playPath, ...shown()]).toEqual([undefined, 'old film', 4]);
});

test('a film that is still being written stays as it is, and is looked at again', async () => {
  disk[FILM] = 'n';
  const looking = lookForFiles(S.media);
  await vi.advanceTimersByTimeAsync(500);
  disk[FILM] = 'ne';
  await vi.advanceTimersByTimeAsync(500);
  expect(await looking).toEqual([S.media[0]]);
  expect(shown()).toEqual(['old film', 4]);
  disk[FILM] = 'new';
  await vi.advanceTimersByTimeAsync(3000);
  expect(shown()).toEqual(['old film', 4]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(shown()).toEqual(['new', 4]);
});

test('a film that nobody can read is named once, and missing until it changes; a sound stays', async () => {
  Object.assign(disk, { [FILM]: 'bad film', [SONG]: 'bad song' });
  for (let i = 0; i < 2; i++) await look();
  expect(shown()).toEqual(['missing', 4]);
  expect(toast.mock.calls).toHaveLength(2);
  disk[FILM] = 'good';
  // It was only half written, and nobody has to come back to the window.
  await vi.advanceTimersByTimeAsync(4000);
  expect(shown()).toEqual(['good', 4]);
});

test('behind a drive that does not answer one look waits, however often the user comes back', async () => {
  const answer = await zx.fileKeys([FILM, '', SONG, '']);
  const keys = vi.spyOn(zx, 'fileKeys').mockClear();
  keys.mockReturnValueOnce(new Promise((resolve) => setTimeout(resolve, 1000, answer)));
  for (let i = 0; i < 5; i++) {
    lookAgain();
    await vi.advanceTimersByTimeAsync(100);
  }
  await vi.runAllTimersAsync();
  expect(keys).toHaveBeenCalledTimes(2);
});

test('nothing changes from the first question before an export to its end', async () => {
  const open = vi.spyOn(Media, 'isExportOpen').mockReturnValue(true);
  const exporting = vi.spyOn(S, 'isExporting');
  disk[FILM] = 'new';
  lookAgain();
  await vi.advanceTimersByTimeAsync(9000);
  expect(shown()).toEqual(['old film', 4]);
  open.mockReturnValue(false);
  await vi.advanceTimersByTimeAsync(600);
  // Another one begins within the look.
  for (const state of [open, exporting]) state.mockReturnValue(true);
  await vi.advanceTimersByTimeAsync(9000);
  expect(shown()).toEqual(['old film', 4]);
  for (const state of [open, exporting]) state.mockReturnValue(false);
  await vi.advanceTimersByTimeAsync(2000);
  expect(shown()).toEqual(['new', 4]);
});

test('a film that breaks down because another took its place is not converted, but read anew', async () => {
  Media.onBroken = [lookAgain];
  disk[FILM] = 'new';
  expect(await Media.convertBroken(S.media[0])).toBe(false);
  await vi.advanceTimersByTimeAsync(1000);
  expect(shown()).toEqual(['new', 4]);
});
