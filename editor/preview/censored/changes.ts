// Tells what an edit has changed, and which censors the user has changed by hand.
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { clipsOnlyIn, type Snapshot } from '../../model/texts';
import type { Clip } from '../../model/types';
import { hasFilm, timeSeen } from './films-under';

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
  [was, is].some((placed) => placed && hasFilm(placed.clip));

export const isOfCensor = ({ was, is }: Change): boolean => S.isCensor((is ?? was)!.clip);

/** A selected film was to go along, but its track is locked. */
const isFilmLeft = (): boolean => S.selectedClips().some(({ clip, track }) => track.locked && hasFilm(clip));

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

/** It only lies on another track. */
export const isRestacked = ({ was, is }: Change): boolean => !!was && !!is && isSame(was.clip, is.clip);

/** It lasts shorter or longer, or has gone. */
export const isCut = ({ was, is }: Change): boolean => was?.clip.duration !== is?.clip.duration;

/** It lies elsewhere in the picture, and as long as before. */
export const isMoved = (change: Change): boolean =>
  !isCut(change) &&
  (['transform', 'kf', 'follow'] as const).some(
    (field) => !isSame(change.was!.clip[field], change.is!.clip[field]),
  );

const rowOf = ({ trackId }: Placed): number => S.project.tracks.findIndex(({ id }) => id === trackId);

/**
 * Whether the user himself has changed a censor: he held it when it moved in time, and saw it when it moved in the
 * picture. All others gave way, closed up, or took over what the panel had changed in one of them.
 */
export function isByHand(change: Change, held: readonly Clip[]): boolean {
  const { id, was, is } = change;
  if (!was) return true;
  if (!is) return !isFilmLeft();
  if (isRestacked(change)) return true;
  // Who puts a censor behind others may not see that its film is one of them.
  if (rowOf(is) > rowOf(was)) return false;
  const isHeld = held.some((clip) => clip.id === id);
  if (isSame({ ...was.clip, start: 0 }, { ...is.clip, start: 0 })) return isHeld && !isFilmLeft();
  return isHeld || !isMoved(change) || isActive(is.clip, timeSeen());
}
