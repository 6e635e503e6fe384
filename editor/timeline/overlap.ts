// Where a clip may lie: free places, neighbours, the length of its source.
import type { Clip, MediaItem, TimelineTrack, TrackType } from '../model/types';

/** Moves the clip right until it overlaps no other; the caller holds the edit. */
export function resolveOverlap(_track: TimelineTrack, _clip: Clip): void {
  // not built yet
}

/** Keeps the clip in its place and moves what follows on its track; the caller holds the edit. */
export function resolveOverlapRipple(_track: TimelineTrack, _clip: Clip): void {
  // not built yet
}

/** Where `resolveOverlapRipple` would put the clip. */
export function _resolvedStart(_track: TimelineTrack, _clip: Clip, start: number): number {
  // not built yet
  return start;
}

/** How far the clip's edges can go without touching its neighbours. */
export function trimBounds(_track: TimelineTrack, _clip: Clip): { minStart: number; maxEnd: number } {
  // not built yet
  return { minStart: 0, maxEnd: Infinity };
}

export function _compatible(_clip: Clip, _track: TimelineTrack): boolean {
  // not built yet
  return true;
}

/** Plays from a working file. */
export function _roboczy(_clip: Clip): boolean {
  // not built yet
  return false;
}

/** Seconds. */
export function srcLen(_clip: Clip, _media: MediaItem | undefined): number {
  // not built yet
  return Infinity;
}

/** A new track named by its kind and number, not in the project yet. */
export function _nowaSciezka(type: TrackType): TimelineTrack {
  // not built yet
  throw new Error(type);
}
