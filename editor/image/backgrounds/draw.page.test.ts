/*
 * Paints background clips on a small canvas, reads single pixels back and checks their colours.
 * The last test calls `_split` directly instead, to see when a landscape is reused, renewed or
 * dropped. Its cache belongs to the module, so pictures from earlier tests may still be in it.
 */
import { expect, test, vi } from 'vitest';
import type { BgSpec } from '../../model/types';
import { Bg } from './bg';
import { draw } from './draw';
import { _cache, _split } from './split';

const W = 160;
const H = 90;

/** The colours at these places, in fractions of the frame. */
function colours(bg: BgSpec | undefined, ...places: [x: number, y: number][]): string[] {
  const canvas = Object.assign(document.createElement('canvas'), { width: W, height: H });
  const g = canvas.getContext('2d', { willReadFrequently: true })!;
  draw(g, { bg }, W, H);
  return places.map(([x, y]) => {
    // Scaling by W - 1 makes the share 1 land on the last pixel, 159; pixel 160 would lie outside
    // the canvas.
    const [r, g2, b] = g.getImageData(Math.floor(x * (W - 1)), Math.floor(y * (H - 1)), 1, 1).data;
    return [r, g2, b].join();
  });
}

/**
 * Two stops at 0.5 give a hard edge, so samples on either side are pure and can be compared
 * exactly.
 */
const two = [
  { p: 0, c: '#ff0000' },
  { p: 0.5, c: '#ff0000' },
  { p: 0.5, c: '#0000ff' },
  { p: 1, c: '#0000ff' },
];
const RED = '255,0,0';
const BLUE = '0,0,255';

// The points are where the colours begin and end. Conic ones start on the right and run clockwise,
// so at 0 degrees the start lies just below that line and the end just above it.
test.each<[string, number, [number, number], [number, number]]>([
  ['gradient', 180, [0.5, 0], [0.5, 1]],
  ['gradient', 0, [0.5, 1], [0.5, 0]],
  ['gradient', 90, [0, 0.5], [1, 0.5]],
  ['gradient', 135, [0, 0], [1, 1]],
  ['gradient', 45, [0, 1], [1, 0]],
  ['conic', 0, [0.9, 0.6], [0.9, 0.4]],
  ['conic', 90, [0.4, 0.9], [0.6, 0.9]],
])('a "%s" turned by %i degrees', (kind, angle, first, last) => {
  expect(colours({ kind: kind as BgSpec['kind'], angle, stops: two }, first, last)).toEqual([RED, BLUE]);
});

test('parts that lie side by side are divided at the same share of the frame', () => {
  const bg = { ...Bg.splitSpec('#ff0000', '#0000ff', true), line: 0.3 };
  expect(colours(bg, [0.28, 0.1], [0.28, 0.9], [0.32, 0.1])).toEqual([RED, RED, BLUE]);
});

test('a slope to the right leaves no edge in the light above it', () => {
  const bg = { ...Bg.splitSpec('#000000', '#0000ff'), tilt: 20, glow: 1 };
  const rows = Array.from({ length: 20 }, (_, i): [number, number] => [1, 0.5 + i / 50]);
  // Neither part has any green, so green here measures the light alone.
  const greens = colours(bg, ...rows).map((colour) => Number(colour.split(',')[1]));
  const steps = greens.slice(1).map((green, i) => Math.abs(green - greens[i]));
  expect(Math.max(...steps)).toBeLessThan(50);
});

test('what a damaged file holds is left out, and the surface stays as it was', () => {
  // Only the last stop is readable, and a gradient with one stop is that colour everywhere.
  const stops = [null, { p: Number.NaN, c: '#00ff00' }, { p: 0.2, c: 'red;' }, { p: 0, c: '#f00' }];
  const blobs = [null, { x: Infinity, y: 0, c: '#00ff00' }, { x: 0, y: 0, c: 7 }];
  const damaged = [
    { kind: 'radial', r: 'far', cx: null, stops },
    { kind: 'constructor', angle: 'up', stops },
    { kind: 'mesh', base: '#ff0000', blobs },
    { kind: 'mesh', base: '#ff0000', blobs: 'many' },
    { kind: 'split', top: { edge: '#ff0000', near: '#f00' }, bottom: 3, line: 'low', amp: {} },
  ] as unknown as BgSpec[];
  for (const bg of damaged) expect(colours(bg, [0.5, 0.1]), JSON.stringify(bg)).toEqual([RED]);
});

test('a landscape is drawn once, and anew after the graphics device was reset', () => {
  const record = { kind: 'split' as const, seed: 99 };
  const picture = _split(record, W, H);
  // A copy with equal values must find the same picture, so object identity can't be the key.
  expect(_split({ ...record }, W, H)).toBe(picture);
  vi.spyOn(picture.getContext('2d')!, 'isContextLost').mockReturnValue(true);
  const renewed = _split(record, W, H);
  expect(renewed).not.toBe(picture);
  renewed.dispatchEvent(new Event('contextlost'));
  expect(_split(record, W, H)).not.toBe(renewed);
  for (let seed = 1; seed <= 20; seed++) _split({ kind: 'split', seed }, W, H);
  expect(_cache.size).toBe(8);
});
