// Two clips of one track never overlap in time.
import { endOf } from '../clips/clip-span';
import { state } from '../state';
import type { Clip, TimelineTrack } from '../types';

/** Seconds by which clips may overlap and still only touch: what rounding leaves behind. */
export const OVERLAP_TOLERANCE = 1e-4;

/** Whether a stretch of the timeline, in seconds, overlaps the clip. */
export const overlaps = (start: number, end: number, clip: Clip): boolean =>
  start < endOf(clip) - OVERLAP_TOLERANCE && end > clip.start + OVERLAP_TOLERANCE;

/** Whether `length` seconds from `start` are free on the track. */
export const isFree = (track: TimelineTrack, start: number, length: number): boolean =>
  !track.clips.some((clip) => overlaps(start, start + length, clip));

/** Pushes overlapping clips right as far as needed, on all tracks that aren't locked; answers how many moved. */
export function enforceNoOverlap(): number {
  let moved = 0;
  for (const track of state.project?.tracks ?? []) {
    if (track.locked || track.clips.length < 2) continue;
    track.clips.sort((a, b) => a.start - b.start || a.duration - b.duration);
    let free = -Infinity;
    for (const clip of track.clips) {
      if (clip.start < free - OVERLAP_TOLERANCE) {
        clip.start = free;
        moved++;
      }
      free = endOf(clip);
    }
  }
  return moved;
}
