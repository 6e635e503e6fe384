/*
 * Cuts an opaque picture by masks and reads the remaining alpha at single points, so that shapes,
 * soft edges and brush strokes are checked as pixels. Edges are hard unless a test sets a feather,
 * and a test names just the fields it changes. The last test needs no picture: it asks what
 * keyframes make of a clip's mask.
 */
import { expect, test } from 'vitest';
import { workBuffer } from '../../base/surface';
import { KF } from '../../model/keyframes';
import { makeClip } from '../../model/clips/clips';
import type { ClipMask } from '../../model/types';
import { _applyMask, maskAt } from './masks';

const SHARP: ClipMask = { ...makeClip(null, 0, 1).mask, feather: 0 };

/** How opaque the masked picture is at points given in its pixels. */
function opacity(mask: Partial<ClipMask>, w: number, h: number, points: number[][]): number[] {
  const source = workBuffer()(w, h);
  source.fillRect(0, 0, w, h);
  const target = workBuffer({ willReadFrequently: true })(w, h);
  target.drawImage(_applyMask(source.canvas, w, h, { ...SHARP, ...mask }), 0, 0);
  return points.map(([x, y]) => Math.round((target.getImageData(x, y, 1, 1).data[3] / 255) * 100));
}

/**
 * `down` keeps the lines apart: a horizontal and a vertical one, both 20 pixels wide at 200 × 100,
 * and a dot made of one point.
 */
const crossing = [
  { x: 0.2, y: 0.5, r: 0.1, down: true },
  { x: 0.8, y: 0.5, r: 0.1 },
  { x: 0.5, y: 0.2, r: 0.1, down: true },
  { x: 0.5, y: 0.8, r: 0.1 },
  { x: 0.1, y: 0.1, r: 0.05, down: true },
];

test.each<[string, Partial<ClipMask>, number[][], number[]]>([
  [
    'a rectangle',
    { type: 'rect' },
    [
      [51, 26],
      [49, 26],
      [148, 73],
    ],
    [100, 0, 100],
  ],
  [
    'round ends',
    { type: 'rect', radius: 0.5 },
    [
      [51, 26],
      [51, 50],
    ],
    [0, 100],
  ],
  [
    'the outside of a turned ellipse',
    { type: 'circle', invert: true, rotation: 90 },
    [
      [60, 50],
      [100, 10],
    ],
    [100, 0],
  ],
  [
    'a star',
    { type: 'star', w: 1, h: 1 },
    [
      [100, 2],
      [100, 98],
      [20, 70],
    ],
    [100, 0, 0],
  ],
  [
    'a size of 0',
    { type: 'rect', w: 0, h: 1 },
    [
      [99, 50],
      [97, 50],
    ],
    [100, 0],
  ],
  ['all, before anything is painted', { type: 'brush', strokes: [] }, [[0, 0]], [100]],
  [
    'painted lines and dots',
    { type: 'brush', strokes: crossing },
    [
      [70, 50],
      [100, 50],
      [20, 10],
      [60, 25],
    ],
    [100, 100, 100, 0],
  ],
  [
    'what was not painted',
    { type: 'brush', strokes: crossing, invert: true },
    [
      [100, 50],
      [60, 25],
    ],
    [0, 100],
  ],
])('a mask shows %s', (_, mask, points, expected) => {
  // The unturned ellipse covers x 50..150 and y 25..75; turned by 90 degrees it covers x 75..125
  // and y 0..100, so both of its points change sides. A width of 0 is raised to 0.01, here the 2
  // pixels from 99 to 101.
  expect(opacity(mask, 200, 100, points)).toEqual(expected);
});

test('a fading band reaches across the widest picture, and its ends do not fade', () => {
  const across = [
    [0, 50],
    [200, 50],
    [400, 50],
    [799, 50],
  ];
  // The band is 10 pixels wide, from 395 to 405; pixel 400 has its middle at 400.5, which is 55 %
  // of the way.
  expect(opacity({ type: 'linear', rotation: 90, h: 0.1 }, 800, 100, across)).toEqual([0, 0, 55, 100]);
  expect(
    opacity({ type: 'linear', h: 0.1, feather: 0.1 }, 800, 100, [
      [0, 0],
      [799, 0],
    ]),
  ).toEqual([100, 100]);
});

test.each([4, 40])('a soft edge %i pixels wide is half open where the hard one would be', (radius) => {
  // With its middle at 0 the rectangle ends at x 400; the height of 4 keeps its upper and lower
  // edges out of the blur's reach.
  const edge = { type: 'rect', cx: 0, w: 1, h: 4, feather: radius / 400 };
  const [inside, middle, outside] = opacity(edge, 800, 400, [
    [400 - radius, 200],
    [400, 200],
    [400 + radius, 200],
  ]);
  // The points lie one standard deviation from the edge, where a Gaussian blur leaves about 84 and
  // 16 %.
  expect(Math.abs(inside - 84)).toBeLessThan(6);
  expect(Math.abs(middle - 50)).toBeLessThan(6);
  expect(Math.abs(outside - 16)).toBeLessThan(6);
});

test('a wide soft edge leaves thin lines of the brush visible', () => {
  const strokes = [
    { x: 0.1, y: 0.5, r: 0.02, down: true },
    { x: 0.9, y: 0.5, r: 0.02 },
  ];
  // The feather asks for 80 pixels, but the line's radius of 8 limits it to 3.6.
  expect(opacity({ type: 'brush', strokes, feather: 0.2 }, 800, 400, [[400, 200]])[0]).toBeGreaterThan(90);
});

test('what is painted shows at once', () => {
  const strokes = [{ x: 0.2, y: 0.5, r: 0.1, down: true }];
  const painted = { type: 'brush', strokes };
  expect(opacity(painted, 200, 100, [[160, 50]])).toEqual([0]);
  // The list stays the same object, so its length and last point must tell that the kept cut-out
  // is outdated.
  strokes.push({ x: 0.8, y: 0.5, r: 0.1, down: true });
  expect(opacity(painted, 200, 100, [[160, 50]])).toEqual([100]);
});

test('keys move what they are set for, and leave the rest and the clip itself', () => {
  const clip = makeClip(null, 10, 4);
  expect(maskAt(clip, 11)).toBe(clip.mask);
  KF.set(clip, 'maskCx', 0, 0);
  KF.set(clip, 'maskCx', 2, 1);
  clip.mask.rotation = 30;
  // Key times count from the clip's start: 12 is 2 seconds after 10, right on the second key.
  expect(maskAt(clip, 12)).toEqual({ ...clip.mask, cx: 1 });
  expect(clip.mask.cx).toBe(0.5);
});
