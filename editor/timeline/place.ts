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

export function insertMediaAt(_item: MediaItem, _time: number): void {
  // not built yet
}

export function insertOverlayAt(_item: MediaItem, _time: number): void {
  // not built yet
}

export function appendMedia(_item: MediaItem): void {
  // not built yet
}
