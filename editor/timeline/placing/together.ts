// Puts several new clips on the tracks at once, so that they stay in step.
import { OVERLAP_TOLERANCE } from '../../model/tracks/no-overlap';
import type { ClipEntry } from '../../model/types';
import { _resolvedStart, makeRoom } from './overlap';
import { addClip } from './track-clips';

const inOrder = (entries: readonly ClipEntry[]): ClipEntry[] =>
  entries.toSorted((a, b) => a.clip.start - b.clip.start);

/**
 * Adds clips to their tracks so that the earliest begins at `time` and all keep their distances. What lies in their
 * places moves behind them with all that follows, on each of their tracks by itself; nothing is cut.
 *
 * The clips are on no track yet, and no two lie on each other. The caller holds the edit.
 */
export function insertTogether(entries: readonly ClipEntry[], time: number): void {
  const clips = inOrder(entries);
  const from = clips[0].clip.start;
  for (const { clip, track } of clips) {
    clip.start = time + (clip.start - from);
    makeRoom(track, clip);
  }
  for (const { clip, track } of clips) addClip(track, clip);
}

/**
 * As `insertTogether`, but what begins before the clips stays: where the first one of a track would come into the middle
 * of another clip, all of them wait for its end. Answers when the earliest begins.
 */
export function placeTogether(entries: readonly ClipEntry[], time: number): number {
  const clips = inOrder(entries);
  const from = clips[0].clip.start;
  const firsts = clips.filter(({ track }, i) => clips.findIndex((entry) => entry.track === track) === i);
  const freeFrom = (start: number): number =>
    Math.max(
      ...firsts.map(({ clip, track }) => {
        const later = clip.start - from;
        return _resolvedStart(track, clip, start + later) - later;
      }),
    );
  let start = time;
  // The wait for one clip may bring a first one into the middle of the next.
  for (let free = freeFrom(start); free > start + OVERLAP_TOLERANCE; free = freeFrom(start)) start = free;
  insertTogether(entries, start);
  return start;
}
