// Notes in each film what censors hide of it, so that the export can tell when something has come between them.
import { endOf, shownSeconds } from '../../model/clips/clip-span';
import { hiddenBetween, keepPlaces, placeAt } from '../../model/clips/hidden-places';
import { S } from '../../model/s';
import type { ModelEvents } from '../../model/state';
import { clipsOf } from '../../model/texts';
import type { Clip, HiddenPlace } from '../../model/types';
import { changesBetween, isRestacked, isShortened, madeByHand, showsFilm, type Change } from './changes';
import { partsOf } from './films-under';
import { hiddenBy } from './hidden-by';
import { isOfOther, pictureOf } from './other-picture';

const addPlace = (film: Clip, place: HiddenPlace): void => keepPlaces(film, [...(film._hides ?? []), place]);

/** Those that the film shows and for which both are noted: elsewhere in its file a tracked censor lies in other places. */
function commonSeconds(film: Clip, place: HiddenPlace, other: HiddenPlace): number[] {
  const [first, last] = shownSeconds(film);
  const from = Math.max(first, place.at[0][0], other.at[0][0]);
  const to = Math.min(last, place.at.at(-1)![0], other.at.at(-1)![0]);
  if (from > to) return [];
  const seconds = [...place.at, ...other.at].map(([second]) => second);
  return [from, to, ...seconds.filter((second) => from < second && second < to)];
}

/** For most of that time the middle of `other` lies in the field of `place`. */
function covers(film: Clip, place: HiddenPlace, other: HiddenPlace): boolean {
  const common = commonSeconds(film, place, other);
  const covered = common.filter((second) => {
    const [, ...field] = placeAt(place, second)!;
    const [, , , , , x, y] = placeAt(other, second)!;
    const middle = new DOMMatrix(field).inverse().transformPoint({ x, y });
    return Math.max(Math.abs(middle.x), Math.abs(middle.y)) <= 0.5;
  });
  return covered.length > common.length / 2;
}

/** Parts of the picture by which nobody moves a censor to lay it anew. */
const UNMOVED = 0.005;

/** All that time their middles are the same. */
function liesAs(film: Clip, place: HiddenPlace, other: HiddenPlace): boolean {
  const common = commonSeconds(film, place, other);
  const isSame = (second: number): boolean => {
    const [[, , , , , x, y], [, , , , , x2, y2]] = [place, other].map((one) => placeAt(one, second)!);
    return Math.max(Math.abs(x - x2), Math.abs(y - y2)) < UNMOVED;
  };
  return common.length > 0 && common.every(isSame);
}

/** Its own censor still lies there. */
function isHeld(place: HiddenPlace, film: Clip): boolean {
  const entry = S.findClip(place.by);
  const now = entry ? hiddenBy(entry.clip, entry.track) : [];
  return now.some((one) => one.film === film && covers(film, one.place, place));
}

/** What remains of a place without the seconds for which others cover it. */
function without(film: Clip, place: HiddenPlace, others: HiddenPlace[]): HiddenPlace[] {
  let rest = [place];
  for (const { at } of others.filter((other) => covers(film, other, place))) {
    const [from, to] = [at[0][0], at.at(-1)![0]];
    rest = rest.flatMap((part) =>
      [hiddenBetween(part, -Infinity, from), hiddenBetween(part, to, Infinity)].filter((one) => one !== null),
    );
  }
  return rest;
}

/**
 * Only the user's own hand on a censor uncovers something on purpose: it takes back what the censor lay over before, or
 * lies over now. What the censor had lost already stays noted.
 */
