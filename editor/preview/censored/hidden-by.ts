// Tells what a censor hides in the films under it, as places in their pictures.
import { DEFAULT_FPS } from '../../base/values/numbers';
import { endOf, inAfter, LAST_MOMENT, mediaSecond } from '../../model/clips/clip-span';
import { isOn } from '../../model/clips/clips';
import { BEYOND, thinned } from '../../model/clips/hidden-places';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, HiddenAt, HiddenPlace, TimelineTrack } from '../../model/types';
import { censorShape } from '../masks/censor';
import { state } from '../state';
import { filmsUnder, isFilm, momentsOf, partsOf, type UnderCensor } from './films-under';
import { pictureOf } from './other-picture';
import { AT_EDGE } from './with-censors';

/** A censor that is so near to an edge of its film is drawn up to it, whatever rounding adds. */
const REACHED = AT_EDGE - LAST_MOMENT;

interface Hidden {
  /** Its record in the project. */
  film: Clip;
  place: HiddenPlace;
}

/** It may lie elsewhere in the next moment. */
const moves = (clip: Clip): boolean =>
  KF.hasAny(clip) || !!clip.follow || [clip.fx, clip.animIn, clip.animOut].some(isOn);

/** Both sides of the edges of the censor and of all that lies under it, and what is between them while anything moves. */
function timesOf(censor: Clip): number[] {
  const end = endOf(censor);
  const below = S.project.tracks
    .flatMap(({ clips }) => clips)
    .filter((clip) => S.overlaps(censor.start, end, clip))
    .flatMap(partsOf);
  const edges = below.flatMap(({ clip, parent = clip }) => [clip, parent]).concat(censor);
  const isMoving = partsOf(censor).some(({ clip, parent = clip }) => moves(clip) || moves(parent));
  const moving = below.filter(
    ({ clip, parent = clip }) => isFilm(clip) && (isMoving || moves(clip) || moves(parent)),
  );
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

/** A censor that reaches the film's edge would also hide what lies beyond it in the file. */
function notesOf(moments: Moment[]): HiddenAt[] {
  const [first, last] = [moments[0], moments.at(-1)!];
  const { clip, parent = clip } = first;
  const notes = moments.map((moment) => noteAt(moment, moment.time));
  if (first.time - Math.max(clip.start, parent.start) < REACHED) notes.push(noteAt(first, -BEYOND));
  if (Math.min(endOf(clip), endOf(parent)) - last.time < REACHED) notes.push(noteAt(last, BEYOND));
  return thinned(notes.sort(([a], [b]) => a - b));
}

/** Clips that were moved by their sound begin between two frames, each of which shows what lies in its middle. */
function isInFrame(from: number, to: number): boolean {
  const fps = S.project.fps || DEFAULT_FPS;
  return Math.ceil(from * fps - 0.5) < to * fps - 0.5;
}

/** `track` is absent when it has gone with the censor. */
export function hiddenBy(censor: Clip, track?: TimelineTrack): Hidden[] {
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
        place: { by: censor.id, of: pictureOf(film), isRound, at: notesOf(moments) },
      }));
  });
}
