// Notes in each film what censors hide of it, so that the export can tell when something has come between them.
import { endOf } from '../../model/clips/clip-span';
import { keepPlaces } from '../../model/clips/hidden-places';
import { S } from '../../model/s';
import type { ModelEvents } from '../../model/state';
import { clipsOf } from '../../model/texts';
import type { Clip, HiddenPlace } from '../../model/types';
import { followHand } from './by-hand';
import { changesBetween, isByHand, isOfCensor, isRestacked, showsFilm, type Change } from './changes';
import { partsOf } from './films-under';
import { hiddenBy } from './hidden-by';
import { pictureOf } from './other-picture';

const addPlace = (film: Clip, place: HiddenPlace): void => keepPlaces(film, [...(film._hides ?? []), place]);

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

/** Any time that they had in common, or have now. */
const meet = (one: Change, other: Change): boolean =>
  (['was', 'is'] as const).some((when) => {
    const [clip, second] = [one[when]?.clip, other[when]?.clip];
    return !!clip && !!second && S.overlaps(clip.start, endOf(clip), second);
  });

function followEdit({ before, after, held }: ModelEvents['edit']): void {
  const changes = changesBetween(before, after);
  const films = changes.filter(showsFilm);
  if (films.length > 0) followFilms(films);
  const ratioOf = ([project]: typeof before): string => (JSON.parse(project) as { ratio: string }).ratio;
  // Censors go along with their films, also into a frame of another shape.
  if (ratioOf(before) !== ratioOf(after)) return;
  const censors = changes.filter((change) => isOfCensor(change) && !films.some((film) => meet(film, change)));
  const byHand = censors
    .filter((change) => isByHand(change, held))
    // Who only puts a censor on another track may not see what that uncovers.
    .map((change) => (isRestacked(change) ? { ...change, was: undefined } : change));
  if (byHand.length > 0) followHand(byHand);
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
