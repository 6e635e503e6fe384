// Tells what a censor hides in the films under it, as places in their pictures.
import { DEFAULT_FPS } from '../../base/values/numbers';
import { endOf, inAfter, LAST_MOMENT, mediaSecond } from '../../model/clips/clip-span';
import { isOn } from '../../model/clips/clips';
import { BEYOND, thinned } from '../../model/clips/hidden-places';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, HiddenAt, HiddenPlace, TimelineTrack } from '../../model/types';
import { movedMatrix } from '../clip/resting';
import { censorShape } from '../masks/censor';
import { state } from '../state';
import {
  filmsUnder,
  isFilm,
  momentsOf,
  type Part,
  partsOf,
  pictureMatrix,
  timeSeen,
  type UnderCensor,
} from './films-under';
import { INNER } from './grey-films';
import { pictureOf } from './other-picture';
import { AT_EDGE } from './with-censors';

/** A censor that is so near to an edge of its film is drawn up to it, whatever rounding adds. */
const REACHED = AT_EDGE - LAST_MOMENT;

/** Seconds of the file to both sides of a still's own one: should it play again, the others have their own notes. */
const A_FRAME = 0.02;

export interface Hidden {
  /** Its record in the project. */
  film: Clip;
  place: HiddenPlace;
}

/** It may lie elsewhere in the next moment. */
const moves = ({ clip, parent = clip }: Part): boolean =>
  [clip, parent].some((one) => KF.hasAny(one) || !!one.follow || isOn(one.fx));

/** Both sides of the edges of the censor and of all that lies under it, and what is between them while anything moves. */
function timesOf(censor: Clip): number[] {
  const end = endOf(censor);
  const below = S.project.tracks
    .flatMap(({ clips }) => clips)
    .filter((clip) => S.overlaps(censor.start, end, clip))
    .flatMap(partsOf);
  const edges = below.flatMap(({ clip, parent = clip }) => [clip, parent]).concat(censor);
  const isMoving = partsOf(censor).some(moves);
  const moving = below.filter((part) => isFilm(part.clip) && (isMoving || moves(part)));
  const times = [
    ...edges.flatMap((clip) => [clip.start, endOf(clip)]).flatMap((edge) => [edge - LAST_MOMENT, edge]),
    ...moving.flatMap(({ clip }) => momentsOf(clip, clip.start, endOf(clip))),
  ];
  return [...new Set(times)].filter((time) => censor.start <= time && time < end).sort((a, b) => a - b);
}

const rounded = (value: number): number => Math.round(value * 1e4) / 1e4;

type Moment = UnderCensor & { time: number };

function noteAt({ clip, place }: UnderCensor, time: number): HiddenAt {
  const second = mediaSecond(clip, inAfter(clip, time - clip.start));
  const { a, b, c, d, e, f } = place;
  return [second, a, b, c, d, e, f].map(rounded) as HiddenAt;
}

/** What lies within all of these fields, as one that stands like the first; null when that is too little of it. */
function commonField(first: DOMMatrix, others: DOMMatrix[]): DOMMatrix | null {
  let [left, top, right, bottom] = [-0.5, -0.5, 0.5, 0.5];
  for (const field of others) {
    const { e: x, f: y } = first.inverse().multiply(field);
    const { a, b, c, d } = field.inverse().multiply(first);
    // Of a turned one what lies straight in it.
    const half = 0.5 / Math.max(Math.abs(a) + Math.abs(c), Math.abs(b) + Math.abs(d));
    [left, right] = [Math.max(left, x - half), Math.min(right, x + half)];
    [top, bottom] = [Math.max(top, y - half), Math.min(bottom, y + half)];
  }
  const [w, h] = [right - left, bottom - top];
  return Math.min(w, h) >= INNER ? first.translate(left + w / 2, top + h / 2).scale(w, h) : null;
}

/** Whether one field, that of a censor or of a hidden place, lies over another. */
export const liesOver = (field: DOMMatrix, other: DOMMatrix): boolean => commonField(other, [field]) !== null;

