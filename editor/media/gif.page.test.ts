import { expect, test, vi } from 'vitest';
import type { MediaItem } from '../model/types';
import { _decodeGif, gifFrame } from './gif';

// A red, a green and a blue pixel, 0.5 s each.
const RGB =
  'R0lGODlhAQABAPAAAP8AAAAAACH5BAAyAAAAIf8LTkVUU0NBUEUyLjADAQAAACwAAAAAAQABAAACAkQBACH5BAAyAAAALAAAAAABAAEAgAD/AAAAAAICRAEAIfkEADIAAAAsAAAAAAEAAQCAAAD/AAAAAgJEAQA7';
const host = vi.hoisted(() => ({ readFile: vi.fn<(path: string) => Promise<Uint8Array>>() }));
vi.mock('../base/bridge', () => ({ zx: host }));

const decoded = async (data: string): Promise<MediaItem> => {
  host.readFile.mockResolvedValue(Uint8Array.from(atob(data), (char) => char.charCodeAt(0)));
  const item = { path: '/a.gif', width: 1, height: 1 } as MediaItem;
  await _decodeGif(item);
  return item;
};

function colour(item: MediaItem, time: number): string {
  const ctx = document.createElement('canvas').getContext('2d')!;
  ctx.drawImage(gifFrame(item, time)!, 0, 0);
  return ['red', 'green', 'blue'][[...ctx.getImageData(0, 0, 1, 1).data].findIndex((part) => part > 200)];
}

test('an animated GIF plays in a loop, also before its start', async () => {
  const item = await decoded(RGB);
  expect(item._gif?.duration).toBeCloseTo(1.5);
  expect([0, 0.6, 1.2, 1.5, 30, -0.1].map((time) => colour(item, time))).toEqual([
    'red',
    'green',
    'blue',
    'red',
    'red',
    'blue',
  ]);
});

test('a GIF with one picture stays a picture', async () => {
  const item = await decoded('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7');
  expect(item._gif).toBeUndefined();
  expect(gifFrame(item, 1)).toBeNull();
});
