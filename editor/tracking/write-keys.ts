// Writes the way of an object as keyframes of the clip that follows it.
import { S } from '../model/s';
import type { Clip, Keyframe } from '../model/types';
import { Preview } from '../preview/preview';
import { frameToProject } from './mark';
import type { Sample } from './types';

/** Samples on each side whose mean a size is. */
const SMOOTHING = 2;
/** Smaller changes of size are noise. */
const LEAST_CHANGE = 0.04;
/** Seconds by which rounding may part two keys of one frame. */
const SAME_KEY = 0.001;

function smoothScales(samples: Pick<Sample, 'scale'>[]): number[] {
  return samples.map((_, i) => {
    const near = samples.slice(Math.max(0, i - SMOOTHING), i + SMOOTHING + 1);
    return near.reduce((sum, { scale }) => sum + scale, 0) / near.length;
  });
}

/** How many project pixels a pixel of the film fills along each side. */
const sizeIn = ({ a, b, c, d }: DOMMatrix): number => Math.sqrt(Math.abs(a * d - b * c));

/**
 * `start` is one of the samples: there the clip stays where it is, and it keeps that distance to the object. `isPart`:
 * the run was cancelled, and what the clip did before and after the samples stays.
 */
export function writeKeys(clip: Clip, samples: Sample[], start: Sample, isPart = false): void {
  // Before its keys go: the clip may have followed something already.
  const base = Preview.transformAt(clip, start.t);
  const before = frameToProject(start.film, start.t);
  const origin = before.transformPoint({ x: start.cx, y: start.cy });
  const scales = smoothScales(samples);
  const keys = samples.map(({ film, t, cx, cy }, i) => {
    const now = frameToProject(film, t);
    const { x, y } = now.transformPoint({ x: cx, y: cy });
    // A zoom of the film itself is followed too.
    const size = scales[i] * (sizeIn(now) / sizeIn(before) || 1);
    return {
      t: Math.max(0, t - clip.start),
      x: base.x + x - origin.x,
      y: base.y + y - origin.y,
      size,
      scale: base.scale * size,
      // Any other movement between two keys would make the clip tremble on the object. At a cut the object jumps.
      e: samples[i + 1] && samples[i + 1].film.clip !== film.clip ? ('hold' as const) : ('linear' as const),
    };
  });
  const isResized = keys.some(({ size }) => Math.abs(size - 1) > LEAST_CHANGE);
  const [from, to] = [keys[0].t, keys.at(-1)!.t];
  const list = (property: 'x' | 'y' | 'scale'): Keyframe[] => {
    // A size that didn't change has no keys of its own.
    const resting = (clip.kf.x ?? []).map(({ t }) => ({ t, v: base[property], e: 'linear' as const }));
    const old = isPart ? (clip.kf[property] ?? resting) : [];
    const found = keys.map((key) => ({ t: key.t, v: key[property], e: key.e }));
    return [
      ...old.filter(({ t }) => t < from - SAME_KEY),
      ...found,
      ...old.filter(({ t }) => t > to + SAME_KEY),
    ];
  };
  S.edit(() => {
    clip.kf = { ...clip.kf, x: list('x'), y: list('y') };
    if (isResized) clip.kf.scale = list('scale');
    Object.assign(clip.transform, { x: base.x, y: base.y });
  });
}
