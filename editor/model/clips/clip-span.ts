// Where a clip lies on the timeline, and what it plays there.
import type { Clip, MediaItem, StabilisedFile } from '../types';

/** The part of the timeline that a clip takes. */
export type Span = Pick<Clip, 'start' | 'duration'>;

export const endOf = ({ start, duration }: Span): number => start + duration;

/** A clip that ends at `time` is over by then. */
export const isActive = (clip: Span, time: number): boolean => clip.start <= time && time < endOf(clip);

/** Seconds before its end at which a clip or a film still shows its last picture. */
export const LAST_MOMENT = 0.001;

/** The source second that the clip plays `seconds` after its start. */
export const inAfter = (clip: Clip, seconds: number): number =>
  clip.freeze ? clip.in : clip.in + seconds * (clip.speed || 1);

/** The working files that the clip plays, the stabilised one made from the reversed one. */
export const stabilisedFile = (clip: Clip) => (clip.stabilized ? clip.stab : null);
export const reversedFile = (clip: Clip) => (clip.reversed ? clip.reverse : null);

/** Empty when the clip isn't stabilised, or its file only has smooth slow motion. */
export function strengthOf(clip: Clip): NonNullable<StabilisedFile['strength']> {
  const file = stabilisedFile(clip);
  return file ? (file.strength ?? 'std') : '';
}

/** Frames per second of smooth slow motion, 0 when off. */
export const smoothOf = (clip: Clip): number => stabilisedFile(clip)?.smooth || 0;

/** The second of the clip's media for one of the file that it plays, in which its `in` counts. */
export function mediaSecond(clip: Clip, played: number): number {
  // The stabilised file was made from the reversed one, so the way back goes through it first.
  const second = played + (stabilisedFile(clip)?.srcIn ?? 0);
  const reverse = reversedFile(clip);
  return reverse ? reverse.srcIn + Math.max(0, reverse.srcDur - second) : second;
}

/** The first and the last second of its media that the clip shows. */
export function shownSeconds(clip: Clip): [from: number, to: number] {
  const edges = [0, clip.duration].map((seconds) => mediaSecond(clip, inAfter(clip, seconds)));
  return [Math.min(...edges), Math.max(...edges)];
}

/** They play a file that holds just their own stretch, once it is made. */
export const hasWorkFile = ({ reversed, stabilized }: Clip): boolean => !!reversed || !!stabilized;

/** The file that the clip really plays, in whose seconds its `in` counts. */
export const playedFile = (clip: Clip, media: MediaItem): string =>
  (stabilisedFile(clip) ?? reversedFile(clip))?.path || media.playPath || media.path;
