// Whether a clip can be seen at a time, where, and how strongly.
import { clamp } from '../../base/values/numbers';
import { noAnimation } from '../../model/clips/clips';
import type { Clip } from '../../model/types';
import { _animInvisible, _animState } from '../animations/animations';
import { hidden } from '../kinds';
import { state } from '../state';
import { transformAt } from './transform';
import type { AnimState, PlacedAt } from '../types';

/** Less can't be seen. */
const LEAST_ALPHA = 0.001;

/** A clip at a time, ready to be drawn into a frame of W × H. */
export interface Shown {
  clip: Clip;
  time: number;
  W: number;
  H: number;
  place: PlacedAt;
  anim: AnimState;
  alpha: number;
  /** Seconds since the clip's start; absent while it stands still for the user to type in it. */
  tl?: number;
}

const still = (clip: Clip): Clip => ({
  ...clip,
  animIn: noAnimation(),
  animOut: noAnimation(),
  videoFade: { in: 0, out: 0 },
  fx: { ...clip.fx, type: 'none' },
});

/** Null when nothing of the clip can be seen. */
export function shownAt(given: Clip, time: number, W: number, H: number, extraAlpha: number): Shown | null {
  const isStill = state._inPreview && hidden.movesOf === given.id;
  const clip = isStill ? still(given) : given;
  const anim = _animState(clip, time);
  const place = transformAt(clip, time);
  const alpha = Math.min(1, place.opacity * anim.alpha * extraAlpha * fadeAt(clip, time));
  if (alpha <= LEAST_ALPHA || _animInvisible(anim)) return null;
  return { clip, time, W, H, place, anim, alpha, tl: isStill ? undefined : time - clip.start };
}

function fadeAt(clip: Clip, time: number): number {
  const { in: fadeIn = 0, out: fadeOut = 0 } = clip.videoFade ?? {};
  const local = time - clip.start;
  return (
    (fadeIn > 0 ? clamp(local / fadeIn, 0, 1) : 1) *
    (fadeOut > 0 ? clamp((clip.duration - local) / fadeOut, 0, 1) : 1)
  );
}
