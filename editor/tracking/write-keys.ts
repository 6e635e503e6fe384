// Writes the way of an object as keyframes of the clip that follows it.
import { KF } from '../model/keyframes';
import { S } from '../model/s';
import type { Clip, Keyframe } from '../model/types';
import { Preview } from '../preview/preview';
import type { PlacedAt } from '../preview/types';
import { keysFrom } from '../timeline/cutting/cut';
import { frameToProject } from './mark';
import { runsOn } from './shown-now';
import type { Sample } from './types';

/** Samples on each side whose mean a size is. */
const SMOOTHING = 2;
/** Smaller changes of size are noise. */
const LEAST_CHANGE = 0.04;
/** Seconds by which rounding may part two keys of one frame. */
const SAME_KEY = 0.001;

/** The clip that follows the object. */
export interface Follower {
  /** As it was when the object was marked, and where. */
  was: Clip;
  place: PlacedAt;
  /** What has become of it. */
  clips: Clip[];
}

function smoothScales(samples: Pick<Sample, 'scale'>[]): number[] {
  return samples.map((_, i) => {
    const near = samples.slice(Math.max(0, i - SMOOTHING), i + SMOOTHING + 1);
    return near.reduce((sum, { scale }) => sum + scale, 0) / near.length;
  });
}

/** How many project pixels a pixel of the film fills along each side. */
const sizeIn = ({ a, b, c, d }: DOMMatrix): number => Math.sqrt(Math.abs(a * d - b * c));

/** One that the user has moved since lies as far from the place where it was. */
function placeOf(clip: Clip, { was, place }: Omit<Follower, 'clips'>): PlacedAt {
  const cutOff = (clip.in - was.in) / (clip.speed || 1);
  const before = Preview.transformAt(was, was.start + cutOff);
  const now = Preview.transformAt(clip, clip.start);
  return {
    ...place,
    x: place.x + now.x - before.x,
    y: place.y + now.y - before.y,
    scale: (place.scale * now.scale) / before.scale,
  };
}

/**
 * `start` is one of the samples: there the clip stays where it is, and it keeps that distance to the object. `isPart`:
 * the run was cancelled, and what the clip did before and after the samples stays.
 */
export function writeKeys(
  { clips, ...follower }: Follower,
  samples: Sample[],
  start: Sample,
  isPart = false,
): void {
  const before = frameToProject(start.film, start.t);
  const origin = before.transformPoint({ x: start.cx, y: start.cy });
  const scales = smoothScales(samples);
  const way = samples.map(({ film, t, cx, cy }, i) => {
    const now = frameToProject(film, t);
    const { x, y } = now.transformPoint({ x: cx, y: cy });
    return {
      t,
      x: x - origin.x,
      y: y - origin.y,
      // A zoom of the film itself is followed too.
      size: scales[i] * (sizeIn(now) / sizeIn(before) || 1),
      // Any other movement between two keys would make the clip tremble on the object. At a cut the object jumps.
      e: samples[i + 1] && !runsOn(film, samples[i + 1].film) ? ('hold' as const) : ('linear' as const),
    };
  });
  const isResized = way.some(({ size }) => Math.abs(size - 1) > LEAST_CHANGE);

  const write = (clip: Clip): void => {
    // Before its keys go: the clip may have followed something already.
    const base = placeOf(clip, follower);
    const keys = way.map(({ t, x, y, size, e }) => ({
      t: t - clip.start,
      x: base.x + x,
      y: base.y + y,
      scale: base.scale * size,
      e,
    }));
    const [from, to] = [keys[0].t, keys.at(-1)!.t];
    const list = (property: 'x' | 'y' | 'scale'): Keyframe[] => {
      // A size that didn't change has no keys of its own.
      const resting = (clip.kf.x ?? []).map(({ t }) => ({ t, v: base[property], e: 'linear' as const }));
      const old = isPart ? (clip.kf[property] ?? resting) : [];
      const found = keys.map((key) => ({ t: key.t, v: key[property], e: key.e }));
      const all = [
        ...old.filter(({ t }) => t < from - SAME_KEY),
        ...found,
        ...old.filter(({ t }) => t > to + SAME_KEY),
      ];
      if (all[0].t >= 0) return all;
      const v = KF.value({ ...clip, kf: { [property]: all } }, property, 0, 0);
      return keysFrom(all, 0, v);
    };
    const kf = { ...clip.kf, x: list('x'), y: list('y') };
    clip.kf = isResized ? { ...kf, scale: list('scale') } : kf;
    Object.assign(clip.transform, { x: base.x, y: base.y });
  };
  S.edit(() => clips.forEach(write));
}
