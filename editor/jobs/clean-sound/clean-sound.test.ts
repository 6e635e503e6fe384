import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AudioSegmentOptions, HostEvents } from '../../../common/bridge';
import { film } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _splitClipAt } from '../../timeline/cutting/cut';
import { ReverseFx } from '../reverse';
import { CleanSound } from './clean-sound';
import { checkDenoiseCoverage } from './coverage';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const bar = vi.spyOn(U.progress, 'start').mockImplementation(() => void (U.progress._shown = true));
vi.spyOn(U.progress, 'done').mockImplementation(() => void (U.progress._shown = false));
const progress = vi.spyOn(U.progress, 'set').mockImplementation(() => {});
vi.spyOn(console, 'warn').mockImplementation(() => {});
let news: (event: HostEvents['jobProgress']) => void;
vi.spyOn(zx, 'on').mockImplementation((_, f) => void (news = f as typeof news));
const host = vi.spyOn(zx, 'audioSegment');
const fileExists = vi.spyOn(zx, 'fileExists');

const segment = async ({ ss, t, denoise }: AudioSegmentOptions) => ({
  path: `/${ss}+${t} ${denoise}.wav`,
  ss,
  t,
});
const set = (clip: Clip, enabled: boolean, mode?: string) => CleanSound.setDenoise({ clip }, enabled, mode);
const now = ({ id }: Clip): Clip => [...S.everyClip()].find((clip) => clip.id === id)!;
const fileOf = (clip: Clip) => now(clip).audio.denoisePath;
const said = () => toast.mock.lastCall;

function edit(change: () => void): void {
  S.edit(change);
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  host.mockImplementation(segment);
  fileExists.mockResolvedValue(true);
});
afterEach(() => {
  vi.useRealTimers();
});

/** Opens a film whose first clip plays seconds 12.4 to 17.4 without noise. */
async function cleanFilm(...rows: string[]): Promise<Record<string, Clip>> {
  const clips = film(...(rows.length > 0 ? rows : ['video 0-5']));
  clips.A.in = 12.4;
  await set(clips.A, true);
  S._undo = [];
  S.on('change', CleanSound.checkDenoiseCoverageSoon);
  vi.clearAllMocks();
  return clips;
}

test('the selected clips lose their noise in one undo step, whatever is edited meanwhile', async () => {
  const { A, B, C } = film('video 0-5 5-9', 'image 0-4');
  A.in = 12.4;
  S.select([A.id, B.id, C.id]);
  host.mockImplementationOnce(async (o) => {
    news({ job: 'sound', file: 'film.mp4', pct: 50 });
    edit(() => (B.volume = 0.5));
    return segment(o);
  });
  await set(C, true, 'wind');
  expect(bar).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('Wind'), undefined);
  expect(progress.mock.calls.map(([pct, text]) => [pct, text])).toContainEqual([25, 'clip 1 of 2 • 50%']);
  expect(A.audio).toMatchObject({
    denoise: true,
    denoiseMode: 'wind',
    denoisePath: '/9+12 wind.wav',
    denoiseOff: 9,
    denoiseLen: 12,
  });
  expect([fileOf(B), B.volume, C.audio.denoise]).toEqual(['/0+7 wind.wav', 0.5, false]);
  expect(said()).toEqual(['Noise reduction on for 2 clips']);
  S.undo();
  expect([A, B].map((clip) => now(clip).audio.denoise)).toEqual([false, false]);
  expect([now(B).volume, S._undo.length]).toEqual([0.5, 1]);
});

test('a clip that is cut before its turn loses its noise on both sides', async () => {
  const { A, B } = film('video 0-5 5-9');
  const first = set(B, true);
  const second = set(A, true);
  const C = S.edit(() => _splitClipAt(A, S.project.tracks[0], 2));
  await Promise.all([first, second]);
  expect([A, B, C].map(({ audio }) => audio.denoise)).toEqual([true, true, true]);
});

test('a clip that fails keeps its sound and its mode', async () => {
  const { A, B } = await cleanFilm('video 0-5 5-9');
  S.select([A.id, B.id]);
  host.mockRejectedValue(new Error('brak pliku: /film.mp4'));
  await set(A, true, 'gate');
  expect([fileOf(A), A.audio.denoiseMode, B.audio.denoise]).toEqual(['/9+12 std.wav', undefined, false]);
  expect(said()).toEqual(['Denoising: 0 ✔, 2 failed\nbrak pliku: /film.mp4', true]);
});

