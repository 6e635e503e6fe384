// Moving the selected keys in time.
import { clamp } from '../../base/values/numbers';
import { KF } from '../../model/keyframes';
import type { Clip, Ease, Keyframe } from '../../model/types';
import { projectFps } from '../../playback/shown-time';
import { keys } from '../properties';
import { editedClip } from '../state';
import { snapT } from '../time';
import { editChosen } from './edit';
import { setKeyEase } from './keys';
import { type Chosen, chosenKeys, select } from './selection';

const byTime = (a: Keyframe, b: Keyframe): number => a.t - b.t;

export function sortKeys(clip: Clip, chosen: Chosen): void {
  for (const p of new Set(chosen.values())) keys(clip, p).sort(byTime);
}

/** A key that was moved onto another one replaces it; of two moved ones the later in the list stays. */
export function tidy(clip: Clip, moved: Chosen): void {
  const reach = KF.TOL;
  const survivors: [Keyframe, string][] = [];
  for (const p of new Set(moved.values())) {
    const list = keys(clip, p);
    const own = list.filter((key) => moved.has(key));
    const isNear = (a: Keyframe, b: Keyframe): boolean => Math.abs(a.t - b.t) < reach;
    const rest = list.filter((key) => !moved.has(key) && !own.some((other) => isNear(key, other)));
    const kept = own.filter((key, i) => !own.slice(i + 1).some((later) => isNear(key, later)));
    clip.kf[p] = [...rest, ...kept].sort(byTime);
    for (const key of kept) survivors.push([key, p]);
  }
  select(survivors);
}

const timesOf = (chosen: Chosen): number[] => Array.from(chosen.keys(), ({ t }) => t);

const retime = (fewest: number, change: (clip: Clip, chosen: Chosen, first: number) => void): boolean =>
  editChosen(fewest, (clip, chosen) => {
    change(clip, chosen, Math.min(...timesOf(chosen)));
    tidy(clip, chosen);
  });

function shift(targetOf: (clip: Clip, first: number) => number): boolean {
  return retime(1, (clip, chosen, first) => {
    const by = targetOf(clip, first) - first;
    for (const key of chosen.keys()) key.t = clamp(key.t + by, 0, clip.duration);
  });
}

/** The first key comes onto a frame, the others keep their distances to it. */
export const moveSel = (dt: number): boolean => dt !== 0 && shift((clip, first) => snapT(clip, first + dt));

export const moveSelFrames = (n: number): boolean => moveSel(n / projectFps());

/** Of the first key. */
export const setSelTime = (t: number): boolean => Number.isFinite(t) && shift((clip) => snapT(clip, t));

/** Below 100 % the motion becomes faster. */
export function scaleSel(pct: number): boolean {
  if (!(Number.isFinite(pct) && pct > 0) || pct === 100) return false;
  return retime(2, (clip, chosen, first) => {
    for (const key of chosen.keys()) key.t = snapT(clip, first + ((key.t - first) * pct) / 100);
  });
}

const BACKWARDS: Partial<Record<Ease, Ease>> = { in: 'out', out: 'in' };
const backwards = (e?: Ease): Ease | undefined => (e ? (BACKWARDS[e] ?? e) : undefined);

/** The motion runs backwards, each stretch in its own shape. */
export function reverseSel(): boolean {
  return retime(2, (clip, chosen, first) => {
    const last = Math.max(...timesOf(chosen));
    for (const p of new Set(chosen.values())) {
      const own = keys(clip, p).filter((key) => chosen.has(key));
      const eases = own.map(({ e }) => e);
      own.forEach((key, i) => {
        key.t = clamp(first + last - key.t, 0, clip.duration);
        // The first key has become the last: the stretch after the selection stays as it is.
        setKeyEase(key, i > 0 ? backwards(eases[i - 1]) : eases.at(-1));
      });
    }
  });
}

/** Each time once, in their order. */
export function distinctTimes(times: number[]): number[] {
  const sorted = times.toSorted((a, b) => a - b);
  return sorted.filter((t, i) => i === 0 || t - sorted[i - 1] > 1e-6);
}

export const chosenTimes = (): number[] => distinctTimes(timesOf(chosenKeys(editedClip())));

/** Equal distances; keys that share a time go on sharing it. */
export function distributeSel(): boolean {
  const times = chosenTimes();
  if (times.length < 3) return false;
  return retime(3, (clip, chosen, first) => {
    const gap = (times.at(-1)! - first) / (times.length - 1);
    for (const key of chosen.keys())
      key.t = snapT(clip, first + gap * times.findLastIndex((t) => t <= key.t));
  });
}

export const snapSel = (): boolean =>
  retime(1, (clip, chosen) => {
    for (const key of chosen.keys()) key.t = snapT(clip, key.t);
  });
