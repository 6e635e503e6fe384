import { expect, test } from 'vitest';
import { areaOf, laySurface, planesLength } from './lay-surface';

/** What becomes of a picture of this colour: its brightness, and how blue and how red it is. */
function laid(pixel: number, below: [number, number, number] = [0, 0, 0]): number[] {
  const planes = new Uint8Array(planesLength(4, 2));
  const [light, blue, red] = below;
  planes.fill(light, 0, 8).fill(blue, 8, 10).fill(red, 10);
  const pixels = new Int32Array(8).fill(pixel);
  laySurface(planes, pixels, 4, areaOf(pixels, 4));
  return [planes[7], planes[9], planes[11]];
}

test.each([
  ['white', 0xffffffff, [235, 128, 128]],
  ['black', 0xff000000, [16, 128, 128]],
  ['red', 0xffff0000, [63, 102, 240]],
  ['green', 0xff0cdc02, [153, 53, 45]],
  ['blue', 0xff0000b2, [27, 206, 121]],
])('%s has the values that HD television gives it', (_, pixel, expected) =>
  expect(laid(pixel)).toEqual(expected),
);

test('what is transparent leaves the film as it is, and half of a colour mixes with it', () => {
  expect(laid(0, [77, 33, 222])).toEqual([77, 33, 222]);
  // Half of white, which is stored as grey.
  expect(laid(0x80808080 | 0, [16, 28, 228])).toEqual([126, 78, 178]);
});

test('only the part with something in it is looked at', () => {
  const pixels = new Int32Array(8 * 12);
  expect(areaOf(pixels, 8)).toMatchObject({ top: 0, bottom: 0 });
  pixels[8 * 5 + 5] = pixels[8 * 8 + 3] = -1;
  expect(areaOf(pixels, 8)).toEqual({ top: 4, bottom: 10, left: 2, right: 6 });
});
