import { beforeEach, expect, test, vi } from 'vitest';
import type { HostEvents, ReverseOptions } from '../../common/bridge';
import { film } from '../../tests/films/film';
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { SFX } from '../sound/sfx/sfx';
import { _splitClipAt } from '../timeline/cutting/cut';
import { duplicateSelected } from '../timeline/edits/clipboard';
import { removeClip } from '../timeline/placing/track-clips';
import { ReverseFx } from './reverse';
import { StabFx } from './stab-fx';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
vi.spyOn(U.progress, 'start').mockImplementation(() => {});
const bar = vi.spyOn(U.progress, 'set').mockImplementation(() => {});
vi.spyOn(console, 'warn').mockImplementation(() => {});
const host = vi.spyOn(zx, 'reverse');
let news: (event: HostEvents['jobProgress']) => void;
vi.spyOn(zx, 'on').mockImplementation((_, f) => void (news = f as typeof news));

const fileOf = ({ start, duration }: ReverseOptions): string => `/${start}+${duration}.mp4`;
const turn = (clip: Clip, enabled: boolean) => ReverseFx.setReversed({ clip }, enabled);
const now = ({ id }: Clip): Clip => S.findClip(id)!.clip;
const said = () => toast.mock.lastCall?.[0];

beforeEach(() => {
  vi.clearAllMocks();
  host.mockImplementation(async (o) => fileOf(o));
});

test('a clip plays the stretch that it shows backwards; its pieces find back to their places', async () => {
  const { A } = film('video 0-4');
  Object.assign(A, { in: 10, speed: 0.5 });
  await turn(A, true);
  expect(host).toHaveBeenCalledWith(expect.objectContaining({ start: 10, duration: 2, video: true }));
  expect(A).toMatchObject({ in: 0, reversed: true, reverse: { path: '/10+2.mp4', srcIn: 10, srcDur: 2 } });
  const B = _splitClipAt(A, S.project.tracks[0], 2);
  S.select([A.id, B.id]);
  await turn(A, false);
  expect([A, B].map((clip) => [clip.in, clip.reversed, clip.reverse])).toEqual([
    [11, false, null],
    [10, false, null],
  ]);
});

test('several clips are one undo step, and the bar counts them all', async () => {
  const { A, B, C } = film('video 0-2 2-4', 'audio 0-9');
  await turn(B, true);
  S.select([A.id, B.id, C.id]);
  host.mockImplementation(async (o) => {
    news({ job: 'clip', file: 'film.mp4', pct: 50 });
    return fileOf(o);
  });
  await turn(A, true);
  expect(said()).toContain('3 clips');
  expect(bar.mock.calls.map(([pct, text]) => [Math.round(pct!), text])).toEqual([
    [17, 'clip 1 of 3 • 50%'],
    [33, 'clip 2 of 3 • 0%'],
    [67, 'clip 3 of 3 • 0%'],
    [83, 'clip 3 of 3 • 50%'],
  ]);
  S.undo();
  expect([A, B, C].map((clip) => !!now(clip).reversed)).toEqual([false, true, false]);
});

test('what is edited while the host works keeps the edit, and its file fits', async () => {
  const { A, B } = film('video 0-4 4-8');
  S.select([A.id, B.id]);
  host.mockImplementationOnce(async (o) => {
    S.edit(() => Object.assign(A, { start: 1, in: 1, duration: 3, volume: 0.5 }));
    return fileOf(o);
  });
  host.mockImplementationOnce(async (o) => {
    S.project.tracks[0].clips = [A];
    return fileOf(o);
  });
  await turn(A, true);
  expect(now(A)).toMatchObject({ start: 1, volume: 0.5, in: 0, reverse: { path: '/0+4.mp4' } });
  expect([now(A).reversed, S.findClip(B.id), S._undo.length]).toEqual([true, null, 2]);
});

test('a clip that is cut while the host works is turned in all its pieces, a copy of it is not', async () => {
  const { A } = film('video 0-9');
  S.select([A.id]);
  host.mockImplementationOnce(async (o) => {
    duplicateSelected();
    const B = S.edit(() => _splitClipAt(A, S.project.tracks[0], 3));
    S.edit(() => _splitClipAt(B, S.project.tracks[0], 5));
    S.edit(() => removeClip(S.findClip(B.id)!));
    return fileOf(o);
  });
  await turn(A, true);
  const now = () => S.project.tracks[0].clips.map((clip) => [clip.start, clip.in, clip.reverse?.path]);
  expect(now()).toEqual([
    [0, 6, '/0+9.mp4'],
    [5, 0, '/0+9.mp4'],
    [9, 0, undefined],
  ]);
  expect([host.mock.calls.length, said()]).toEqual([1, '⏪ Clip now plays backwards ✔']);
  S.undo();
  expect(now().map(([, second]) => second)).toEqual([0, 5, 0]);
});

