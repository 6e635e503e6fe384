// Notes what censors hide once the user has changed them: only his own hand uncovers something on purpose.
import { inAfter, isActive, mediaSecond, shownSeconds } from '../../model/clips/clip-span';
import { hiddenBetween, keepPlaces, placeAt } from '../../model/clips/hidden-places';
import { S } from '../../model/s';
import { clipsOf } from '../../model/texts';
import type { Clip, HiddenPlace } from '../../model/types';
import { isCut, isMoved, type Change } from './changes';
import { partsOf, timeSeen } from './films-under';
import { hiddenBy, liesOver, type Hidden } from './hidden-by';
import { isOfOther } from './other-picture';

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

/** What remains of a place without the moments at which `covering` lie over it, but `own` don't. */
function without(place: HiddenPlace, covering: HiddenPlace[], own: HiddenPlace[] = []): HiddenPlace[] {
  const all = [place, ...covering].flatMap(({ at }) => at.map(([second]) => second));
  const seconds = [...new Set(all)].sort((a, b) => a - b);
  const taken = seconds.flatMap((second, i) =>
    isUnder(place, covering, second) && !isUnder(place, own, second) ? i : [],
  );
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

/** The films that the user sees, with the seconds of their files. */
function shownFilms(): Map<Clip, number> {
  const time = timeSeen();
  const shown = clipsOf(S.project.tracks)
    .flatMap(partsOf)
    .filter(({ clip }) => isActive(clip, time));
  return new Map(
    shown.map(({ clip, record }) => [record, mediaSecond(clip, inAfter(clip, time - clip.start))]),
  );
}

/** It takes back what a censor lay over before. What that had lost already stays noted, unless it is taken off the film. */
export function followHand(changes: Change[]): void {
  const idsOf = (some: Change[]): Set<string> => new Set(some.map(({ id }) => id));
  const [ids, cut, moved] = [changes, changes.filter(isCut), changes.filter(isMoved)].map(idsOf);
  const [before, after] = (['was', 'is'] as const).map((when) =>
    changes.flatMap(({ id, [when]: placed }) => {
      const track = S.project.tracks.find((one) => one.id === placed?.trackId);
      return placed ? hiddenBy(placed.clip, track, when === 'is' && moved.has(id)) : [];
    }),
  );
  const shown = shownFilms();
  /** The user sees what a censor has lost: he brings it back to that, and uncovers nothing elsewhere on purpose. */
  const lost = new Set(
    [...shown].flatMap(([film, second]) => {
      const own = film._hides?.filter((place) => moved.has(place.by) && placeAt(place, second)) ?? [];
      return own.filter((place) => !isUnder(place, placesIn(film, before), second));
    }),
  );
  const text = (places: HiddenPlace[]): string =>
    JSON.stringify(places.map((place) => ({ ...place, by: '' })));
  for (const film of new Set([...before, ...after].map((one) => one.film))) {
    if (lost.size > 0 && !shown.has(film)) continue;
    const known = film._hides ?? [];
    const [were, are] = [before, after].map((hidden) => placesIn(film, hidden));
    // Of a censor that only looks different the film knows already, maybe of a better time.
    if (text(were) === text(are) && known.some(({ by }) => ids.has(by))) continue;
    const kept = known.flatMap((place) => {
      const isOf = ({ by }: HiddenPlace): boolean => by === place.by;
      if (cut.has(place.by) && were.some(isOf) && !are.some(isOf)) return [];
      const covering = lost.has(place) ? are : [...are, ...were];
      const rest = without(place, covering);
      // What its own censor still hides, others only lay over too.
      const isOwn = rest[0] === place || ids.has(place.by);
      return isOwn ? rest : without(place, covering, hiddenNow(place.by, film));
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
