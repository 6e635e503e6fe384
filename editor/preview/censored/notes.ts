// Notes in each film what censors hide of it, so that the export can tell when something has come between them.
import { DEFAULT_FPS } from '../../base/values/numbers';
import { endOf, inAfter, LAST_MOMENT, mediaSecond } from '../../model/clips/clip-span';
import { isOn } from '../../model/clips/clips';
import { BEYOND, hiddenBetween, keepPlaces, placeAt, thinned } from '../../model/clips/hidden-places';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { ModelEvents } from '../../model/state';
import { clipsOnlyIn } from '../../model/texts';
import type { Clip, HiddenAt, HiddenPlace, TimelineTrack } from '../../model/types';
import { censorShape } from '../masks/censor';
import { state } from '../state';
import { filmsUnder, isFilm, momentsOf, partsOf, type UnderCensor } from './films-under';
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
  const [first, last] = [moments[0]!, moments.at(-1)!];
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
function hiddenBy(censor: Clip, track?: TimelineTrack): Hidden[] {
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
      .map(({ film, moments }) => ({ film, place: { by: censor.id, isRound, at: notesOf(moments) } }));
  });
}

/** For most of the time for which both are noted, the middle of `other` lies in the field of `place`. */
function covers(place: HiddenPlace, other: HiddenPlace): boolean {
  const from = Math.max(place.at[0]![0], other.at[0]![0]);
  const to = Math.min(place.at.at(-1)![0], other.at.at(-1)![0]);
  if (from > to) return false;
  const seconds = [...place.at, ...other.at].map(([second]) => second);
  const common = [from, to, ...seconds.filter((second) => from < second && second < to)];
  const covered = common.filter((second) => {
    const [, ...field] = placeAt(place, second)!;
    const [, , , , , x, y] = placeAt(other, second)!;
    const middle = new DOMMatrix(field).inverse().transformPoint({ x, y });
    return Math.max(Math.abs(middle.x), Math.abs(middle.y)) <= 0.5;
  });
  return covered.length > common.length / 2;
}

/** Its own censor still lies there. */
function isHeld(place: HiddenPlace, film: Clip): boolean {
  const entry = S.findClip(place.by);
  const now = entry ? hiddenBy(entry.clip, entry.track) : [];
  return now.some((one) => one.film === film && covers(one.place, place));
}

/** What remains of a place without the seconds for which others cover it. */
function without(place: HiddenPlace, others: HiddenPlace[]): HiddenPlace[] {
  let rest = [place];
  for (const { at } of others.filter((other) => covers(other, place))) {
    const [from, to] = [at[0]![0], at.at(-1)![0]];
    rest = rest.flatMap((part) =>
      [hiddenBetween(part, -Infinity, from), hiddenBetween(part, to, Infinity)].filter((one) => one !== null),
    );
  }
  return rest;
}

/**
 * Only who changes censors and nothing else uncovers something on purpose: such an edit takes back what its censors lay
 * over before, or lie over now. What they had lost already stays noted.
 */
function followEdit({ before, after }: ModelEvents['edit']): void {
  // Most edits change other clips, which the first difference tells at once.
  const first = after.findIndex((text, i) => i > 0 && text !== before[i]);
  const differing = first < 0 ? [] : [before[first], after[first]].filter((text) => text !== undefined);
  if (differing.length > 0 && !differing.some((text) => S.isCensor(JSON.parse(text) as Clip))) return;
  const changed: { clip: Clip; trackId: string; isNew: boolean }[] = [];
  for (const isNew of [false, true]) {
    for (const [clip, trackId] of isNew ? clipsOnlyIn(after, before) : clipsOnlyIn(before, after)) {
      if (!S.isCensor(clip)) return;
      changed.push({ clip, trackId, isNew });
    }
  }
  // As in the exported film, whatever was drawn last.
  state._fastActive = false;
  const ids = new Set(changed.map(({ clip }) => clip.id));
  const touched = changed.flatMap(({ clip, trackId, isNew }) => {
    const track = S.project.tracks.find(({ id }) => id === trackId);
    return hiddenBy(clip, track).map((hidden) => ({
      ...hidden,
      isNew,
      text: JSON.stringify({ ...hidden.place, by: '' }),
    }));
  });
  /** Of a censor that only looks different now the film knows already, maybe of a better time. */
  const isKnown = ({ film, text, isNew }: (typeof touched)[0]): boolean =>
    touched.some((other) => other.film === film && other.text === text && other.isNew !== isNew) &&
    !!film._hides?.some(({ by }) => ids.has(by));
  for (const film of new Set(touched.map((one) => one.film))) {
    const own = touched.filter((one) => one.film === film && !isKnown(one));
    const places = own.map(({ place }) => place);
    const kept = (film._hides ?? []).flatMap((place) => {
      const rest = without(place, places);
      return rest[0] === place || ids.has(place.by) || !isHeld(place, film) ? rest : place;
    });
    keepPlaces(film, [...kept, ...own.filter(({ isNew }) => isNew).map(({ place }) => place)]);
  }
}

/** For projects from before films had notes. */
export function noteOlder(): void {
  const clips = [...S.everyClip()];
  if (clips.some(({ _hides }) => _hides) || !clips.some(({ type }) => type === 'censor')) return;
  state._fastActive = false;
  for (const track of S.project.tracks)
    for (const clip of track.clips.filter(S.isCensor))
      for (const { film, place } of hiddenBy(clip, track)) keepPlaces(film, [...(film._hides ?? []), place]);
}

export function initNotes(): void {
  S.on('edit', (edit) => {
    try {
      followEdit(edit);
    } catch (error) {
      // The edit itself is made.
      console.warn('censor notes:', error);
    }
  });
}
