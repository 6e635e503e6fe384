// Notes in each film what censors hide of it, so that the export can tell when something has come between them.
import { endOf, shownSeconds } from '../../model/clips/clip-span';
import { hiddenBetween, keepPlaces, placeAt } from '../../model/clips/hidden-places';
import { S } from '../../model/s';
import type { ModelEvents } from '../../model/state';
import { clipsOf } from '../../model/texts';
import type { Clip, HiddenPlace } from '../../model/types';
import { changesBetween, isByHand, isOfCensor, showsFilm, type Change } from './changes';
import { partsOf } from './films-under';
import { hiddenBy, liesOver, type Hidden } from './hidden-by';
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

/** At that second of the film one of `others` lies over the place. */
const isUnder = (place: HiddenPlace, others: HiddenPlace[], second: number): boolean =>
  others.some((other) => {
    const [field, hidden] = [other, place].map((one) => placeAt(one, second)?.slice(1));
    return !!field && !!hidden && liesOver(new DOMMatrix(field), new DOMMatrix(hidden));
  });

/** What remains of a place without the moments that are taken back. */
function without(place: HiddenPlace, seconds: number[], isTaken: (second: number) => boolean): HiddenPlace[] {
  const taken = seconds.flatMap((second, i) => (isTaken(second) ? i : []));
  if (taken.length === 0) return [place];
  return [...taken, seconds.length].flatMap((end, i) => {
    const begin = taken[i - 1] ?? -1;
    if (end - begin === 1) return [];
    return hiddenBetween(place, seconds[begin] ?? -Infinity, seconds[end] ?? Infinity) ?? [];
  });
}

const placesIn = (film: Clip, hidden: Hidden[]): HiddenPlace[] =>
  hidden.flatMap((one) => (one.film === film ? one.place : []));

/** What a censor hides in this film now. */
function hiddenNow(id: string, film: Clip): HiddenPlace[] {
  const entry = S.findClip(id);
  return entry ? placesIn(film, hiddenBy(entry.clip, entry.track)) : [];
}

/**
 * Censors hide what they lie over now. Only the user's own hand uncovers something on purpose: it takes back what the
 * censor lay over before. What it had lost already stays noted, unless it is taken off the film.
 */
function followCensors(changes: Change[], dragged: readonly Clip[]): void {
  const ids = new Set(changes.map(({ id }) => id));
  const byHand = new Set(changes.filter((change) => isByHand(change, dragged)).map(({ id }) => id));
  const [before, after] = (['was', 'is'] as const).map((when) =>
    changes.flatMap(({ [when]: placed }) => {
      const track = S.project.tracks.find(({ id }) => id === placed?.trackId);
      return placed ? hiddenBy(placed.clip, track) : [];
    }),
  );
  const text = (places: HiddenPlace[]): string =>
    JSON.stringify(places.map((place) => ({ ...place, by: '' })));
  for (const film of new Set([...before, ...after].map((one) => one.film))) {
    const [were, are] = [before, after].map((hidden) => placesIn(film, hidden));
    const known = film._hides ?? [];
    // Of a censor that only looks different the film knows already, maybe of a better time.
    if (text(were) === text(are) && known.some(({ by }) => ids.has(by))) continue;
    const covering = [...are, ...were.filter(({ by }) => byHand.has(by))];
    const kept = known.flatMap((place) => {
      const isOf = ({ by }: HiddenPlace): boolean => by === place.by;
      if (byHand.has(place.by) && were.some(isOf) && !are.some(isOf)) return [];
      const seconds = [place, ...covering].flatMap(({ at }) => at.map(([second]) => second));
      const inOrder = [...new Set(seconds)].sort((a, b) => a - b);
      const isTaken = (second: number): boolean => isUnder(place, covering, second);
      const rest = without(place, inOrder, isTaken);
      if (rest[0] === place || ids.has(place.by)) return rest;
      // What its own censor still hides, others only lay over too.
      const own = hiddenNow(place.by, film);
      return without(place, inOrder, (second) => isTaken(second) && !isUnder(place, own, second));
    });
    // Who only trims a censor, or changes its shape, hasn't laid it over another picture.
    const ofOther = known.filter((place) => isOfOther(place, film));
    const added = are.map((place) => ({
      ...place,
      of: ofOther.find((other) => liesAs(film, place, other))?.of ?? place.of,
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
  const ratioOf = ([project]: typeof before): string => (JSON.parse(project) as { ratio: string }).ratio;
  if (films.length > 0) followFilms(films);
  // In a frame of another shape censors go along with their films.
  else if (ratioOf(before) === ratioOf(after)) followCensors(changes.filter(isOfCensor), dragged);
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
