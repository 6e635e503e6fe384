// Finds films that show another picture than the one that censors were laid over: their file was replaced, or they were
// stabilised since. Whether the censors still cover what they hide only the user can see.
import { I18N } from '../../i18n/i18n';
import { endOf, strengthOf } from '../../model/clips/clip-span';
import { fileSize } from '../../model/clips/clips';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip, HiddenPlace } from '../../model/types';
import { momentsOf, partsOf } from './films-under';
import { placesAt } from './grey-films';

/** Known by the size of its file; none while that isn't known. */
export function pictureOf(film: Clip): HiddenPlace['of'] {
  const bytes = fileSize(film.mediaId);
  return bytes ? [`${bytes} ${strengthOf(film)}`] : [];
}

export const isOfOther = ({ of }: HiddenPlace, film: Clip): boolean =>
  of.length > 0 && pictureOf(film).some((picture) => !of.includes(picture));

interface Other {
  /** Seconds of the timeline at which the film first shows what censors once lay over. */
  time: number;
  /** The clip of the track: the film, or the compound clip around it. */
  clip: Clip;
  /** Its record in the project. */
  film: Clip;
  places: HiddenPlace[];
}

/** Those that are seen between two times of the timeline, in their order. */
export function findOthers(t0 = 0, t1 = Infinity): Other[] {
  const clips = S.project.tracks.filter(isSeen).flatMap((track) => track.clips);
  const found = clips.flatMap((clip) =>
    partsOf(clip).flatMap(({ clip: part, record }) => {
      const places = (record._hides ?? []).filter((place) => isOfOther(place, record));
      if (places.length === 0) return [];
      const from = Math.max(t0, clip.start, part.start);
      const to = Math.min(t1, endOf(clip), endOf(part));
      const times = from < to ? [from, ...momentsOf(part, from, to)] : [];
      const time = times.find((one) => placesAt({ ...part, _hides: places }, one).length > 0);
      return time === undefined ? [] : { time, clip, film: record, places };
    }),
  );
  return found.sort((a, b) => a.time - b.time);
}

/** The user knows: their censors count as laid over what they show now, also after an undo. */
export function acceptOthers(others: Other[]): void {
  const textOf = ({ by, of }: HiddenPlace): string => JSON.stringify({ by, of }).slice(1, -1);
  for (const { film, places } of others) {
    for (const place of places) {
      const before = textOf(place);
      place.of = [...place.of, ...pictureOf(film)];
      S.replaceInHistory(before, textOf(place));
    }
  }
}

const nameOf = ({ film }: Other): string => `${film.id} ${pictureOf(film)}`;

/** For `warning`, before something that may give films another picture. */
export const knownOthers = (): Set<string> => new Set(findOthers().map(nameOf));

const NAMES_SHOWN = 3;

/** What to tell the user of the films that aren't `known`; empty without any. */
export function warning(known = new Set<string>()): string {
  const films = findOthers().filter((other) => !known.has(nameOf(other)));
  const names = [...new Set(films.map(({ film }) => S.mediaById(film.mediaId)!.name))];
  if (names.length > NAMES_SHOWN) names.splice(NAMES_SHOWN, Infinity, '…');
  return names.length > 0 ? I18N.t('preview.otherPicture', { names: names.join(', ') }) : '';
}
