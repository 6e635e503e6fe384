// What each entrance and exit animation does to a clip.
import type { AnimState } from '../types';
import type { Curve } from './curves';
import type { AnimType } from './lists';

/**
 * `k` is the strength: 1 at the clip's very start or end, 0 at rest, below 0 while a curve overshoots.
 * `ka` is `k` within 0..1, for what must not flicker then. Shifts, turns and blur add up, all else are factors.
 */
type Motion = (k: number, ka: number) => Partial<AnimState>;

const { PI, cos, sin } = Math;

/**
 * `dx` and `dy` say where the clip is at full strength: "slide-left" begins 320 to the right and
 * moves left into place. The shift uses `k`, so an overshoot carries it past its place, while the
 * opacity uses `ka` and stays between 0.7 and 1.
 */
const slide =
  (dx: number, dy: number): Motion =>
  (k, ka) => ({ dx: dx * k, dy: dy * k, alpha: 1 - 0.3 * ka });

/**
 * Every entry must be neutral at k = 0, or the clip would jump when its animation ends. Fields
 * that are left out stay unchanged. An amount above 1 makes `k` exceed 1, but never `ka`.
 */
export const MOTIONS: Record<AnimType, Motion> = {
  none: () => ({}),
  fade: (_, ka) => ({ alpha: 1 - ka }),
  // Its "back" curve takes `k` below 0 for a while, so the clip grows a little past its size
  // before it settles.
  pop: (k, ka) => ({ scale: 1 - 0.45 * k, alpha: 1 - 0.85 * ka }),
  blur: (_, ka) => ({ blur: 30 * ka, alpha: 1 - 0.5 * ka }),
  'flash-white': (_, ka) => ({ bright: 1 + 6 * ka, alpha: 1 - 0.1 * ka }),
  'flash-black': (_, ka) => ({ bright: 1 - 0.98 * ka }),

  'slide-up': slide(0, 220),
  'slide-down': slide(0, -220),
  'slide-left': slide(320, 0),
  'slide-right': slide(-320, 0),
  'slide-tl': slide(-300, -200),
  'slide-tr': slide(300, -200),
  'slide-bl': slide(-300, 200),
  'slide-br': slide(300, 200),

  'zoom-in': (k, ka) => ({ scale: 1 - 0.6 * k, alpha: 1 - 0.4 * ka }),
  'zoom-out': (k, ka) => ({ scale: 1 + 0.8 * k, alpha: 1 - 0.4 * ka }),
  'zoom-blur': (k, ka) => ({ scale: 1 + 0.55 * k, blur: 26 * ka, alpha: 1 - 0.5 * ka }),
  // Begins a whole turn away, thus upright; at half the amount it begins upside down.
  spin: (k, ka) => ({ rot: 360 * k, alpha: 1 - 0.5 * ka }),
  'spin-zoom': (k, ka) => ({ rot: 270 * k, scale: 1 - 0.75 * k, alpha: 1 - 0.5 * ka }),
  'rotate-in': (k, ka) => ({ rot: -32 * k, dx: -110 * k, alpha: 1 - 0.7 * ka }),
  'flip-h': (_, ka) => ({ scaleX: cos((ka * PI) / 2), alpha: 1 - 0.25 * ka }),
  'flip-v': (_, ka) => ({ scaleY: cos((ka * PI) / 2), alpha: 1 - 0.25 * ka }),
  // At k = 1 it is 1.9 times as wide and 0.45 times as high. When the elastic curve swings to k =
  // -0.25, it turns narrow and tall: 0.775 by 1.1375.
  squash: (k, ka) => ({ scaleX: 1 + 0.9 * k, scaleY: 1 - 0.55 * k, alpha: 1 - 0.35 * ka }),

  'bounce-up': (k, ka) => ({ dy: 300 * k, alpha: 1 - 0.25 * ka }),
  'bounce-down': (k, ka) => ({ dy: -300 * k, alpha: 1 - 0.25 * ka }),
  elastic: (k, ka) => ({ scale: 1 - 0.7 * k, alpha: 1 - ka }),
  // The sine is 0 at k = 1, 2/3, 1/3 and 0, so the clip starts upright and swings three times to
  // alternating sides. The factor `k` makes each swing smaller: at k = 5/6 `rot` is 25, at k = 1/2
  // it is -15.
  swing: (k, ka) => ({ rot: 30 * sin(3 * PI * k) * k, alpha: 1 - 0.6 * ka }),
  drift: (k, ka) => ({ dy: 70 * k, scale: 1 + 0.06 * k, alpha: 1 - ka }),
  // The two waves have different frequencies, so the path doesn't just run along one line. The
  // cosine is 1 at rest; only the factor `k` brings `dy` to 0 there.
  shake: (k, ka) => ({
    dx: 42 * sin(8 * PI * k) * k,
    dy: 26 * cos(11 * PI * k) * k,
    alpha: 1 - 0.7 * ka,
  }),

  // The distance from the place is 260 * k while the angle runs through 2.5 * PI, one and a
  // quarter turns. At k = 1 the cosine is 0 and the sine 1, so the clip starts straight below its
  // place.
  spiral: (k, ka) => ({
    dx: 260 * cos(2.5 * PI * k) * k,
    dy: 260 * sin(2.5 * PI * k) * k,
    rot: 200 * k,
    scale: 1 - 0.5 * k,
    alpha: 1 - 0.6 * ka,
  }),
  // The height is an arc: 0 at both ends and 150 up at k = 0.5. It uses `ka`, so an overshoot
  // moves the clip on sideways without dipping it below its place.
  swoop: (k, ka) => ({
    dx: -420 * k,
    dy: -150 * sin(ka * PI),
    rot: -18 * k,
    alpha: 1 - 0.4 * ka,
  }),
  'roll-left': (k, ka) => ({ dx: -420 * k, rot: -180 * k, alpha: 1 - 0.3 * ka }),
  'roll-right': (k, ka) => ({ dx: 420 * k, rot: 180 * k, alpha: 1 - 0.3 * ka }),
};

/** The curve of animations whose own curve isn't "ease-out". */
export const ANIM_EASE: Partial<Record<AnimType, Curve>> = {
  fade: 'linear',
  'flash-white': 'linear',
  'flash-black': 'linear',
  pop: 'back',
  'flip-h': 'back',
  'flip-v': 'back',
  squash: 'elastic',
  elastic: 'elastic',
  'bounce-up': 'bounce',
  'bounce-down': 'bounce',
};
