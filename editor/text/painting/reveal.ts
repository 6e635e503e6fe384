// How the letters of a text come in, or move through the whole clip.
import { clamp } from '../../base/values/numbers';
import type { TextData } from '../../model/types';
import { EASINGS } from '../../preview/animations/curves';
import { _rnd } from '../../preview/effects/random';
import { phase, TEASE } from '../../preview/transitions/tools/easing';
import type { Ctx } from '../../preview/types';
import type { Layout, Piece } from './layout';

/** When a text is painted. */
export interface Moment {
  /** Seconds since its start; absent: the still look. */
  tl?: number;
  /** Seconds that it lasts. */
  dur?: number;
}

/** The moment in the whole text of which this one may be a piece. */
export const inWhole = ({ _before = 0, _after = 0 }: TextData, { tl, dur = 0 }: Moment): Moment => ({
  tl: tl === undefined ? undefined : tl + _before,
  dur: _before + dur + _after,
});

export interface RevealState {
  type: string;
  /** Progress of an entrance; 1 for what runs through the whole clip. */
  p: number;
  tl: number;
  /** How far letters are displaced at the moment. */
  glitch: number;
}

/** How many letters and words the whole text has. */
interface Count {
  n: number;
  words: number;
}

export interface GlyphMotion {
  dx: number;
  dy: number;
  scale: number;
  /** Radians, clockwise. */
  rot: number;
  alpha: number;
}

const GLITCHES_PER_SECOND = 14;

const glitchSlot = (tl: number): number => Math.floor(GLITCHES_PER_SECOND * tl);

function glitchAt(tl: number, size: number): number {
  const slot = glitchSlot(tl);
  return _rnd(slot) > 0.72 ? size * (0.03 + 0.05 * _rnd(slot + 9)) : 0;
}

/** Null when the text stands complete. */
export function _revealState({ reveal, size }: TextData, { tl, dur = 0 }: Moment): RevealState | null {
  if (tl === undefined || !Object.hasOwn(motions, reveal.type)) return null;
  const runsOn = reveal.type === 'wave' || reveal.type === 'glitch';
  const lasts = Math.max(0.05, reveal.duration || 1);
  let p = runsOn ? 1 : clamp(tl / lasts, 0, 1);
  if (!runsOn && reveal.out && dur > 0) p = Math.min(p, clamp((dur - tl) / lasts, 0, 1));
  if (!runsOn && p === 1) return null;
  return { type: reveal.type, p, tl, glitch: reveal.type === 'glitch' ? glitchAt(tl, size) : 0 };
}

/** Backgrounds fade in at the beginning of an entrance. */
export const backgroundAlpha = ({ type, p }: RevealState): number =>
  type === 'wipe' ? 1 : clamp(3 * p, 0, 1);

type Moving = RevealState & Count;
type Motion = (rv: Moving, i: number, word: number, size: number) => Partial<GlyphMotion>;

/** Progress of the k-th of m elements, each of which takes a share `win` of the entrance. */
const turn = ({ p }: RevealState, win: number, k: number, m: number): number =>
  phase(p, (k / m) * (1 - win), win);

const motions: Record<string, Motion> = {
  typewriter: ({ p, n }, i) => ({ alpha: p * n >= i + 1 ? 1 : 0 }),
  letters(rv, i) {
    const a = turn(rv, 0.4, i, rv.n);
    return { scale: Math.max(0, TEASE.outBack(a, 1.9)), alpha: 3 * a };
  },
  drop(rv, i, _, size) {
    const a = turn(rv, 0.45, i, rv.n);
    return { dy: -(1 - EASINGS.bounce(a)) * 1.4 * size, alpha: 4 * a };
  },
  rise(rv, i, _, size) {
    const a = turn(rv, 0.4, i, rv.n);
    return { dy: (1 - TEASE.outCubic(a)) * 0.9 * size, alpha: a };
  },
  words(rv, _, word, size) {
    const a = turn(rv, 0.5, word, rv.words);
    const eased = TEASE.outCubic(a);
    return { dy: (1 - eased) * 0.7 * size, alpha: a, scale: 0.85 + 0.15 * eased };
  },
  spin(rv, i) {
    const a = turn(rv, 0.45, i, rv.n);
    const eased = TEASE.outCubic(a);
    return { rot: -(1 - eased) * Math.PI, scale: eased, alpha: 2 * a };
  },
  flicker(rv, i) {
    const a = turn(rv, 0.5, i, rv.n);
    const isLit = a >= 1 || (a > 0 && _rnd(7 * i + Math.floor(40 * rv.p)) < a);
    return { alpha: isLit ? 1 : 0.06 };
  },
  wipe: () => ({}),
  wave: ({ tl }, i, _, size) => ({ dy: Math.sin(2 * Math.PI * 0.9 * tl - 0.55 * i) * 0.12 * size }),
  glitch: ({ tl, glitch }, i) =>
    glitch > 0 && _rnd(i + 13 * glitchSlot(tl)) > 0.8 ? { dx: (_rnd(3 * i + 1) - 0.5) * 3 * glitch } : {},
};

/** Of alpha or scale; less can't be seen. */
const LEAST = 0.002;

const AT_REST: GlyphMotion = { dx: 0, dy: 0, scale: 1, rot: 0, alpha: 1 };

/** What letter `i` of word `word` does. */
export const _glyphAnim = (rv: Moving, i: number, word: number, size: number): GlyphMotion => ({
  ...AT_REST,
  ...motions[rv.type](rv, i, word, size),
});

/** For each letter in turn: its motion, null while it can't be seen. */
export function motionsOf(rv: RevealState, letters: readonly Piece[], size: number): (GlyphMotion | null)[] {
  const last = letters.at(-1);
  const moving = { ...rv, n: (last?.i ?? 0) + 1, words: (last?.word ?? 0) + 1 };
  return letters.map(({ i, word }) => {
    const motion = _glyphAnim(moving, i, word, size);
    return Math.min(motion.alpha, motion.scale) > LEAST ? motion : null;
  });
}

/** Keeps what is drawn to the left of an edge that leans to the right and runs over the text. */
function _wipeClip(g: Ctx, p: number, width: number, size: number, height: number): void {
  const slope = 0.6 * size;
  const left = -width / 2 - size;
  const x = left + (width + 2 * size + slope) * p;
  g.beginPath();
  g.moveTo(left - slope, -height);
  g.lineTo(x, -height);
  g.lineTo(x - slope, height);
  g.lineTo(left - slope, height);
  g.clip();
}

/** Draws what a wipe has uncovered up to now of a `height`, else everything. */
export function uncovered(
  g: Ctx,
  { size }: TextData,
  { width }: Layout,
  height: number,
  reveal: RevealState | null,
  draw: () => void,
): void {
  g.save();
  if (reveal?.type === 'wipe') _wipeClip(g, reveal.p, width, size, height);
  draw();
  g.restore();
}
