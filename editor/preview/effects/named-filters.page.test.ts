import { expect, test } from 'vitest';
import { Effects } from './effects';

const canvas = (width: number, height: number) =>
  Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;

test('named filters sharpen each pixel against its neighbours and leave borders and transparency alone', () => {
  Effects.init();
  const picture = canvas(9, 9);
  picture.fillStyle = 'rgb(128 128 128)';
  picture.fillRect(0, 0, 9, 9);
  picture.fillStyle = 'rgb(148 148 148)';
  picture.fillRect(4, 4, 1, 1);
  picture.clearRect(0, 8, 9, 1);
  const sharpened = (filter: string, x: number, y: number): [grey: number, alpha: number] => {
    const g = canvas(30, 30);
    g.filter = filter;
    g.drawImage(picture.canvas, 10, 10);
    const [red, , , alpha] = g.getImageData(10 + x, 10 + y, 1, 1).data;
    return [red, alpha];
  };
  // 128 × 2.4 − 0.35 × (3 × 128 + 148), and with the slope and intercept of the enhancement.
  for (const [filter, corner, middle, beside] of [
    ['url(#f-sharpen)', 128, 176, 121],
    ['url(#f-enhance)', 128, 170, 123],
  ] as const) {
    const near = (x: number, y: number, grey: number) => {
      const [found, alpha] = sharpened(filter, x, y);
      expect(Math.abs(found - grey), `${filter} ${x},${y}: ${found}`).toBeLessThan(2);
      expect(alpha).toBe(255);
    };
    near(0, 0, corner);
    near(8, 7, corner);
    near(4, 4, middle);
    near(3, 4, beside);
    expect(sharpened(filter, 4, 8)).toEqual([0, 0]);
  }
});
