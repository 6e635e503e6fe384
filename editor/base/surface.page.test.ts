import { expect, test } from 'vitest';
import { surfPx, surfScale, workBuffer } from './surface';

test.each([1, 2])('at %i surface pixels per unit a shadow falls equally far', (scale) => {
  const ctx = workBuffer({ willReadFrequently: true })(100 * scale, 10 * scale);
  ctx.scale(scale, scale);
  ctx.shadowColor = '#000';
  ctx.shadowOffsetX = surfPx(ctx, 50);
  ctx.fillRect(0, 0, 10, 10);
  const alphaAt = (x: number): number => ctx.getImageData(x * scale, 5 * scale, 1, 1).data[3];
  expect([49, 50, 59, 60].map(alphaAt)).toEqual([0, 255, 255, 0]);
});

test('turning and mirroring do not change the scale', () => {
  const ctx = workBuffer()(10, 10);
  ctx.scale(-3, 3);
  ctx.rotate(1);
  expect(surfScale(ctx)).toBeCloseTo(3);
});

test('a work buffer stays one surface and comes back empty and with fresh settings', () => {
  const buffer = workBuffer({ willReadFrequently: true });
  const first = buffer(20, 20);
  first.translate(5, 5);
  first.globalAlpha = 0.5;
  first.fillRect(0, 0, 20, 20);
  const again = buffer(19.2, 20);
  expect(again).toBe(first);
  expect(again.globalAlpha).toBe(1);
  expect(again.getTransform().isIdentity).toBe(true);
  expect(again.getImageData(10, 10, 1, 1).data[3]).toBe(0);
  expect(buffer(30, 0).canvas).toMatchObject({ width: 30, height: 1 });
});
