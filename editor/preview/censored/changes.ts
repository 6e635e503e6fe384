// Tells what an edit has changed, and which censors the user has changed by hand.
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

export const isShortened = ({ was, is }: Change): boolean =>
  !!was && !!is && is.clip.duration < was.clip.duration;

/** It only lies on another track. */
export const isRestacked = ({ was, is }: Change): boolean =>
  JSON.stringify(was?.clip) === JSON.stringify(is?.clip);

/** Nothing but this field is another one. */
const differOnlyIn = (field: 'start' | 'transform', one: Clip, other: Clip): boolean =>
  JSON.stringify(one[field]) !== JSON.stringify(other[field]) &&
  JSON.stringify({ ...one, [field]: null }) === JSON.stringify({ ...other, [field]: null });

/**
 * The changes of censors that the user has made himself: he held the censor when it moved in time, and saw it when it
 * moved in the picture. All others gave way, closed up, or took over what the panel had changed in one of them.
 */
export function madeByHand(changes: Change[], dragged: readonly Clip[]): Change[] {
  const censors = changes.filter(({ was, is }) => S.isCensor((is ?? was)!.clip));
  return censors.filter(({ id, was, is }) => {
    if (!was || !is) return true;
    if (differOnlyIn('start', was.clip, is.clip)) return dragged.some((clip) => clip.id === id);
    const isAlone = censors.length === 1;
    return isAlone || !differOnlyIn('transform', was.clip, is.clip) || isActive(is.clip, S.playhead);
  });
}
