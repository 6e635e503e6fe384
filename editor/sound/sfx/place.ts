// Puts sounds on the timeline where there is room for them; what lies there already stays as it is.
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { itemOf } from './library-item';
import { byId } from './list';

/** Where the user wants a sound. */
export interface Spot {
  time: number;
  /** Taken when the sound fits there. */
  trackId?: string;
}

/** A background begins softer than others. */
export const clipOf = (item: MediaItem, start: number, length: number): Clip => ({
  ...S.makeClip(item, start, length),
  volume: byId(item.sfxId ?? '')?.volume ?? 1,
});

/** Adds a clip on a free audio track, or on a new one; the caller holds the edit. */
function add(
  item: MediaItem,
  start: number,
  length: number,
  isPreferred: (track: TimelineTrack) => boolean,
): Clip {
  const { tracks } = S.project;
  const free = tracks.filter(
    (track) => track.type === 'audio' && S.takesClips(track) && S.isFree(track, start, length),
  );
  let track = free.find(isPreferred) ?? free[0];
  if (!track) {
    track = S.makeTrack('audio', 'SFX');
    tracks.push(track);
  }
  const clip = clipOf(item, start, length);
  track.clips.push(clip);
  S.sortTrack(track);
  return clip;
}

/** One undo step. `length` is in seconds. */
export function _place(item: MediaItem, length: number, spot: Spot = { time: S.playhead }): Clip {
  const clip = S.edit(() => add(item, spot.time, length, ({ id }) => id === spot.trackId));
  S.select([clip.id]);
  return clip;
}

/** The library's items of known effects, by their ids. */
async function itemsOf(ids: Iterable<string>): Promise<Map<string, MediaItem>> {
  const items = new Map<string, MediaItem>();
  for (const id of new Set(ids)) {
    const def = byId(id);
    const item = def && (await itemOf(def));
    if (item) items.set(id, item);
  }
  return items;
}

/**
 * Puts built-in effects at their seconds of the film, all in one undo step. Answers the new clips, without those of
 * unknown effects. Rejects, with nothing changed, when an effect can't be made.
 */
export async function placeAt(list: { id: string; time: number }[]): Promise<Clip[]> {
  const items = await Media.beforeEdit(itemsOf(list.map(({ id }) => id)));
  if (!items?.size) return [];

  return S.edit(() =>
    list.flatMap(({ id, time }) => {
      const item = items.get(id);
      if (!item) return [];
      return [add(item, Math.max(0, time), item.duration, ({ name }) => /sfx/i.test(name))];
    }),
  );
}