test('clips on locked tracks keep their noise', async () => {
  const { A, B } = film('video 0-5', 'video 0-5');
  S.project.tracks[0].locked = true;
  S.select([A.id, B.id]);
  await set(A, true);
  expect([A, B].map(({ audio }) => audio.denoise)).toEqual([false, true]);
  S.select([A.id]);
  await set(A, true);
  expect([said(), A.audio.denoise]).toEqual([[expect.stringContaining('locked')], false]);
});

test('the last of several wishes counts', async () => {
  const { A, B } = film('video 0-5', 'image 0-5');
  await Promise.all([set(A, true, 'strong'), set(A, true, 'voice')]);
  expect(fileOf(A)).toBe('/0+8 voice.wav');
  await Promise.all([set(A, true, 'gate'), set(A, false)]);
  expect(JSON.parse(JSON.stringify(A.audio))).toEqual({
    ...B.audio,
    denoiseMode: 'gate',
    denoisePath: null,
  });
  expect(said()).toEqual(['Noise reduction off']);
  await set(B, true);
  expect(said()).toEqual(['Select clips with sound']);
});

test('another project gets nothing of it', async () => {
  const { A } = film('video 0-5');
  host.mockImplementation(async (o) => {
    S.newProject();
    S.project.tracks[0].clips.push(structuredClone(A));
    return segment(o);
  });
  await Promise.all([set(A, true), set(A, true)]);
  expect([now(A).audio.denoise, S._undo.length, host.mock.calls.length]).toEqual([false, 0, 1]);
  expect(said()).toEqual([expect.stringContaining('Denoising the clip')]);
});

test('a clip that outgrows its file gets another, without a bar and without an undo step', async () => {
  const { A } = await cleanFilm();
  edit(() => (A.duration = 4));
  await vi.advanceTimersByTimeAsync(1000);
  expect(host).not.toHaveBeenCalled();

  host.mockImplementation(async (o) => {
    news({ job: 'sound', file: 'film.mp4', pct: 50 });
    return segment(o);
  });
  edit(() => (A.duration = 9));
  S.markSaved();
  await vi.advanceTimersByTimeAsync(399);
  expect(host).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(A.audio).toMatchObject({ denoisePath: '/9+16 std.wav', denoiseOff: 9, denoiseLen: 16 });
  expect([bar.mock.calls.length, progress.mock.calls.length]).toEqual([0, 0]);
  expect([S._undo.length, S.isDirty()]).toEqual([2, false]);

  S.undo();
  await vi.advanceTimersByTimeAsync(1000);
  expect([fileOf(A), host.mock.calls.length]).toEqual(['/9+12 std.wav', 1]);
  S.redo();
  await vi.advanceTimersByTimeAsync(1000);
  expect(fileOf(A)).toBe('/9+16 std.wav');
});

test('a clip that grows again while its file is made is looked at once more', async () => {
  const { A } = await cleanFilm();
  host.mockImplementationOnce(async (o) => {
    edit(() => (A.duration = 20));
    await vi.advanceTimersByTimeAsync(500);
    return segment(o);
  });
  edit(() => (A.duration = 9));
  await vi.advanceTimersByTimeAsync(2000);
  expect(fileOf(A)).toBe('/9+27 std.wav');
});

test('an export keeps its players; the new file comes after it', async () => {
  const { A } = await cleanFilm();
  const exporting = vi.spyOn(S, 'isExporting');
  host.mockImplementationOnce(async (o) => {
    exporting.mockReturnValue(true);
    return segment(o);
  });
  edit(() => (A.duration = 9));
  await vi.advanceTimersByTimeAsync(5000);
  expect([fileOf(A), host.mock.calls.length]).toEqual(['/9+12 std.wav', 1]);
  exporting.mockRestore();
  await vi.advanceTimersByTimeAsync(1000);
  expect(fileOf(A)).toBe('/9+16 std.wav');
});

test('what is ready while a film is exported changes the clips after it', async () => {
  const { A, B } = film('video 0-5 5-9');
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  S.select([A.id, B.id]);
  const done = set(A, true);
  await vi.advanceTimersByTimeAsync(5000);
  expect([host.mock.calls.length, A.audio.denoise, S._undo.length]).toEqual([2, false, 0]);
  A.duration = 9;
  exporting.mockRestore();
  await vi.advanceTimersByTimeAsync(1000);
  await done;
  expect([fileOf(A), fileOf(B), S._undo.length]).toEqual(['/0+12 std.wav', '/0+7 std.wav', 1]);
});

