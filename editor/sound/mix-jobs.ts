// Which clips sound in the film, and what of each lies in the stretch that is mixed.
import { endOf, inAfter } from '../model/clip-span';
import { toAbs } from '../model/compound';
import { S } from '../model/s';
import type { Clip, TimelineTrack } from '../model/types';
import { hasSound } from './clip-sound';

export interface AudioJob {
  /** A child of a compound clip as it would lie on the timeline, cut to what the compound plays of it. */
  clip: Clip;
  /** The same clip not cut, for the fades at its own edges. */
  uncut: Clip;
  /** Seconds on the timeline. */
  start: number;
  duration: number;
}

/** Seconds; less of a child isn't worth a place in the mix. */
const TOO_SHORT = 0.001;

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
      if (duration <= TOO_SHORT) return [];
      const cut = { ...whole, start, duration, in: inAfter(whole, start - whole.start) };
      return _collectAudioJobs(cut, track, offset, whole);
    });
  const isHeard = !track.muted && !clip.detached && clip.volume !== 0 && hasSound(S.mediaById(clip.mediaId));
  return isHeard ? [{ clip, uncut, start: clip.start + offset, duration: clip.duration }] : [];
}
