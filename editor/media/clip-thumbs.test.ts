import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onRedraw } from '../base/redraw';
import { makeClip } from '../model/clips/clips';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { clipThumb, _czasMiniatury, KLIP_MIN_LIMIT } from './clip-thumbs';
import { state } from './state';
import { captureFrame } from './thumbnails';

vi.mock('./thumbnails', () => ({ captureFrame: vi.fn<typeof captureFrame>() }));
const capture = vi.mocked(captureFrame);

const item = (id: string, facts: Partial<MediaItem> = {}): MediaItem =>
  ({ id, type: 'video', duration: 60, url: `/${id}`, thumb: 'own', ...facts }) as MediaItem;
const from = (seconds: number, facts: Partial<Clip> = {}): Clip => ({
  ...makeClip(null, 0, 1),
  in: seconds,
  ...facts,
});

beforeEach(() => {
  vi.useFakeTimers();
  state._klipMin.clear();
  capture.mockReset().mockImplementation(async (url, time) => `${url}@${time.toFixed(2)}`);
});
afterEach(() => void vi.useRealTimers());

const file = { path: '', srcIn: 10, srcDur: 6 };
test.each<[string, Partial<Clip>, number | null]>([
  ['plain', {}, 1],
  ['reversed', { reversed: true, reverse: file }, 15],
  ['stabilised', { stabilized: true, stab: file }, 11],
  ['both', { stabilized: true, stab: file, reversed: true, reverse: file }, null],
  ['no longer reversed', { reversed: false, reverse: file }, 1],
])('where a clip that is %s starts in its film', (_, facts, second) =>
  expect(_czasMiniatury(from(1, facts))).toBe(second),
);

test('each second of a film is captured once, and the timeline drawn once for all of them', async () => {
  const paint = vi.fn<() => void>();
  onRedraw('timeline', paint);
  expect(clipThumb(from(0.4), item('a'))).toBe('own');
  for (const start of [12.7, 12.9]) expect(clipThumb(from(start), item('a'))).toBe('own');
  clipThumb(from(4.1), item('short', { duration: 4.15 }));
  clipThumb(from(7.5), item('unknown', { duration: 0 }));
  clipThumb(from(5), item('gone', { missing: true }));
  await vi.advanceTimersByTimeAsync(1000);
  expect(capture.mock.calls.map(([url, time]) => [url, Number(time.toFixed(2))])).toEqual([
    ['/a', 12.2],
    ['/short', 4.05],
    ['/unknown', 7.2],
  ]);
  expect(clipThumb(from(12.1), item('a'))).toBe('/a@12.20');
  expect(paint).toHaveBeenCalledOnce();
});

test('a failed capture is not tried again, and the oldest pictures make room', async () => {
  capture.mockRejectedValueOnce(new Error('no film'));
  for (let second = 1; second <= KLIP_MIN_LIMIT; second++) clipThumb(from(second), item('a'));
  await vi.advanceTimersByTimeAsync(1000);
  expect(clipThumb(from(1), item('a'))).toBe('own');
  expect(capture).toHaveBeenCalledTimes(KLIP_MIN_LIMIT);

  clipThumb(from(1), item('b'));
  expect(state._klipMin.size).toBe(KLIP_MIN_LIMIT);
  expect(state._klipMin.has('/a|1')).toBe(false);
  expect(state._klipMin.has('/a|2')).toBe(true);
});

test('what is in view now comes before what was scrolled past', async () => {
  capture.mockImplementation(async (url) => new Promise((resolve) => setTimeout(resolve, 100, url)));
  for (const view of ['a', 'b']) {
    for (const second of [1, 2, 3]) clipThumb(from(second), item(view));
    await vi.advanceTimersByTimeAsync(50);
  }
  await vi.advanceTimersByTimeAsync(1000);
  const order = capture.mock.calls.map(([url, time]) => `${url}${Math.floor(time)}`);
  expect(order).toEqual(['/a1', '/b1', '/b2', '/b3', '/a2', '/a3']);
});

test('where more clips are in view than pictures are kept, those that have theirs keep them', async () => {
  const drawAll = async (): Promise<void> => {
    for (let second = 1; second <= 2 * KLIP_MIN_LIMIT; second++) clipThumb(from(second), item('a'));
    await vi.advanceTimersByTimeAsync(1000);
  };
  for (let redraw = 0; redraw < 3; redraw++) await drawAll();
  expect(capture).toHaveBeenCalledTimes(KLIP_MIN_LIMIT);
});

test('nothing is captured while an export runs', async () => {
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  clipThumb(from(3), item('a'));
  clipThumb(from(4), item('a'));
  await vi.advanceTimersByTimeAsync(12_000);
  expect(capture).not.toHaveBeenCalled();
  exporting.mockReturnValue(false);
  await vi.advanceTimersByTimeAsync(5000);
  expect(capture).toHaveBeenCalledTimes(2);
});
