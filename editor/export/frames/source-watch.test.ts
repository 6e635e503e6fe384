import { beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import type { FilmPlan } from '../film-plan';
import { state } from '../state';
import { checkMedia, watchSources } from './source-watch';

/** The keys of the files that are there. */
const disk = vi.hoisted((): Record<string, string> => ({}));
const drive = vi.hoisted(() => ({ isSilent: false }));
const hideNotice = vi.hoisted(() => vi.fn());
vi.mock('../../base/bridge', () => ({
  zx: {
    async fileKeys(paths: string[]) {
      if (drive.isSilent) await new Promise((givenUp) => setTimeout(givenUp, 15_000));
      return paths.map((path) => (drive.isSilent ? '' : (disk[path] ?? '')));
    },
    async isClosed() {
      if (drive.isSilent) throw new Error('ETIMEDOUT');
    },
    seqCloseAll: async () => true,
  },
}));

vi.mock('../../base/window/toast', () => ({ toast: vi.fn(), lastingToast: () => hideNotice }));

let clips: Record<string, Clip>;
let [beach, city] = [] as MediaItem[];
beforeEach(() => {
  clips = film('video 0-2 2-2.5 2.5-9');
  [beach, city] = ['beach', 'city'].map((name) => ({
    ...S.mediaById('video')!,
    id: name,
    name,
    path: `/${name}.mp4`,
    _key: 'as read',
  }));
  S.media = [beach, city];
  for (const { id } of S.media) disk[`/${id}.mp4`] = 'as read';
  clips.A.mediaId = clips.C.mediaId = beach.id;
  clips.B.mediaId = city.id;
  state._unfinished.clear();
});

const GONE = (name: string) => `the file “${name}” vanished or changed meanwhile`;

/** What becomes of an export in which something happens at one second, and the next look comes at another one. */
async function outcome(from: number, change: () => void, to: number): Promise<string> {
  const watch = watchSources({ t0: 0, t1: 9, fps: 10, frames: 90 } as FilmPlan);
  try {
    state._frame = from * 10;
    await watch.check();
    change();
    state._frame = to * 10;
    return await watch.check().then(
      () => 'goes on',
      ({ message }: Error) => message,
    );
  } finally {
    watch.stop();
  }
}

test.each<[string, number, () => void, number, string]>([
  ['is replaced', 0, () => (disk['/beach.mp4'] = 'another'), 1, GONE('beach')],
  ['is gone', 0, () => delete disk['/beach.mp4'], 1, GONE('beach')],
  [
    'is replaced, and was shown only between two looks',
    1,
    () => (disk['/city.mp4'] = 'another'),
    4,
    GONE('city'),
  ],
  ['is replaced after it was shown', 4, () => (disk['/city.mp4'] = 'another'), 8, 'goes on'],
])('an export whose film %s', async (_, from, change, to, result) => {
  expect(await outcome(from, change, to)).toBe(result);
});

test('a film that was still being written may go on changing, but must not vanish', async () => {
  state._unfinished.add(beach);
  expect(await outcome(0, () => (disk['/beach.mp4'] = 'longer'), 1)).toBe('goes on');
  expect(await outcome(0, () => delete disk['/beach.mp4'], 1)).toBe(GONE('beach'));
});

test('a film whose drive is silent is waited for, and the frame that may lack it is drawn again', async () => {
  vi.useFakeTimers();
  state.running = true;
  const watch = watchSources({ t0: 0, t1: 9, fps: 10, frames: 90 } as FilmPlan);
  drive.isSilent = true;
  const isRepeated = watch.check().then(watch.wasSilent);
  await vi.advanceTimersByTimeAsync(600_000);
  expect(watch.lost()).toBe(false);
  drive.isSilent = false;
  await vi.advanceTimersByTimeAsync(1000);
  expect([await isRepeated, await watch.wasSilent()]).toEqual([true, false]);
  watch.stop();
  state.running = false;
  vi.useRealTimers();
});

test('after Cancel nobody reads any more that a drive is waited for', async () => {
  vi.useFakeTimers();
  hideNotice.mockClear();
  drive.isSilent = true;
  const check = checkMedia([beach]).catch(() => {});
  await vi.advanceTimersByTimeAsync(1000);
  state._cancel = true;
  await vi.advanceTimersByTimeAsync(1000);
  const calls = hideNotice.mock.calls.length;
  drive.isSilent = state._cancel = false;
  await vi.advanceTimersByTimeAsync(20_000);
  await check;
  vi.useRealTimers();
  expect(calls).toBe(1);
});

test('who plays a copy needs the copy, not the film that it was made of', async () => {
  beach.playPath = '/copy.mp4';
  disk['/copy.mp4'] = 'copy';
  expect(await outcome(0, () => delete disk['/beach.mp4'], 1)).toBe('goes on');
  expect(await outcome(0, () => delete disk['/copy.mp4'], 1)).toBe(GONE('beach'));
});

test('sounds and pictures must be as they were when they are read; missing ones were named before', async () => {
  disk['/city.mp4'] = 'another';
  await expect(checkMedia([beach, city])).rejects.toThrow(GONE('city'));
  city.missing = true;
  await checkMedia([beach, city]);
});
