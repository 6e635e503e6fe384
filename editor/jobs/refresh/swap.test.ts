import { beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { followers, followWhole, swap, type Swap } from './swap';
import { offeredRange, usedRange } from './used-range';

const bar = vi.spyOn(U.progress, 'start').mockImplementation(() => {});
vi.spyOn(zx, 'jobCancel').mockResolvedValue(true);
const reverse = vi.spyOn(zx, 'reverse');
const stabilise = vi.spyOn(zx, 'stabilise');

const NEW = {
  id: 'new',
  path: '/new.mp4',
  type: 'video',
  duration: 184,
  hasAudio: true,
  _key: '/new.mp4:200:1',
} as MediaItem;
const now = ({ id }: Clip): Clip => [...S.everyClip()].find((clip) => clip.id === id)!;
const fail = vi.fn<(error: unknown) => void>();
const swapped = (range = usedRange(S.media[0])) => swap(S.media[0], NEW, range, fail);

/** Clips of a film of two hours, that play its seconds 100 to 280. */
function movie(length = 7200): Record<string, Clip> {
  const clips = film('video 0-4 4-8 8-12 12-16 16-18');
  const { A, B, C, D, E } = clips;
  S.media = [{ ...S.media[0], duration: length }, NEW];
  Object.assign(A, { in: 120 });
  const backwards = { path: '/old-back.mp4', srcIn: 150, srcDur: 4 };
  Object.assign(B, { reversed: true, reverse: backwards });
  Object.assign(C, { stabilized: true, stab: { path: '/old.mp4', srcIn: 276, srcDur: 4, strength: 'std' } });
  Object.assign(D, { ...structuredClone(B), id: D.id, start: 0, in: 1, duration: 2 });
  Object.assign(D, { stabilized: true, stab: { path: '/old.mp4', srcIn: 1, srcDur: 3, strength: 'light' } });
  Object.assign(E, { in: 100, freeze: true });
  // One of them lies inside a compound clip.
  const compound = { ...S.makeClip(null, 12, 4), children: [D] };
  S.project.tracks[0].clips = [A, B, C, compound, E];
  return clips;
}

beforeEach(() => {
  vi.clearAllMocks();
  reverse.mockImplementation(async ({ filePath, start }) => `${filePath}<${start}`);
  stabilise.mockImplementation(async ({ filePath, start }) => `${filePath}~${start}`);
});

test('the part of a film that the clips use is offered when that saves much', () => {
  movie();
  const [media] = S.media;
  expect(offeredRange(media)).toEqual({ a: 98, b: 282 });
  expect(offeredRange(NEW)).toBeNull();
  S.mediaUsers.push(({ freeze }) => (freeze ? ['video'] : []));
  expect(usedRange(media)).toBeNull();
  S.mediaUsers.length = 0;

  film('video 0-180');
  const offers = [200, 212].map((duration) => offeredRange({ ...media, duration }));
  expect(offers).toEqual([null, { a: 0, b: 182 }]);
});

test('all clips show the new film at once, from the moments that they showed before', async () => {
  const { A, B, C, D, E } = movie();
  S.media[0]._key = ':100:1';
  // The second one was hidden in a film that this one has replaced.
  A._hides = ['100 ', '50 '].map((picture) => ({
    by: 'censor',
    of: [picture],
    isRound: false,
    at: [[121, 1, 0, 0, 1, 0, 0]],
  }));
  reverse.mockImplementationOnce(async ({ filePath, start }) => {
    expect([A, B].map((clip) => now(clip).mediaId)).toEqual(['video', 'video']);
    return `${filePath}<${start}`;
  });
  expect(await swapped()).toEqual({ done: 5, failed: 0, noisy: 0 });
  expect([A, B, C, D, E].map((clip) => now(clip).mediaId)).toEqual(Array(5).fill('new'));
  expect([A, E].map((clip) => now(clip).in)).toEqual([22, 2]);
  expect(now(A)._hides!.map(({ of, at: [[second]] }) => [...of, second])).toEqual([
    ['200 ', 23],
    ['50 ', 23],
  ]);
  expect(now(B)).toMatchObject({ in: 0, reverse: { path: '/new.mp4<52', srcIn: 52 } });
  expect(now(C)).toMatchObject({ in: 0, stab: { path: '/new.mp4~178', srcIn: 178, strength: 'std' } });
  // The steady film is cut from the reversed one, whose seconds stay.
  expect(now(D)).toMatchObject({
    in: 1,
    reverse: { srcIn: 52 },
    stab: { path: '/new.mp4<52~1', srcIn: 1 },
  });

  expect(S._undo).toHaveLength(1);
  S.undo();
  expect(now(B)).toMatchObject({ mediaId: 'video', reverse: { path: '/old-back.mp4', srcIn: 150 } });
});

test('a clip whose new file fails, or that shows more than the new film holds, keeps the old one', async () => {
  const { A, B, C } = movie();
  const range = usedRange(S.media[0]);
  A.in = 300;
  reverse.mockRejectedValueOnce(new Error('disk'));
  expect(await swapped(range)).toMatchObject({ done: 3, failed: 1 });
  expect([A, B, C].map((clip) => now(clip).mediaId)).toEqual(['video', 'video', 'new']);
  expect([now(A).in, now(B).reverse?.path]).toEqual([300, '/old-back.mp4']);
  expect(fail).toHaveBeenCalledOnce();
});

test('a film that was refreshed whole keeps the times of its clips', async () => {
  const { A, B } = movie();
  await swapped(null);
  expect([now(A).in, now(B).reverse?.srcIn]).toEqual([120, 150]);
});

test('who shows the film in other ways follows in the same undo step', async () => {
  const { A, C } = movie();
  const seen: Swap[] = [];
  followers.push((swap) => {
    seen.push({ ...swap, clips: structuredClone(swap.clips) });
    S.project.tracks[0].name = 'followed';
    return 2;
  });
  const range = usedRange(S.media[0]);
  expect(await swapped(range)).toMatchObject({ done: 7 });
  expect(seen).toMatchObject([{ from: { id: 'video' }, to: NEW, range }]);
  const change = seen[0].clips.find(([clip]) => clip.id === C.id)!;
  expect(change).toMatchObject([{ stab: { path: '/old.mp4' } }, { stab: { path: '/new.mp4~178' } }]);
  S.undo();
  expect([now(A).mediaId, S.project.tracks[0].name]).toEqual(['video', 'Video 1']);
  followers.length = 0;
});

test.each([
  ['all of the old one', null, 'new'],
  ['a part of it', { a: 98, b: 282 }, 'video'],
])('a widget that may show any part of a film: the new one holds %s', async (_what, range, shown) => {
  const { A } = movie();
  A.name = 'video';
  const replaceMedia = (clip: Clip, oldId: string, newId: string): number => {
    if (clip.name !== oldId) return 0;
    clip.name = newId;
    return 1;
  };
  followers.push(followWhole(replaceMedia));
  await swapped(range);
  followers.length = 0;
  expect(now(A).name).toBe(shown);
});

test('nothing is swapped when the user cancels', async () => {
  const { A } = movie();
  stabilise.mockImplementationOnce(async () => {
    bar.mock.lastCall![1]!();
    throw new Error('cancelled');
  });
  expect((await swapped()).done).toBe(0);
  expect([now(A).mediaId, S._undo]).toEqual(['video', []]);
});
