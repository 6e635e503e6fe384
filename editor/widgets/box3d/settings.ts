// What a box can be set to.
import { readColour } from '../../base/values/colours';
import { clamp } from '../../base/values/numbers';
import { readSettings } from '../core/kinds';
import type { Side } from '../core/space/solid';
import type { WidgetSettings } from '../core/types';

/** The settings that hold the ids of the sides' pictures, in the order of lists. */
export const FACE_KEY = {
  front: 'imgFront',
  back: 'imgBack',
  left: 'imgLeft',
  right: 'imgRight',
  top: 'imgTop',
  bottom: 'imgBottom',
} as const satisfies Record<Side, string>;

export const boxDefaults = () => ({
  imgFront: null as string | null,
  imgBack: null as string | null,
  imgLeft: null as string | null,
  imgRight: null as string | null,
  imgTop: null as string | null,
  imgBottom: null as string | null,
  fit: 'cover',
  /** Of sides without a picture. */
  c1: '#1f6feb',
  c2: '#0b2a5b',
  grad: true,
  /** Degrees; 0 leads upwards, 90 to the right. */
  gradAng: 135,
  edgeDark: 0.25,
  rot: 'spin',
  speed: 0.25,
  swingAmp: 35,
  flipEvery: 1.5,
  angle: -30,
  /** How far it is seen from above, in degrees. */
  tiltX: 16,
  /** How far away the camera stands, in diagonals of the box. */
  persp: 2.6,
  /** Width, height and depth, in px. */
  bw: 320,
  bh: 420,
  bd: 140,
  shadeK: 0.7,
  refl: 0.35,
  /** Share of the height. */
  reflLen: 0.6,
  edges: true,
  shadow: true,
  glow: false,
  glowColor: '#7fc4ff',
});
export type Box = ReturnType<typeof boxDefaults>;

const LONGEST = 2000;

export function readBox(stored: WidgetSettings): Box {
  const missing = boxDefaults();
  const w = readSettings(missing, stored);
  return {
    ...w,
    c1: readColour(w.c1, missing.c1),
    c2: readColour(w.c2, missing.c2),
    edgeDark: clamp(w.edgeDark, 0, 1),
    tiltX: clamp(w.tiltX, -60, 60),
    persp: clamp(w.persp, 1.2, 20),
    bw: clamp(w.bw || missing.bw, 20, LONGEST),
    bh: clamp(w.bh || missing.bh, 20, LONGEST),
    bd: clamp(w.bd || missing.bd, 2, LONGEST),
    shadeK: clamp(w.shadeK, 0, 1),
    refl: clamp(w.refl, 0, 1),
    reflLen: clamp(w.reflLen, 0.1, 1.2),
    glowColor: readColour(w.glowColor, missing.glowColor),
  };
}

/** From corner to corner through the box. */
export const diagonal = ({ bw, bh, bd }: Box): number => Math.hypot(bw, bh, bd);

/** How much of it can be seen, 0 to 1. */
export const reflection = ({ refl }: Box): number => (refl > 0.005 ? refl : 0);
