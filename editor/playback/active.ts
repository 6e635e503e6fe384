// Which clips play at a time, and which are about to.
import { endOf, inAfter, isActive } from '../model/clips/clip-span';
import { toAbs } from '../model/clips/compound';
import { S } from '../model/s';
import type { Clip, ClipEntry, TimelineTrack } from '../model/types';
import { layered } from '../preview/kinds';
import { Transitions } from '../preview/transitions/transitions';
import { AudioEng } from '../sound/audio-eng';

/** The source second that a clip shows at a time of the timeline. */
export const sourceTime = (clip: Clip, time: number): number => inAfter(clip, time - clip.start);

/** At a time of the timeline, with fades. */
export const loudness = (clip: Clip, track: TimelineTrack, time: number): number =>
  AudioEng.gainFor(clip, track) * AudioEng.fadeMul(clip, time - clip.start);

/** All that has players of its own: the clips inside a compound clip, and the films inside a widget. */
export function partsOf(clip: Clip): Clip[] {
  const clips = S.isCompound(clip) ? clip.children.map((child) => toAbs(clip, child)) : [clip];
  return clips.flatMap((part) => [part, ...(layered.get(part.type)?.slotChildren(part) ?? [])]);
}

/** All that may sound or show at a time; hidden tracks sound, and muted ones play silently. */
export const _activeAV = (time: number): ClipEntry[] =>
  S.project.tracks.flatMap((track) =>
    track.clips
      .filter((clip) => isActive(clip, time))
      .flatMap(partsOf)
      .filter((part) => isActive(part, time))
      .map((clip) => ({ clip, track })),
  );

/** What begins within the next `seconds`, and when: a clip inside a compound clip not before the compound. */
export function beginningSoon(time: number, seconds: number): (ClipEntry & { at: number })[] {
  const isSoon = (at: number): boolean => time < at && at <= time + seconds;
  return S.project.tracks.flatMap((track) =>
    track.clips
      .filter((clip) => clip.start <= time + seconds && time < endOf(clip))
      .flatMap((clip) =>
        partsOf(clip)
          .map((part) => ({ clip: part, track, at: Math.max(part.start, clip.start) }))
          .filter(({ clip: part, at }) => isSoon(at) && at < Math.min(endOf(part), endOf(clip))),
      ),
  );
}

/** Clips that a transition still shows after their end, with the time to show. */
export const _transitionTails = (time: number): { clip: Clip; t: number }[] =>
  Transitions.activeAt(time)
    .filter(({ a }) => !S.isCompound(a) && time >= endOf(a) && S.mediaById(a.mediaId)?.type === 'video')
    .map(({ a }) => ({ clip: a, t: Transitions.tailTime(a, time) }));
