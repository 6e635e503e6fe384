// Keeps the frame filled while a motion effect shakes, turns or shifts a picture that fills it.
import { clamp, radians } from '../../base/values/numbers';
import { endOf } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import type { Clip } from '../../model/types';
import { transformAt } from '../clip/transform';
import { intensityOf } from '../effects/intensity';
import type { MotionState, PlacedAt } from '../types';

/** How far each effect moves a picture at full intensity, and how large it makes it there. */
const FARTHEST = new Map<string, Partial<MotionState>>(
  Object.entries({
    shake: { dx: 30, dy: 22, rot: 1.2 },
    wobble: { dx: 32, dy: 22, rot: 4 },
    glitch: { dx: 23, dy: 5 },
    vhslines: { dy: 2.5 },
    bounce: { dy: 55, scale: 1.03 },
    swing: { dy: 14, rot: 11 },
    float: { dx: 20, dy: 38, rot: 2.2, scale: 0.98 },
    handheld: { dx: 21, dy: 16, rot: 1.54, scale: 0.988 },
    spin: { rot: 20, scale: 1.24 },
    glidex: { dx: 60, scale: 1.08 },
    glidey: { dy: 40, scale: 1.08 },
    driftdiag: { dx: 45, dy: 28, scale: 1.08 },
  }),
);

/** A picture so much too small still counts as filling the frame, the less the smaller it is. */
const ALMOST = 0.1;

/**
 * The zoom that hides the frame's edges all through the effect; 1 for a picture that never fills the frame. It is the
 * same for the whole clip: a change would show as a zoom of its own. `fitted` is the picture's size in the frame of
 * `W` × `H` at scale 1.
 */
export function coverZoom(clip: Clip, fitted: { w: number; h: number }, W: number, H: number): number {
  const farthest = clip.fx && FARTHEST.get(clip.fx.type);
  if (!farthest) return 1;
  const keyed = KF.props.flatMap((property) => clip.kf?.[property] ?? []).map(({ t }) => clip.start + t);
  const zooms = [clip.start, ...keyed, endOf(clip)].map((time) =>
    zoomAt(transformAt(clip, time), farthest, intensityOf(clip.fx), fitted, W, H),
  );
  return Math.max(...zooms);
}

function zoomAt(
  place: PlacedAt,
  { dx = 0, dy = 0, rot = 0, scale = 1 }: Partial<MotionState>,
  amount: number,
  fitted: { w: number; h: number },
  W: number,
  H: number,
): number {
  const w = Math.abs(fitted.w * place.scale * place.scaleX);
  const h = Math.abs(fitted.h * place.scale * place.scaleY);
  if (!w || !h) return 1;
  /** How many times larger the picture had to be to fill the frame at this share of the movement. */
  const lacking = (share: number): number => {
    const angle = radians(Math.abs(place.rotation) + rot * share);
    const [along, across] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))];
    const reachX = W + 2 * (Math.abs(place.x) + dx * share);
    const reachY = H + 2 * (Math.abs(place.y) + dy * share);
    return Math.max((reachX * along + reachY * across) / w, (reachX * across + reachY * along) / h);
  };
  const filling = clamp((1 + ALMOST - lacking(0)) / ALMOST, 0, 1);
  const zoom = lacking(amount) / (1 + (scale - 1) * amount);
  return 1 + Math.max(0, zoom - 1) * filling;
}
