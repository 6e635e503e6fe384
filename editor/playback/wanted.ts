// Which frames of which films are visible at a time.
import { endOf, LAST_MOMENT } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { Preview } from '../preview/preview';
import { Transitions } from '../preview/transitions/transitions';
import { sourceTime } from './active';

/** A clip and the second of its film that it must show. */
export interface Wanted {
  clip: Clip;
  media: MediaItem;
  t: number;
}

/** Missing files stay black. */
export function wantedAt(time: number): Wanted[] {
  const wanted: Wanted[] = [];
  Preview.forEachVisual(time, (clip, _track, parent) => {
    const media = S.mediaById(clip.mediaId);
    if (media?.type !== 'video' || media.missing) return;
    // Clips inside others stand on their last frame after their end.
    const shown = parent ? Math.min(time, endOf(clip) - LAST_MOMENT) : Transitions.tailTime(clip, time);
    wanted.push({ clip, media, t: sourceTime(clip, shown) });
  });
  return wanted;
}