function followHand(changes: Change[]): void {
  const ids = new Set(changes.map(({ id }) => id));
  const touched = changes.flatMap(({ was, is }) =>
    [was, is].flatMap((placed) => {
      if (!placed) return [];
      const track = S.project.tracks.find(({ id }) => id === placed.trackId);
      return hiddenBy(placed.clip, track).map((hidden) => ({
        ...hidden,
        isNew: placed === is,
        text: JSON.stringify({ ...hidden.place, by: '' }),
      }));
    }),
  );
  const shortened = new Set(changes.filter(isShortened).map(({ id }) => id));
  const restacked = new Set(changes.filter(isRestacked).map(({ id }) => id));
  /** Of a censor that only looks different now the film knows already, maybe of a better time. */
  const isKnown = ({ film, text, isNew }: (typeof touched)[0]): boolean =>
    touched.some((other) => other.film === film && other.text === text && other.isNew !== isNew) &&
    !!film._hides?.some(({ by }) => ids.has(by));
  for (const film of new Set(touched.map((one) => one.film))) {
    const own = touched.filter((one) => one.film === film && !isKnown(one));
    const places = own.map(({ place }) => place);
    const isLeft = touched.every((one) => one.film !== film || !one.isNew);
    // Who puts a censor behind others may not see that its film is one of them.
    if (isLeft && touched.some((one) => one.film === film && restacked.has(one.place.by))) continue;
    const kept = (film._hides ?? []).flatMap((place) => {
      // The censor had only reached into it.
      if (isLeft && shortened.has(place.by)) return [];
      const rest = without(film, place, places);
      return rest[0] === place || ids.has(place.by) || !isHeld(place, film) ? rest : place;
    });
    // Who only trims a censor, or changes its shape, hasn't laid it over another picture.
    const known = film._hides?.filter((place) => isOfOther(place, film)) ?? [];
    const added = own
      .filter(({ isNew }) => isNew)
      .map(({ place }) => ({
        ...place,
        of: known.find((other) => liesAs(film, place, other))?.of ?? place.of,
      }));
    keepPlaces(film, [...kept, ...added]);
  }
}

/** Where a film comes under a censor that already hides something in another piece of it, it is hidden too. */
function followFilms(changes: Change[]): void {
  const ids = new Set(changes.map(({ id }) => id));
  const parts = clipsOf(S.project.tracks)
    .filter(({ id }) => ids.has(id))
    .flatMap(partsOf);
  /** What was known of a still says nothing of the film that it is again. */
  const playing = new Set(
    changes.filter(({ was, is }) => was?.clip.freeze && !is?.clip.freeze).map(({ id }) => id),
  );
  /** The files in which each censor hides something, by its id. */
  const files = new Map<string, Set<string | null>>();
  for (const { mediaId, _hides = [] } of S.everyClip())
    for (const { by } of _hides) files.set(by, (files.get(by) ?? new Set()).add(mediaId));
  for (const track of S.project.tracks) {
    for (const censor of track.clips) {
      const { id, start } = censor;
      const known = files.get(id);
      if (!known) continue;
      const isFurther = (film: Clip): boolean =>
        known.has(film.mediaId) && (playing.has(film.id) || !film._hides?.some(({ by }) => by === id));
      const further = parts
        .filter(({ clip }) => isFurther(clip) && S.overlaps(start, endOf(censor), clip))
        .map(({ record }) => record);
      if (further.length === 0) continue;
      for (const { film, place } of hiddenBy(censor, track))
        if (further.includes(film)) addPlace(film, place);
    }
  }
}

function followEdit({ before, after, dragged }: ModelEvents['edit']): void {
  const changes = changesBetween(before, after);
  const films = changes.filter(showsFilm);
  if (films.length > 0) followFilms(films);
  else followHand(madeByHand(changes, dragged));
}

/** For projects from before films had notes, or these said of which picture they are. */
export function noteOlder(): void {
  const clips = [...S.everyClip()];
  for (const film of clips)
    for (const place of film._hides ?? []) if (place.of.length === 0) place.of = pictureOf(film);
  if (clips.some(({ _hides }) => _hides) || !clips.some(({ type }) => type === 'censor')) return;
  for (const track of S.project.tracks)
    for (const clip of track.clips.filter(S.isCensor))
      for (const { film, place } of hiddenBy(clip, track)) addPlace(film, place);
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
