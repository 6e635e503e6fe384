/*
 * Measures whether the frame stays filled by taking its corners back into the coordinates of the
 * placed picture, for each motion effect and in steps of a tenth of a second. Two further tests
 * hold the limits of the covering zoom: none for a picture too small to fill the frame, and a
 * single value for the whole clip.
 */
import { expect, test } from 'vitest';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _animState } from '../animations/animations';
import { Effects } from '../effects/effects';
import { placePicture } from '../clip/placement';
import { transformAt } from '../clip/transform';
import type { MotionState } from '../types';

/** Where a picture of the frame's size comes to lie. */
const placed = (clip: Clip, time: number, W = 1920, H = 1080, motion?: MotionState) =>
  placePicture(
    { clip, time, W, H, place: transformAt(clip, time), anim: _animState(clip, time) },
    { w: W, h: H },
    motion,
  );

/** How far the frame reaches out of the picture at its worst moment, in picture widths; 0 when it never does. */
function uncovered(type: string, intensity: number, W: number, H: number): number {
  const clip = { ...S.makeClip(null, 0, 20), fx: { type, intensity } };
  let worst = 0;
  for (let time = 0; time < 20; time += 0.1) {
    const { matrix, dw, dh } = placed(clip, time, W, H);
    const back = matrix.inverse();
    for (const [x, y] of [
      [0, 0],
      [W, 0],
      [0, H],
      [W, H],
    ]) {
      const corner = back.transformPoint({ x, y });
      // The picture lies around its own origin, so a corner is uncovered once it is more than half
      // the picture's size away.
      worst = Math.max(worst, Math.abs(corner.x) / dw - 0.5, Math.abs(corner.y) / dh - 0.5);
    }
  }
  return worst;
}

test.each(Effects.motion.map(({ id }) => id))('"%s" never uncovers the frame', (type) => {
  for (const [W, H] of [
    [1920, 1080],
    [1080, 1920],
  ]) {
    for (const intensity of [0.3, 1]) expect(uncovered(type, intensity, W, H)).toBeLessThan(1e-6);
  }
});

test('a picture within the frame keeps its size', () => {
  const clip = { ...S.makeClip(null, 0, 9), fx: { type: 'shake', intensity: 1 } };
  clip.transform.scale = 0.5;
  const { matrix } = placed(clip, 1);
  // At half size the picture had to be 2 times larger to fill the frame, far above the 1.1 that
  // still counts as filling, so the zoom stays 1. The length of (a, b) leaves out the turn.
  expect(Math.hypot(matrix.a, matrix.b)).toBeCloseTo(1);
});

test('the zoom stays the same while keys move and enlarge the clip', () => {
  const clip = { ...S.makeClip(null, 3, 9), fx: { type: 'handheld', intensity: 1 } };
  KF.set(clip, 'x', 1, 0);
  KF.set(clip, 'x', 2, 300);
  KF.set(clip, 'scale', 5, 1);
  KF.set(clip, 'scale', 6, 2);
  const still = { dx: 0, dy: 0, rot: 0, scale: 1, alpha: 1 };
  const zooms = [3, 4.5, 5, 8.5, 9].map((time) => placed(clip, time, 1920, 1080, still).matrix.a);
  expect(zooms[0]).toBeGreaterThan(1.01);
  // At 5 the clip lies 300 pixels aside and lacks 2520 / 1920, about 1.31, which alone would give
  // no zoom; the largest zoom of the start, the keys and the end holds throughout.
  expect(new Set(zooms).size).toBe(1);
});
