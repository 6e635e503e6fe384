// Keyframes: a clip's properties that change over its time.
import { pchip } from '../base/values/monotone-curve';
import { DEFAULT_FPS } from '../base/values/numbers';
import { state } from './state';
import type { Clip, Ease, Keyframe } from './types';

const MAX_TOLERANCE = 0.045;

/** Seconds within which a time counts as lying on a key: half a frame, so that the next frame is free. */
const tolerance = (): number =>
  Math.min(MAX_TOLERANCE, 0.5 / (state.project?.fps > 0 ? state.project.fps : DEFAULT_FPS));

function _arr(clip: Clip, property: string, create: true): Keyframe[];
function _arr(clip: Clip, property: string, create?: boolean): Keyframe[] | null;
function _arr(clip: Clip, property: string, create = false): Keyframe[] | null {
  if (create) return ((clip.kf ??= {})[property] ??= []);
  return clip.kf?.[property] ?? null;
}

const has = (clip: Clip, property: string): boolean => !!_arr(clip, property)?.length;

const hasAny = (clip: Clip): boolean => Object.values(clip.kf ?? {}).some((keys) => keys.length > 0);

/** `progress` in 0..1. */
export function ease(progress: number, kind?: Ease | 'smooth'): number {
  switch (kind) {
    case 'linear':
      return progress;
    case 'in':
      return progress ** 3;
    case 'out':
      return 1 - (1 - progress) ** 3;
    case 'hold':
      return progress < 1 ? 0 : 1;
    default:
      return progress * progress * (3 - 2 * progress);
  }
}

/** The needle of a speedometer, which goes on from key to key instead of resting at each. */
const NEEDLE = 'gauge';

function value(clip: Clip, property: string, time: number, fallback: number): number {
  const keys = _arr(clip, property);
  const first = keys?.[0];
  const last = keys?.at(-1);
  if (!keys || !first || !last) return fallback;
  if (property === NEEDLE) return pchip(keys, time);
  if (time <= first.t) return first.v;
  if (time >= last.t) return last.v;
  const next = keys.findIndex((key, i) => i > 0 && keys[i - 1].t <= time && time <= key.t);
  if (next < 0) return fallback;
  const from = keys[next - 1];
  const to = keys[next];
  const progress = (time - from.t) / Math.max(1e-6, to.t - from.t);
  return from.v + (to.v - from.v) * ease(progress, from.e);
}

function isAt(time: number): (key: Keyframe) => boolean {
  const reach = tolerance();
  return (key) => Math.abs(key.t - time) < reach;
}

const at = (clip: Clip, property: string, time: number): Keyframe | null =>
  _arr(clip, property)?.find(isAt(time)) ?? null;

/** Changes the key at this time, or adds one. */
function set(clip: Clip, property: string, time: number, value: number): void {
  const existing = at(clip, property, time);
  if (existing) {
    existing.v = value;
    return;
  }
  const keys = _arr(clip, property, true);
  const key: Keyframe = { t: Math.max(0, time), v: value };
  // A key inside a linear or standing stretch must not change the character of the rest of it.
  const before = keys.findLast((other) => other.t < key.t)?.e;
  if (before === 'linear' || before === 'hold') key.e = before;
  keys.push(key);
  keys.sort((a, b) => a.t - b.t);
}

function removeAt(clip: Clip, property: string, time: number): void {
  const keys = _arr(clip, property);
  if (!keys) return;
  const hit = isAt(time);
  const rest = keys.filter((key) => !hit(key));
  if (rest.length > 0) clip.kf[property] = rest;
  else delete clip.kf[property];
}

function removeAllAt(clip: Clip, time: number): void {
  for (const property of Object.keys(clip.kf ?? {})) removeAt(clip, property, time);
}

/** Without a property, all keys of the clip go. */
function clear(clip: Clip, property?: string): void {
  if (!clip.kf) return;
  if (property) delete clip.kf[property];
  else clip.kf = {};
}

/** When the clip has any key, to the hundredth of a second. */
function times(clip: Clip): number[] {
  const all = Object.values(clip.kf ?? {}).flatMap((keys) =>
    keys.map((key) => Math.round(key.t * 100) / 100),
  );
  return [...new Set(all)].sort((a, b) => a - b);
}

/** Changes clips in place and opens no edit. Times are seconds from the clip's start. */
export const KF = {
  /** The animated fields of a clip's `transform`. */
  props: ['x', 'y', 'scale', 'scaleX', 'scaleY', 'rotation', 'opacity'] as const,
  EASES: ['smooth', 'linear', 'in', 'out', 'hold'] as const,
  get TOL(): number {
    return tolerance();
  },
  has,
  hasAny,
  value,
  set,
  at,
  removeAt,
  removeAllAt,
  clear,
  times,
  _arr,
};
