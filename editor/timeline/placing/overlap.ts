// Where a clip may lie: free places, neighbours, the length of its source.
import { endOf, reversedFile, stabilisedFile, type Span } from '../../model/clips/clip-span';
import { OVERLAP_TOLERANCE } from '../../model/tracks/no-overlap';
import { S } from '../../model/s';
import type { Clip, MediaItem, TimelineTrack, TrackType } from '../../model/types';
import { mediaOf } from '../../playback/frames';
import { layers } from '../kinds';

/** Rounding apart, whether the clip begins at `time` or later. */
export const startsFrom = (clip: Clip, time: number): boolean => clip.start >= time - OVERLAP_TOLERANCE;

/** Whether the clip runs across `time`; `margin` seconds at its edges don't count. */
export const straddles = (clip: Clip, time: number, margin = OVERLAP_TOLERANCE): boolean =>
  clip.start < time - margin && endOf(clip) > time + margin;

const others = (track: TimelineTrack, clip: Span): Clip[] =>
  track.clips.filter((other) => other !== clip).sort((a, b) => a.start - b.start);

/** Moves the clip right until it overlaps no other; the caller holds the edit. */
export function resolveOverlap(track: TimelineTrack, clip: Span): void {
  for (const other of others(track, clip)) {
    if (S.overlaps(clip.start, endOf(clip), other)) clip.start = endOf(other);
  }
}

/** Keeps the clip in its place and moves what follows on its track; the caller holds the edit. */
export function resolveOverlapRipple(track: TimelineTrack, clip: Clip): void {
  clip.start = _resolvedStart(track, clip, clip.start);
  makeRoom(track, clip);
}

/** Moves what lies in the clip's place right, and all that follows on the track by the same time. */
export function makeRoom(track: TimelineTrack, clip: Span): void {
  const following = others(track, clip).filter((other) => endOf(other) > clip.start + OVERLAP_TOLERANCE);
  if (following.length === 0) return;
  const missing = endOf(clip) - following[0].start;
  if (missing <= OVERLAP_TOLERANCE) return;
  for (const other of following) other.start += missing;
}

/** Where `resolveOverlapRipple` would put the clip: behind a clip in whose middle it would start. */
export function _resolvedStart(track: TimelineTrack, clip: Span, start: number): number {
  let free = Math.max(0, start);
  for (const other of others(track, clip)) if (straddles(other, free)) free = endOf(other);
  return free;
}

/** How far the clip's edges can go without touching its neighbours. */
export function trimBounds(track: TimelineTrack, clip: Clip): { minStart: number; maxEnd: number } {
  let minStart = 0;
  let maxEnd = Infinity;
  for (const other of others(track, clip)) {
    if (endOf(other) <= clip.start + OVERLAP_TOLERANCE) minStart = Math.max(minStart, endOf(other));
    else if (startsFrom(other, endOf(clip))) maxEnd = Math.min(maxEnd, other.start);
  }
  return { minStart, maxEnd };
}

export function _compatible(clip: Clip, track: TimelineTrack): boolean {
  return trackTypesFor(clip).includes(track.type);
}

/** The kinds of track that it may lie on; none for one whose file isn't in the project. */
export function trackTypesFor(clip: Clip): TrackType[] {
  const types = usualTypesFor(clip);
  return layers.nameOf(clip) !== null && types.some((type) => type !== 'audio') ? ['text', 'video'] : types;
}

function usualTypesFor(clip: Clip): TrackType[] {
  if (['text', 'censor', 'pwidget', 'logic'].includes(clip.type)) return ['text'];
  if (clip.type === 'shape') return ['text', 'video'];
  if (clip.type === 'bg' || S.isCompound(clip)) return ['video'];
  if (clip.audioOnly) return ['audio'];
  const media = mediaOf(clip);
  if (!media) return [];
  return media.type === 'audio' ? ['audio'] : ['video'];
}

/** Plays from a working file, which holds only the clip's own section of its source. */
export const _roboczy = (clip: Clip): boolean => Boolean(stabilisedFile(clip) ?? reversedFile(clip));

/** Seconds that the clip's source lasts; no end when that isn't known. */
export function srcLen(clip: Clip, media: MediaItem | undefined): number {
  const lengths = [stabilisedFile(clip)?.srcDur, reversedFile(clip)?.srcDur, media?.duration];
  return lengths.find((seconds) => seconds !== undefined && seconds > 0) ?? Infinity;
}

export const _nowaSciezka = S.nextTrack;
