/*
 * Runs whole pictures through `apply` and compares the pixels that come out. Each grade is laid
 * over that of a fresh clip, and tables enter through the project's pool, which is new for each
 * test. The mocked `hasCard` chooses between the shader and `gradePixels`, so one test can hold
 * the two against each other; they must be changed together.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { largestDifference, picture, type Pixel, pixels } from '../../../tests/page/pixels';
import { S } from '../../model/s';
import type { ClipGrade } from '../../model/types';
import { ColorGrade } from './color-grade';
import { bake } from './cube-file';
import { defaultCurves } from './curves';
import { apply } from './grade';

/**
 * Vitest moves `vi.mock` above the imports, so the switch its factory reads has to be hoisted as
 * well.
 */
const machine = vi.hoisted(() => ({ hasCard: false }));
vi.mock('../../base/graphics-card', () => ({ hasCard: () => machine.hasCard }));

function graded(source: HTMLCanvasElement, grade: Partial<ClipGrade>): number[] {
  const clip = S.makeClip(null, 0, 1);
  Object.assign(clip.grade, grade);
  const { width, height } = source;
  return pixels(apply(source, width, height, clip), width, height);
}

/** All colours in steps of 17, and no two neighbours alike. */
const COLOURS = picture(64, 64, (x, y) => {
  // The three groups of four bits in `i` become red, green and blue: i = 273 gives 17, 17, 17. The
  // 4096 pixels hold each of these colours once.
  const i = y * 64 + x;
  return [(i & 15) * 17, ((i >> 4) & 15) * 17, (i >> 8) * 17, 255];
});

const inverted = bake((colour) => colour.map((level) => 1 - level) as [number, number, number], 33);

beforeEach(() => S.newProject());

// 2 and 64 are the smallest and largest sizes that `lutPixels` accepts. The table's levels are
// rounded to bytes, so a small difference is allowed.
test.each([2, 17, 33, 64])('a table of %i³ that changes nothing leaves every pixel', (n) => {
  const lutId = ColorGrade.addLut(bake((colour) => colour, n));
  expect(largestDifference(graded(COLOURS, { lutId }), pixels(COLOURS, 64, 64))).toBeLessThanOrEqual(2);
});

test('neutral grading leaves every pixel', () => {
  expect(largestDifference(graded(COLOURS, { enabled: true }), pixels(COLOURS, 64, 64))).toBe(0);
});

test('switched off, the look of a table still acts, by its strength, and nothing else does', () => {
  const grey = picture(2, 2, () => [100, 100, 100, 128]);
  const lutId = ColorGrade.addLut(inverted);
  const curves = { ...defaultCurves(), rgb: [{ x: 0, y: 1 }] };
  const first = (grade: Partial<ClipGrade>) =>
    graded(grey, { temp: 1, tint: -1, curves, ...grade }).slice(0, 4);
  // Traced for grey 100: inverted it is 155, and half of that look gives 127.5. Full temperature
  // adds 0.13 × 255 ≈ 33 to red and takes it from blue, and tint -1 takes it from green: 133, 67,
  // 67. In the last case the curve has lifted each level to 1 before the look, which `lutMix`
  // leaves at full strength unless `lutId` is missing, as here. Alpha stays 128 throughout.
  const expected: [Partial<ClipGrade>, Pixel][] = [
    [{ lutId }, [155, 155, 155, 128]],
    [{ lutId, lutMix: 0.5 }, [127, 127, 127, 128]],
    [{ enabled: true, curves: null }, [133, 67, 67, 128]],
    [{ enabled: true, temp: 0, tint: 0 }, [255, 255, 255, 128]],
  ];
  for (const [grade, colour] of expected)
    expect(largestDifference(first(grade), colour), JSON.stringify(grade)).toBeLessThanOrEqual(2);
});

test('a graphics card and the processor give the same colours', () => {
  // Among them are many that the processor keeps in the same place.
  const source = picture(64, 64, (x, y) => [x * 4, y * 4, (x ^ y) * 4, 255]);
  // Each output channel depends on other input channels, so swapped axes or channels in either
  // lookup would show.
  const wild = bake(([r, g, b]) => [g * b, Math.abs(r - b), 1 - r * g], 17);
  const lutId = ColorGrade.addLut(wild);
  const curves = {
    ...defaultCurves(),
    r: [
      { x: 0, y: 0.2 },
      { x: 0.4, y: 0.9 },
      { x: 1, y: 0.7 },
    ],
  };
  const grades = [
    { enabled: true, temp: 0.7, tint: -0.4 },
    { enabled: true, curves },
    { lutId },
    { enabled: true, curves, temp: -1, tint: 1, lutId, lutMix: 0.6 },
  ];
  for (const grade of grades) {
    // The switch is set before each call, so the same grade is drawn once by each path.
    const [card, processor] = [true, false].map((hasCard) => {
      machine.hasCard = hasCard;
      return graded(source, grade);
    });
    expect(largestDifference(card, processor), JSON.stringify(grade)).toBeLessThanOrEqual(1);
  }
});

// The tables differ in size as well as colour, and red returns after blue, so a cube left over
// from the clip before would show. The second clip expects its black unchanged.
test('clips take turns with their tables', () => {
  const black = picture(1, 1, () => [0, 0, 0, 255]);
  const red = ColorGrade.addLut(bake(() => [1, 0, 0], 2));
  const blue = ColorGrade.addLut(bake(() => [0, 0, 1], 3));
  const colours = [red, '', blue, red].map((lutId) => graded(black, { enabled: true, lutId }).slice(0, 3));
  expect(colours).toEqual([
    [255, 0, 0],
    [0, 0, 0],
    [0, 0, 255],
    [255, 0, 0],
  ]);
});

test('a damaged table of a project file is left out', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { data } = inverted;
  // The first three have good data and a size that is too large, broken or a text. Then comes text
  // that `atob` refuses, and last 3 bytes where 33³ colours need 107811.
  const damaged = [
    { size: 80, data },
    { size: 2.5, data },
    { size: '33', data },
    { size: 33, data: '%' },
    { size: 33, data: 'AAAA' },
  ];
  S.project.luts = damaged.map((lut, i) => ({ ...lut, id: `${i}`, name: '' }) as never);
  const plain = pixels(COLOURS, 64, 64);
  // For each of these `lutPixels` returns null, which makes the strength 0 and leaves out the
  // cube, so the pixels must match exactly.
  for (const { id } of S.project.luts)
    expect(largestDifference(graded(COLOURS, { lutId: id }), plain)).toBe(0);
});
