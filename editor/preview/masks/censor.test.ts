/*
 * Checks the size and the blur radius that a censor's field gets on a 1080 × 1920 frame.
 */
import { expect, test } from 'vitest';
import { makeClip } from '../../model/clips/clips';
import { censorBlurPx, censorBox } from './censor';

const PLACE = { x: 0, y: 0, scale: 1, scaleX: 1, scaleY: 1, rotation: 0, opacity: 1 };

test.each([
  [undefined, {}, 466.56, 345.6],
  ['blur-circle', { scale: 2 }, 691.2, 691.2],
  ['pixel-rect', { scaleX: 3, scaleY: 0.3 }, 1399.68, 103.68],
])('the field of "%s" with %o', (shape, change, w, h) => {
  const clip = { ...makeClip(null, 0, 1), censor: shape ? { shape } : undefined };
  const box = censorBox(clip, { ...PLACE, ...change }, 1080, 1920);
  expect(box.w).toBeCloseTo(w);
  expect(box.h).toBeCloseTo(h);
});

test.each([
  [undefined, 43.2],
  [100, 86.4],
  [0, 1],
  ['much' as unknown as number, 1],
])('a blur of %s percent', (blur, radius) => {
  // The shorter side counts: 345.6 × 0.25 × 50 % gives 43.2 for the default. Both 0 and text
  // become 1 percent, whose 0.864 is raised to 1.
  expect(censorBlurPx({ blur }, 466.56, 345.6)).toBeCloseTo(radius);
});
