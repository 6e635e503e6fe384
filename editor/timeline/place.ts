// Puts media from the library on the timeline.
import type { Clip, MediaItem, TimelineTrack } from '../model/types';

export interface InsertOptions {
  /** False: into free space, nothing is moved. */
  ripple?: boolean;
}

export function insertMedia(
  _item: MediaItem,
  _track: TimelineTrack,
  _time: number,
  _options?: InsertOptions,
): void {
  // not built yet
}

export function dblclickMedia(_item: MediaItem | undefined): Clip | undefined {
  // not built yet
  return undefined;
}
