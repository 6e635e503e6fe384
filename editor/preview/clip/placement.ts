// Where a picture comes to lie in the frame, turned, mirrored and stretched.
import type { Sides } from '../blur/soft-picture';
import { coverZoom } from '../motion/motion-cover';
import { _fxState } from '../motion/motion';
import type { Ctx } from '../types';
import type { Shown } from './shown';

interface Placement {
  /** From units around the picture's middle to the frame's units. */
  matrix: DOMMatrix;
  /** The drawn size in those units. */
  dw: number;
  dh: number;
}

/**
 * A picture of `w` × `h` pixels is fitted whole into the frame before its own scale counts, but for a `margin` of
 * so many pixels on every side, which hangs over.
 */
export function placePicture(
  { clip, time, W, H, place, anim }: Omit<Shown, 'alpha'>,
  { w, h, margin = 0 }: { w: number; h: number; margin?: number },
  motion = _fxState(clip, time),
): Placement {
  const fit = Math.min(W / (w - 2 * margin), H / (h - 2 * margin));
  const width = Math.abs(w * fit * place.scale * place.scaleX);
  const height = Math.abs(h * fit * place.scale * place.scaleY);
  // What has a margin is drawn to be seen whole: zoomed, a frame would lie outside the film.
  const zoom = motion.scale * (margin ? 1 : coverZoom(clip, { w: w * fit, h: h * fit }, W, H));
  const mirror = (flip: boolean, stretch: number) => (flip === stretch < 0 ? 1 : -1);
  const { flipH = false, flipV = false } = clip.transform ?? {};
  return {
    matrix: new DOMMatrix()
      .translateSelf(W / 2 + place.x + anim.dx + motion.dx, H / 2 + place.y + anim.dy + motion.dy)
      .rotateSelf(place.rotation + anim.rot + motion.rot)
      .scaleSelf(mirror(flipH, anim.scaleX) * zoom, mirror(flipV, anim.scaleY) * zoom),
    dw: width * Math.abs(anim.scale * anim.scaleX),
    dh: height * Math.abs(anim.scale * anim.scaleY),
  };
}

/** Rounding must not make a picture that fits exactly too small. */
const EPSILON = 1e-6;

/** The sides of the picture that no corner of the frame lies beyond, by more than `tolerance`. */
export function sidesOutside(
  { matrix, dw, dh }: Placement,
  W: number,
  H: number,
  tolerance = EPSILON,
): Sides {
  const toPicture = matrix.inverse();
  const corners = [
    [0, 0],
    [W, 0],
    [0, H],
    [W, H],
  ].map(([x, y]) => toPicture.transformPoint({ x, y }));
  const [right, bottom] = [dw / 2 + tolerance, dh / 2 + tolerance];
  return {
    left: corners.every(({ x }) => x >= -right),
    right: corners.every(({ x }) => x <= right),
    top: corners.every(({ y }) => y >= -bottom),
    bottom: corners.every(({ y }) => y <= bottom),
  };
}

export function enter(g: Ctx, { matrix: { a, b, c, d, e, f } }: Placement): void {
  g.transform(a, b, c, d, e, f);
}
