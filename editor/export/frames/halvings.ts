// Tells how often the pictures of a clip's film can be halved because the exported film never shows more of their pixels.
import { isOn } from '../../model/clips/clips';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { _animState } from '../../preview/animations/animations';
import { stretchOf } from '../../preview/clip/source-picture';
import { transformAt } from '../../preview/clip/transform';
import { Transitions } from '../../preview/transitions/transitions';
import { state } from '../state';

/** 8K in HD. */
const MOST = 2;
const EPSILON = 1e-6;

/** Transitions that draw both clips as large as they are. */
const EVEN = new Set('none fade black white slide-left slide-right slide-up slide-down wipe'.split(' '));

const isEven = ({ transition }: Clip): boolean => EVEN.has(transition?.type ?? 'none');

/** In doubt 0. */
export function halvingsFor(clip: Clip, { width, height }: MediaItem): number {
  if (!width || !height || isOn(clip.fx) || !isEven(clip)) return 0;
  if (Transitions.activeAt(clip.start).some(({ a, b }) => b.id === clip.id && !isEven(a))) return 0;
  const { w: W, h: H } = S.canvasSize();
  const unit = unitFor(clip);
  let most = 0;
  for (const time of timesOf(clip)) {
    const shown = { clip, time, place: transformAt(clip, time), anim: _animState(clip, time), W, H };
    most = Math.max(most, stretchOf(shown, width, height) * unit);
  }
  return Math.max(0, Math.min(MOST, Math.floor(EPSILON - Math.log2(most))));
}

/** Pixels for one of the project on the surface that the clip is drawn on. */
function unitFor({ id }: Clip): number {
  if (S.findClip(id)) return state._unit;
  const isInCompound = Array.from(S.everyClip()).some((clip) => clip.id === id);
  // Widgets have surfaces of their own kind.
  return isInCompound ? Math.max(1, state._unit) : Infinity;
}

/** One of a clip that keeps its size, else each frame's. */
function timesOf(clip: Clip): number[] {
  const from = Math.max(state._zakres.t0, clip.start);
  if (!KF.hasAny(clip) && !isOn(clip.animIn) && !isOn(clip.animOut)) return [from];
  const to = Math.min(state._zakres.t1, Transitions.tailUntil(clip));
  const frames = Math.max(0, Math.ceil((to - from) * state._expFps));
  return Array.from({ length: frames + 1 }, (_, i) => Math.min(from + i / state._expFps, to));
}
