import { expect, test } from 'vitest';
import { reduce } from './reduce';

test('a picture is made smaller evenly, and a small one larger', () => {
  const grey = (...lights: number[]) =>
    Uint8Array.from(lights.flatMap((light) => [light, light, light, 255]));
  const lights = ({ data }: { data: Uint8ClampedArray }) => [...data].filter((_, i) => i % 4 === 0);
  const stripes = grey(0, 100, 200, 200, 0, 100, 40, 40);
  expect(lights(reduce(stripes, 4, 2, 2, 1))).toEqual([50, 120]);
  expect(lights(reduce(grey(10, 20), 2, 1, 4, 1))).toEqual([10, 10, 20, 20]);
});