test('the pieces of a clip share its file until one outgrows it; so does a clip inside a compound clip', async () => {
  const { A, B } = await cleanFilm('video 0-5 5-15');
  const piece = _splitClipAt(A, S.project.tracks[0], 2);
  edit(() => {
    S.project.tracks[0].clips = [piece, B];
    B.children = [A];
    A.duration = 10;
  });
  await vi.advanceTimersByTimeAsync(1000);
  expect([fileOf(A), fileOf(piece)]).toEqual(['/9+17 std.wav', '/9+12 std.wav']);
  expect(await checkDenoiseCoverage()).toBe(0);
});

test('a clip that is turned round plays the clean sound of its reversed file', async () => {
  const { A } = await cleanFilm();
  vi.spyOn(zx, 'reverse').mockResolvedValue('/back.mp4');
  await ReverseFx.setReversed({ clip: A }, true);
  expect(host).toHaveBeenCalledExactlyOnceWith({ filePath: '/back.mp4', ss: 0, t: 8, denoise: 'std' });
  expect([fileOf(A), A.audio.denoiseOff, S._undo.length]).toEqual(['/0+8 std.wav', 0, 1]);

  host.mockRejectedValueOnce(new Error('No space left'));
  await ReverseFx.setReversed({ clip: A }, false);
  expect([A.reversed, fileOf(A)]).toEqual([false, null]);
  expect(said()).toEqual([expect.stringContaining("Couldn't rebuild denoising (1)"), true]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(fileOf(A)).toBe('/9+12 std.wav');
});

test('an opened project gets the sounds back that are gone', async () => {
  const { A, B, C, D, E } = film('video 0-5 5-9 9-12 12-15 15-19');
  for (const clip of [A, B, C, D])
    Object.assign(clip.audio, { denoise: true, denoisePath: '/gone.wav', denoiseOff: 0, denoiseLen: 30 });
  B.audio.denoisePath = '/kept.wav';
  C.mediaId = 'unknown';
  D.in = 50;
  E.children = [A];
  S.project.tracks[0].clips = [B, C, D, E];
  fileExists.mockImplementation(async (path) => path !== '/gone.wav');
  host.mockImplementation(async (o) => {
    if (o.ss > 40) throw new Error('ffmpeg');
    return segment(o);
  });
  await CleanSound.ensureDenoised();
  // A file that is still there is asked for as it is, so that the host keeps it.
  expect(host.mock.calls[0][0]).toMatchObject({ ss: 0, t: 30 });
  expect([fileOf(A), C.audio.denoise, D.audio.denoise]).toEqual(['/0+8 std.wav', false, false]);
  expect(toast.mock.calls).toEqual([
    [expect.stringContaining('(3)')],
    [expect.stringContaining("Couldn't rebuild denoising (1)"), true],
  ]);
  expect([bar.mock.calls.length, S._undo.length]).toEqual([1, 0]);
});

test.each([
  ['an export', () => void vi.spyOn(S, 'isExporting').mockReturnValueOnce(true)],
  ['an edit', (clip: Clip) => edit(() => (clip.duration = 4))],
  ['a cut', (clip: Clip) => edit(() => void _splitClipAt(clip, S.project.tracks[0], 2))],
])('noise removal outlasts %s that begins while a sound is brought back', async (_, begin) => {
  const { A } = await cleanFilm();
  A.audio.denoisePath = '/gone.wav';
  fileExists.mockResolvedValue(false);
  host.mockImplementationOnce(async (o) => {
    begin(A);
    return segment(o);
  });
  await CleanSound.ensureDenoised();
  await vi.advanceTimersByTimeAsync(1000);
  for (const { audio } of S.everyClip())
    expect(audio).toMatchObject({ denoise: true, denoisePath: expect.stringContaining('std.wav') });
});

test('noise removal outlasts a drive that falls silent while a sound is brought back', async () => {
  const { A } = await cleanFilm();
  A.audio.denoisePath = '/gone.wav';
  fileExists.mockResolvedValue(false);
  host.mockRejectedValueOnce(new Error('silent'));
  await CleanSound.ensureDenoised();
  expect(A.audio.denoise).toBe(true);
  await vi.advanceTimersByTimeAsync(1000);
  expect(fileOf(A)).toBe('/9+12 std.wav');
});

test('noise removal outlasts a missing film', async () => {
  const { A } = await cleanFilm();
  S.media = S.media.map((item) => ({ ...item, missing: true }));
  fileExists.mockResolvedValue(false);
  await CleanSound.ensureDenoised();
  expect([A.audio.denoise, fileOf(A), host.mock.calls.length]).toEqual([true, null, 0]);
  S.media = S.media.map((item) => ({ ...item, missing: false }));
  S.emit('change');
  await vi.advanceTimersByTimeAsync(1000);
  expect(fileOf(A)).toBe('/9+12 std.wav');
});
