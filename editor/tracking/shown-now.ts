// Finds again what was seen in a film: the user may have cut and moved it since.
import { endOf, inAfter, mediaSecond, reversedFile } from '../model/clips/clip-span';
import type { Clip } from '../model/types';
import { projectFps } from '../playback/shown-time';
import { framesOf } from './pieces';
import type { Film, Sample } from './types';

/** Seconds. */
const ROUNDING = 0.001;

/** When the clip shows this second of its media. */
function timeOf(clip: Clip, second: number): number {
  const later = (second - mediaSecond(clip, clip.in)) / (clip.speed || 1);
  return clip.start + (reversedFile(clip) ? -later : later);
}

/** Whether one film goes on in the other, as where it was merely cut. */
export const runsOn = (one: Film, other: Film): boolean =>
  Math.abs(timeOf(one.clip, 0) - timeOf(other.clip, 0)) < ROUNDING;

const wholeOf = ({ clip, parent = clip }: Film): Clip => parent;

/** As this piece would show it, also before and after its own time. */
function shownBy(piece: Clip, sample: Sample): Sample {
  const { film, t: before } = sample;
  const whole = wholeOf(film);
  const since = before - whole.start;
  const t = whole.freeze ? piece.start + since : timeOf(piece, mediaSecond(whole, inAfter(whole, since)));
  if (!film.parent) return { ...sample, t, film: { ...film, clip: piece } };
  const clip = { ...film.clip, start: film.clip.start + t - before };
  return { ...sample, t, film: { ...film, clip, parent: piece } };
}

function between(a: Sample, b: Sample, t: number): Sample {
  const part = (t - a.t) / (b.t - a.t);
  const mix = (from: number, to: number): number => from + part * (to - from);
  return { ...a, t, cx: mix(a.cx, b.cx), cy: mix(a.cy, b.cy), scale: mix(a.scale, b.scale) };
}

/** From its very first frame to the last: beside the piece the object may be elsewhere. */
function seenIn(piece: Clip, samples: Sample[]): Sample[] {
  const all = samples.map((sample) => shownBy(piece, sample)).toSorted((a, b) => a.t - b.t);
  const frames = framesOf({ from: piece.start, to: endOf(piece) });
  const first = frames.first / projectFps();
  const isFrozenSince = piece.freeze && !wholeOf(samples[0].film).freeze;
  const last = isFrozenSince ? first : frames.last / projectFps();
  const edges = [...new Set([first, last])].flatMap((t) => {
    const next = all.findIndex((sample) => sample.t > t - ROUNDING);
    return next > 0 && all[next].t > t + ROUNDING ? between(all[next - 1], all[next], t) : [];
  });
  return [...edges, ...all.filter(({ t }) => first - ROUNDING < t && t < last + ROUNDING)];
}

/** Without what was cut out. `films` is the answer of `watchCuts` to the films' clips. */
export function shownNow(samples: Sample[], films: Map<Clip, string>): Sample[] {
  const seen = [...new Set(samples.map(({ film }) => film.clip.id))].flatMap((id) => {
    const own = samples.filter(({ film }) => film.clip.id === id);
    const whole = wholeOf(own[0].film);
    const pieces = [...films.keys()].filter((clip) => films.get(clip) === whole.id);
    // It is gone, or lies in a compound clip now.
    return pieces.length > 0 ? pieces.flatMap((piece) => seenIn(piece, own)) : own;
  });
  return seen.toSorted((a, b) => a.t - b.t);
}
