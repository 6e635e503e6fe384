// The entrance and exit animations of a clip: what they add to its place and look at a time.
import { clamp } from '../../base/values/numbers';
import type { Clip, ClipAnimation } from '../../model/types';
import { EASINGS, type Curve } from './curves';
import { ANIM_EASE, MOTIONS } from './motions';
import type { AnimState } from '../types';

const DEFAULT_DURATION = 0.5;

/** Below this a clip is squeezed to nothing, as in the middle of a flip. */
const LEAST_SIZE = 0.0001;

/** The table's entry, but nothing that every object has: ids come from files too. */
const entry = <T>(table: Partial<Record<string, T>>, id: string): T | undefined =>
  Object.hasOwn(table, id) ? table[id] : undefined;

function _ease(type: string, ease: string | undefined, p: number): number {
  const own: Curve = entry(ANIM_EASE, type) ?? 'ease-out';
  const curve = ease && ease !== 'auto' ? entry(EASINGS, ease) : EASINGS[own];
  return (curve ?? EASINGS['ease-out'])(clamp(p, 0, 1));
}

/** Adds one animation to the state; `k` is 1 at the clip's very start or end and 0 at rest. */
export function _applyAnim(state: AnimState, type: string, k: number): void {
  const change = entry(MOTIONS, type)?.(k, clamp(k, 0, 1)) ?? {};
  for (const field of ['dx', 'dy', 'rot', 'blur'] as const) state[field] += change[field] ?? 0;
  for (const field of ['alpha', 'scale', 'scaleX', 'scaleY', 'bright'] as const)
    state[field] *= change[field] ?? 1;
}

/** `fromEdge`: seconds since the clip's start, or until its end. */
function animate(state: AnimState, animation: ClipAnimation | undefined, fromEdge: number): void {
  if (!animation || animation.type === 'none') return;
  const duration = animation.duration || DEFAULT_DURATION;
  if (fromEdge >= duration) return;
  const eased = _ease(animation.type, animation.ease, fromEdge / duration);
  _applyAnim(state, animation.type, (1 - eased) * (animation.amount ?? 1));
}

/** `time` in seconds of the timeline; beyond an end of the clip, its animation stays at full strength. */
export function _animState(clip: Clip, time: number): AnimState {
  const state = { dx: 0, dy: 0, rot: 0, blur: 0, alpha: 1, scale: 1, scaleX: 1, scaleY: 1, bright: 1 };
  const local = time - clip.start;
  animate(state, clip.animIn, local);
  animate(state, clip.animOut, clip.duration - local);
  state.alpha = clamp(state.alpha, 0, 1);
  return state;
}

/** The clip's filter text with the animation's blur, in project pixels, and its brightness. */
export function _animFilter(base: string, { blur, bright }: AnimState): string {
  const parts = base && base !== 'none' ? [base] : [];
  if (blur > 0.05) parts.push(`blur(${blur.toFixed(2)}px)`);
  if (Math.abs(bright - 1) > 0.005) parts.push(`brightness(${Math.max(0, bright).toFixed(3)})`);
  // A white flash washes the colours out.
  if (bright > 1.005) parts.push(`saturate(${Math.max(0, 2 - bright).toFixed(3)})`);
  return parts.join(' ') || base;
}

export const _animInvisible = ({ scale, scaleX, scaleY }: AnimState): boolean =>
  Math.abs(scale * scaleX * scaleY) < LEAST_SIZE;
