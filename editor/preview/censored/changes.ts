// Tells what an edit has changed, and which censors the user has moved by hand.
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { clipsOnlyIn, type Snapshot } from '../../model/texts';
import type { Clip } from '../../model/types';
import { isFilm, partsOf } from './films-under';

interface Placed {
  clip: Clip;
  trackId: string;
}

/** What has become of a clip. `was` is absent when it's new, `is` when it has gone. */
export interface Change {
  id: string;
  was?: Placed;
  is?: Placed;
}

export function changesBetween(before: Snapshot, after: Snapshot): Change[] {
  const changes = new Map<string, Change>();
  const note = (clips: ReturnType<typeof clipsOnlyIn>, when: 'was' | 'is'): void => {
    for (const [clip, trackId] of clips)
      changes.set(clip.id, { ...changes.get(clip.id), id: clip.id, [when]: { clip, trackId } });
  };
  note(clipsOnlyIn(before, after), 'was');
  note(clipsOnlyIn(after, before), 'is');
  return [...changes.values()];
}

/** Titles, shapes and sounds uncover nothing. */
export const showsFilm = ({ was, is }: Change): boolean =>
  [was, is].some((placed) => placed && partsOf(placed.clip).some((part) => isFilm(part.clip)));

export const isOfCensor = ({ was, is }: Change): boolean => S.isCensor((is ?? was)!.clip);

/** A selected film was to go along, but its track is locked. */
const isFilmLeft = (): boolean =>
  S.selectedClips().some(
    ({ clip, track }) => track.locked && partsOf(clip).some((part) => isFilm(part.clip)),
  );

const isSame = (one: object, other: object): boolean => JSON.stringify(one) === JSON.stringify(other);

/**
 * Whether the user himself has taken a censor from where it was: he held it when it moved in time, and saw it when it
 * moved in the picture. All others gave way, closed up, or took over what the panel had changed in one of them.
 */
export function isByHand({ id, was, is }: Change, dragged: readonly Clip[]): boolean {
  if (!was) return false;
  if (!is) return !isFilmLeft();
  const [old, now] = [was.clip, is.clip];
  // Who puts a censor behind others may not see that its film is one of them.
  if (isSame(old, now)) return false;
  if (isSame({ ...old, start: 0 }, { ...now, start: 0 }))
    return dragged.some((clip) => clip.id === id) && !isFilmLeft();
  return isSame(old.transform, now.transform) || isActive(now, S.playhead);
}
