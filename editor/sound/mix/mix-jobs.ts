// Which clips sound in the film, and what of each lies in the stretch that is mixed.
import { hasSound } from '../../media/kinds';
import { endOf, inAfter } from '../../model/clips/clip-span';
import { toAbs } from '../../model/clips/compound';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';

export interface AudioJob {
  /** A child of a compound clip as it would lie on the timeline, cut to what the compound plays of it. */
  clip: Clip;
  /** The same clip not cut, for the fades at its own edges. */
  uncut: Clip;
  /** Seconds on the timeline. */
  start: number;
  duration: number;
}

/** What of a job lies in the range that is mixed. */
export interface JobPart {
  /** Second of the mix at which it begins. */
  from: number;
  /** Seconds of the clip's source. */
  a: number;
  b: number;
  speed: number;
  /** Seconds since the uncut clip's start. */
  age: number;
}

/** Seconds that a compound clip must show of a child for it to be heard. */
const SHORTEST_CHILD = 0.001;
/** Seconds of the source that are worth fetching. */
const SHORTEST_PART = 0.01;

/** Unless its track is muted. */
export const isHeard = ({ mediaId, detached, volume }: Clip): boolean =>
  hasSound(S.mediaById(mediaId)) && !detached && volume !== 0;

/** All sounding clips of the project. */
export const mixJobs = (): AudioJob[] =>
  S.project.tracks.flatMap((track) => track.clips.flatMap((clip) => _collectAudioJobs(clip, track)));

/** The sounding clips in a clip of a track, `offset` seconds later than they lie there. */
export function _collectAudioJobs(
  clip: Clip,
  track: TimelineTrack,
  offset = 0,
  uncut: Clip = clip,
): AudioJob[] {
  if (S.isCompound(clip))
    return clip.children.flatMap((child) => {
      const whole = toAbs(clip, child);
      const start = Math.max(whole.start, clip.start);
      const duration = Math.min(endOf(whole), endOf(clip)) - start;
      if (duration <= SHORTEST_CHILD) return [];
      const cut = { ...whole, start, duration, in: inAfter(whole, start - whole.start) };
      return _collectAudioJobs(cut, track, offset, whole);
    });
  if (track.muted || !isHeard(clip)) return [];
  return [{ clip, uncut, start: clip.start + offset, duration: clip.duration }];
}

/** Null when nothing of the job is heard in the `length` seconds from `rangeStart` on. */
export function partInRange(
  { clip, uncut, start, duration }: AudioJob,
  rangeStart: number,
  length: number,
): JobPart | null {
  const speed = clip.speed || 1;
  const begin = start - rangeStart;
  const from = Math.max(0, begin);
  const a = (clip.in || 0) + (from - begin) * speed;
  const b = a + (Math.min(length, begin + duration) - from) * speed;
  const age = from - begin + clip.start - uncut.start;
  return clip.freeze || b - a <= SHORTEST_PART ? null : { from, a, b, speed, age };
}