test('another project gets nothing of it', async () => {
  const { A } = film('video 0-4');
  const before = structuredClone(A);
  host.mockImplementation(async (o) => {
    film();
    S.project.tracks = [{ ...S.makeTrack('video', 'V'), clips: [A] }];
    return fileOf(o);
  });
  await turn(A, true);
  expect([A, S._undo.length]).toEqual([before, 0]);
});

test('a clip that fails stays as it was, with its stabilised file; the others are turned', async () => {
  const { A, B } = film('video 0-4 4-8');
  Object.assign(A, { stabilized: true, stab: { path: '/still.mp4', srcIn: 5, srcDur: 4, strength: 'std' } });
  const before = structuredClone(A);
  S.select([A.id, B.id]);
  host.mockRejectedValueOnce(new Error('ffmpeg: 1\nframe= 3\nNo space left'));
  await turn(A, true);
  expect([now(A), now(B).reversed]).toEqual([before, true]);
  expect(toast.mock.lastCall).toEqual(["Couldn't reverse the clip: ffmpeg: 1", true]);
});

test('a stabilised clip is turned from its source, and stabilised again', async () => {
  const { A } = film('video 0-4');
  const stab = { path: '/still.mp4', srcIn: 5, srcDur: 9, strength: 'strong', smooth: 0 } as const;
  Object.assign(A, { in: 1, stabilized: true, stab });
  const again = vi.spyOn(StabFx, 'reapply').mockImplementation(async (clip) => {
    Object.assign(clip, { stabilized: true, stab: { ...stab, srcIn: clip.in } });
    return true;
  });
  await turn(A, true);
  expect(again.mock.lastCall![1]).toEqual({ strength: 'strong', smooth: 0 });
  expect(now(A)).toMatchObject({ reverse: { srcIn: 6, srcDur: 4 }, stabilized: true, stab: { srcIn: 0 } });
  await turn(A, false);
  expect(now(A)).toMatchObject({ in: 6, reversed: false, stabilized: true, stab: { srcIn: 6 } });
  again.mockRestore();
});

test('a sound effect whose file was cleaned away is rendered anew', async () => {
  const { A, B } = film('audio 0-2 2-4');
  vi.spyOn(SFX, 'renewFile').mockImplementation(async (item) => (item.path = '/new.wav'));
  host.mockRejectedValue(new Error("ENOENT: no such file or directory, stat '/old.wav'"));
  await turn(A, true);
  expect([A.reversed, said()]).toEqual([
    undefined,
    "Couldn't reverse the clip: the file is missing: old.wav",
  ]);
  const media = S.mediaById(B.mediaId)!;
  S.media = [{ ...media, sfxId: 'boom', path: '/old.wav' }];
  host.mockRejectedValueOnce(new Error('ENOENT')).mockImplementation(async (o) => fileOf(o));
  await turn(B, true);
  expect([B.reversed, S.media[0].path, host.mock.lastCall![0].filePath]).toEqual([
    true,
    '/new.wav',
    '/new.wav',
  ]);
});

test('only films and sounds can be turned, one job at a time', async () => {
  const { A, B, C, D } = film('text 0-2', 'video 0-2 2-4', 'audio 0-2');
  B.freeze = true;
  C.children = [];
  for (const clip of [A, B, C]) await turn(clip, true);
  expect([said(), host.mock.calls.length]).toEqual(['Select a video or audio clip', 0]);
  const running = turn(D, true);
  await turn(D, false);
  expect(said()).toContain('Please wait');
  await running;
  expect([D.reversed, host.mock.lastCall![0].video]).toEqual([true, false]);
});

test('an opened project gets its files back, also inside compound clips', async () => {
  const { A, B, C, D } = film('video 0-2 2-4 4-6 6-8');
  const reverse = { path: '/gone.mp4', srcIn: 3, srcDur: 2 };
  for (const clip of [A, B, C]) Object.assign(clip, { reversed: true, reverse: { ...reverse } });
  A.reverse!.srcIn = 1;
  B.mediaId = 'unknown';
  D.children = [C];
  S.project.tracks[0].clips = [A, B, D];
  host.mockRejectedValueOnce(new Error('ENOENT'));
  await ReverseFx.ensureAll();
  expect([A, B, C].map((clip) => [clip.reversed, clip.reverse?.path])).toEqual([
    [true, '/gone.mp4'],
    [false, undefined],
    [true, '/3+2.mp4'],
  ]);
  expect(S._undo).toEqual([]);
  expect(said()).toContain("Couldn't reverse the clip");

  toast.mockClear();
  S.mediaById(A.mediaId)!.missing = true;
  host.mockRejectedValueOnce(new Error('ENOENT'));
  await ReverseFx.ensureAll();
  expect(toast).not.toHaveBeenCalled();
});