/**
 * A still shows one picture, however it moves: a censor hides in it what is under it all the time, or, where that is too
 * little, what the user sees under it. While he corrects the censor he still means the same. Null for one that passes
 * over it by itself.
 */
function fieldInStill(moments: Moment[], censor: Part, isMoved: boolean): DOMMatrix | null {
  const now = moments.findLast(({ time }) => time <= timeSeen()) ?? moments[0];
  // A quick motion effect may not have arrived yet.
  const place = pictureMatrix(now, now.time, movedMatrix)
    .inverse()
    .multiply(pictureMatrix(now, now.time))
    .multiply(now.place);
  const places = moments.map((moment) => moment.place);
  const over = isMoved ? [place] : places;
  const known = (now.record._hides ?? [])
    .filter(({ by }) => by === (censor.parent ?? censor.clip).id)
    .map(({ at: [[, ...field]] }) => new DOMMatrix(field))
    .find((field) => over.some((one) => liesOver(one, field)));
  if (known && !isMoved) return known;
  return commonField(place, places) ?? (moves(censor) ? null : (known ?? place));
}

/** A censor that reaches the film's edge would also hide what lies beyond it in the file. */
function notesOf(run: Moment[], censor: Part, isMoved: boolean): HiddenAt[] {
  const { clip, parent = clip } = run[0];
  const media = S.mediaById(clip.mediaId);
  const isStill = clip.freeze || (media?.type === 'image' && !media._gif);
  const place = isStill ? fieldInStill(run, censor, isMoved) : null;
  if (clip.freeze && !place) return [];
  const moments = place ? run.map((moment) => ({ ...moment, place })) : run;
  const [first, last] = [moments[0], moments.at(-1)!];
  const notes = moments.map((moment) => noteAt(moment, moment.time));
  if (clip.freeze) {
    const [[second, ...field]] = notes;
    return [second - A_FRAME, second + A_FRAME].map((at) => [at, ...field]);
  }
  if (first.time - Math.max(clip.start, parent.start) < REACHED) notes.push(noteAt(first, -BEYOND));
  if (Math.min(endOf(clip), endOf(parent)) - last.time < REACHED) notes.push(noteAt(last, BEYOND));
  return thinned(notes.sort(([a], [b]) => a - b));
}

/** Clips that were moved by their sound begin between two frames, each of which shows what lies in its middle. */
function isInFrame(from: number, to: number): boolean {
  const fps = S.project.fps || DEFAULT_FPS;
  return Math.ceil(from * fps - 0.5) < to * fps - 0.5;
}

/** `track` is absent when it has gone with the censor. `isMoved`: the user has just laid it elsewhere in the picture. */
export function hiddenBy(censor: Clip, track?: TimelineTrack, isMoved = false): Hidden[] {
  // As in the exported film, whatever was drawn last.
  state._fastActive = false;
  const times = timesOf(censor);
  return partsOf(censor).flatMap((field) => {
    const isRound = censorShape(field.clip).includes('circle');
    const runs: { film: Clip; moments: Moment[]; from: number; to: number }[] = [];
    let before: typeof runs = [];
    for (const [i, time] of times.entries()) {
      const [from, to] = [times[i - 1] ?? time, times[i + 1] ?? endOf(censor)];
      // Where the censor has left a film and comes back, something else is hidden.
      before = filmsUnder(field, track, time).map((under) => {
        const film = under.record;
        const run = before.find((one) => one.film === film) ?? { film, moments: [], from, to };
        run.to = to;
        if (run.moments.push({ ...under, time }) === 1) runs.push(run);
        return run;
      });
    }
    return runs
      .filter(({ from, to }) => isInFrame(from, to))
      .map(({ film, moments }) => ({
        film,
        place: { by: censor.id, of: pictureOf(film), isRound, at: notesOf(moments, field, isMoved) },
      }))
      .filter(({ place }) => place.at.length > 0);
  });
}
