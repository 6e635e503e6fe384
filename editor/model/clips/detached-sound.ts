// Knows the sound of a video that was put on a track of its own.
import type { Clip } from '../types';

/** Seconds by which a sound may lie off the video that it was detached from. */
const SAME_PLACE = 0.002;

const materialStart = (clip: Clip): number => clip.start - clip.in;

export const isSoundOf = (video: Clip, clip: Clip): boolean =>
  video.detached &&
  clip.audioOnly &&
  clip.mediaId === video.mediaId &&
  Math.abs(materialStart(clip) - materialStart(video)) < SAME_PLACE;

/** Whether the other clip must stay in step with this one: it's of its group, or its detached sound. */
export const goesWith = (clip: Clip, other: Clip): boolean =>
  (!!clip.groupId && other.groupId === clip.groupId) || isSoundOf(clip, other);
