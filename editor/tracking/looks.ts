// Plans when the film is looked at, from one frame back to its beginning or on to its end, over all cuts.
import { frameIndex } from '../base/values/numbers';
import { playedFile } from '../model/clips/clip-span';
import { Playback } from '../playback/playback';
import { projectFps } from '../playback/shown-time';
import { framesOf, type Piece, type Stretch } from './pieces';
import type { Film } from './types';

/** Looks at the object in a second, about: always whole frames of the project lie between two looks. */
const LOOKS = 15;
/** Seconds cut out through which the object is followed too. After more it is only searched for: that's quicker. */
const LONGEST_CUT = 20;

export interface Look {
  film: Film;
  /** In the file that the clip plays. */
  second: number;
  /** Of the timeline; null in what was cut out. */
  t: number | null;
  /** The first one after a cut: the object may be anywhere. */
  isNew?: boolean;
}

/** Times of the timeline from the start towards the end, without the start. */
export function looksTowards(start: number, end: number): number[] {
  const fps = projectFps();
  const step = Math.max(1, Math.round(fps / LOOKS));
  const direction = end < start ? -1 : 1;
  const first = Math.round(start * fps);
  const count = Math.max(0, Math.floor((direction * (end * fps - first)) / step + 1e-6));
  const times = Array.from({ length: count }, (_, i) => (first + direction * (i + 1) * step) / fps);
  // What moves goes on moving in the last frames.
  const isShort = count > 0 && Math.abs(end - times[count - 1]) * fps > 0.99;
  return isShort ? [...times, end] : times;
}

/** The frame of the project on which the object was marked, or the nearest one with some way to go. */
export function startIn({ from, to }: Stretch, marked: number): number {
  const time = Math.min(Math.max(marked, from), Math.max(from, to - 0.05));
  return Math.max(from, frameIndex(time, projectFps()) / projectFps());
}

export const lookAt = (film: Film, t: number): Look => ({
  film,
  t,
  // Each frame is shown as it is in its middle.
  second: Playback.sourceTime(film.clip, t + 0.5 / projectFps()),
});

const fileOf = ({ film: { clip, media } }: Look): string => playedFile(clip, media);

/** On over a cut: with looks at what was cut out, in which the object moved on. */
function overCut(last: Look, next: Look, direction: 1 | -1): Look[] {
  const gap = next.second - last.second;
  const count = Math.ceil(Math.abs(gap) * LOOKS - 1e-6);
  const isSameFile = fileOf(last) === fileOf(next);
  if (isSameFile && count <= 1) return [next];
  const isShort = isSameFile && gap * direction > 0 && Math.abs(gap) <= LONGEST_CUT;
  const between = Array.from({ length: isShort ? count - 1 : 0 }, (_, i) => ({
    film: last.film,
    second: last.second + (gap * (i + 1)) / count,
    t: null,
  }));
  return [...between, { ...next, isNew: true }];
}

/** From the start, which lies in the first of these pieces, to the end of the last one; or back, in pieces that go back. */
export function looksThrough(pieces: Piece[], start: Look, direction: 1 | -1): Look[] {
  let last = start;
  return pieces.flatMap((piece, i) => {
    const { first: begin, last: end } = framesOf(piece);
    const frames = [begin / projectFps(), end / projectFps()];
    const [near, far] = direction > 0 ? frames : frames.toReversed();
    const border = direction > 0 ? piece.to : piece.from;
    const goal = i === pieces.length - 1 ? border : far;
    const times = i === 0 ? looksTowards(start.t!, goal) : [near, ...looksTowards(near, goal)];
    const [next, ...others] = times.map((t) => lookAt(piece.film, t));
    if (!next) return [];
    const looks = [...(i === 0 ? [next] : overCut(last, next, direction)), ...others];
    last = looks.at(-1)!;
    return looks;
  });
}
