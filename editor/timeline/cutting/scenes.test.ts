import { beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { removeClip } from '../placing/track-clips';
import { _splitClipAt } from './cut';
import { cutsOnTimeline, Scenes } from './scenes';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
vi.spyOn(U.progress, 'start').mockImplementation(() => {});
vi.spyOn(console, 'warn').mockImplementation(() => {});
const host = vi.spyOn(zx, 'scenes');
const said = () => toast.mock.lastCall?.[0];

beforeEach(() => void vi.clearAllMocks());

test('cuts are made at the speed of the clip, and not at its edges', () => {
  const { A } = film('video 20-24');
  expect(cutsOnTimeline(A, [3, 0.02, 1, 3.98])).toEqual([21, 23]);
  A.speed = 2;
  expect(cutsOnTimeline(A, [1, 6])).toEqual([20.5, 23]);
});

test('the cuts of several clips are one undo step, and their pieces are selected', async () => {
  const { A, B, C } = film('video 0-6 6-10', 'audio 0-9');
  Object.assign(A, { speed: 0.5, in: 7 });
  B.reversed = true;
  B.reverse = { path: '/back.mp4', srcIn: 0, srcDur: 4 };
  S.select([A.id, B.id, C.id]);
  // A cut on frame 37 of the film, as the host rounds it.
  host.mockResolvedValueOnce([0.617, 2]).mockResolvedValueOnce([1]);
  await Scenes.split('high');
  expect(host.mock.calls.map(([o]) => o)).toEqual([
    expect.objectContaining({ start: 7, duration: 3, minScena: 0.25, czulosc: 'high' }),
    expect.objectContaining({ start: 0, duration: 4, minScena: 0.5, filePath: '/back.mp4' }),
  ]);
  expect(written()[0]).toBe('video 0-1.2333 1.2333-4 4-6 6-7 7-10');
  expect([said(), S.selection.length]).toEqual(['✂ Split into scenes — clips: 5', 5]);
  S.undo();
  expect(written()[0]).toBe('video 0-6 6-10');
});

test('a clip that was moved and trimmed meanwhile is cut at its scenes, one on a locked track is not', async () => {
  const { A, B } = film('video 0-6', 'video 0-6');
  S.select([A.id, B.id]);
  host.mockImplementation(async () => {
    Object.assign(A, { start: 10, in: 1, duration: 4 });
    S.project.tracks[1].locked = true;
    return [0.5, 3];
  });
  await Scenes.split('std');
  expect(written().slice(0, 2)).toEqual(['video 10-12 12-14', 'video 0-6']);
});

test('a clip that is cut by hand meanwhile is cut at its scenes on both sides, one that is deleted ends it silently', async () => {
  const { A, B } = film('video 0-6 6-12');
  S.select([A.id, B.id]);
  const cut = (clip: Clip, time: number) =>
    S.edit(() => _splitClipAt(clip, S.findClip(clip.id)!.track, time));
  host.mockImplementationOnce(async () => {
    cut(A, 3);
    cut(B, 9);
    S.edit(() => removeClip(S.findClip(B.id)!));
    return [2, 3, 5];
  });
  host.mockResolvedValueOnce([1]);
  await Scenes.split('std');
  expect(host.mock.lastCall![0]).toMatchObject({ start: 3, duration: 3 });
  expect(written()[0]).toBe('video 0-2 2-3 3-5 5-6 9-10 10-12');
  toast.mockClear();
  host.mockImplementationOnce(async () => {
    S.project.tracks[0].clips = [];
    return [1];
  });
  await Scenes.split('std');
  expect(toast).not.toHaveBeenCalled();
});

test('the user is told why nothing was cut', async () => {
  const { A, B, C } = film('video 0-6 6-12', 'audio 0-6');
  S.select([C.id]);
  await Scenes.split('std');
  expect(said()).toBe('Select a video clip on the timeline');
  S.select([A.id, B.id]);
  host.mockRejectedValueOnce(new Error('sceny: brak pliku')).mockResolvedValueOnce([3]);
  const running = Scenes.split('std');
  const refused = Scenes.split('std');
  expect(said()).toContain('Please wait');
  await Promise.all([running, refused]);
  expect(toast).toHaveBeenLastCalledWith('Scene detection failed: sceny: brak pliku', true);
  expect(written()[0]).toBe('video 0-6 6-9 9-12');
  S.undo();
  host.mockResolvedValue([]);
  await Scenes.split('std');
  expect([said(), S._undo.length]).toEqual([expect.stringContaining('No cuts found'), 0]);
});
