import { expect, test } from 'vitest';
import { S } from '../../model/s';
import { _animState } from '../animations/animations';
import { Effects } from '../effects/effects';
import { _fxState } from './motion';
import { placePicture } from '../clip/placement';
import { transformAt } from '../clip/transform';

/** How far the frame reaches out of the picture at its worst moment, in picture widths; 0 when it never does. */
function uncovered(type: string, intensity: number, W: number, H: number): number {
  const clip = { ...S.makeClip(null, 0, 20), fx: { type, intensity } };
  let worst = 0;
  for (let time = 0; time < 20; time += 0.1) {
    const [place, anim, motion] = [transformAt(clip, time), _animState(clip, time), _fxState(clip, time)];
    const { matrix, dw, dh } = placePicture(clip, place, anim, motion, W, H, W, H);
    const back = matrix.inverse();
    for (const [x, y] of [
      [0, 0],
      [W, 0],
      [0, H],
      [W, H],
    ]) {
      const corner = back.transformPoint({ x, y });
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
    for (const intensity of [0.3, 1]) expect(uncovered(type, intensity, W!, H!)).toBeLessThan(1e-6);
  }
});

test('a picture within the frame keeps its size', () => {
  const clip = { ...S.makeClip(null, 0, 9), fx: { type: 'shake', intensity: 1 } };
  clip.transform.scale = 0.5;
  const [place, anim, motion] = [transformAt(clip, 1), _animState(clip, 1), _fxState(clip, 1)];
  const { matrix } = placePicture(clip, place, anim, motion, 1920, 1080, 1920, 1080);
  expect(Math.hypot(matrix.a, matrix.b)).toBeCloseTo(1);
});
