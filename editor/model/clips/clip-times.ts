// Times within a clip (keyframes, events of widgets and the like), which follow when it is cut or runs faster.
import type { Clip, Keyframe } from '../types';

/** Who keeps times in a clip besides its keyframes says how they follow; all count in seconds from the clip's start. */
export interface ClipTimes {
  /** The clip was cut `cut` seconds after the start of `left`; both still hold all times. */
  split(left: Clip, right: Clip, cut: number): void;
  /** The clip's start moved by `delta` seconds and its material stayed where it was. */
  shift(clip: Clip, delta: number): void;
  /** What was at `t` is at `moved(t)` now. Another clip may share the records: those that change must be new ones. */
  move?(clip: Clip, moved: (t: number) => number): void;
  /** The clip now runs `factor` times as long, and so do lengths within it; its times have moved already. */
  scale?(clip: Clip, factor: number): void;
  /** Whether the clip is as long as the film under it, rather than having a length of its own. */
  isFilmLong?(clip: Clip): boolean;
}

const owners: ClipTimes[] = [];

export const registerClipTimes = (owner: ClipTimes): void => void owners.push(owner);

export const splitTimes = (left: Clip, right: Clip, cut: number): void =>
  owners.forEach((owner) => owner.split(left, right, cut));

export const shiftTimes = (clip: Clip, delta: number): void =>
  owners.forEach((owner) => owner.shift(clip, delta));

export const toMilliseconds = (seconds: number): number => Math.round(seconds * 1000) / 1000;

/** Moves keyframes and other times of the clip, whose records may be another's too. */
export function moveTimes(clip: Clip, moved: (t: number) => number): void {
  const lists = Object.entries(clip.kf ?? {});
  const movedKey = (key: Keyframe): Keyframe => ({ ...key, t: moved(key.t) });
  clip.kf = Object.fromEntries(lists.map(([property, keys]) => [property, keys.map(movedKey)]));
  owners.forEach((owner) => owner.move?.(clip, moved));
}

/** As `moveTimes`, for a clip that runs `factor` times as long. */
export function scaleTimes(clip: Clip, factor: number): void {
  moveTimes(clip, (t) => toMilliseconds(t * factor));
  owners.forEach((owner) => owner.scale?.(clip, factor));
}

export const isFilmLong = (clip: Clip): boolean => owners.some((owner) => owner.isFilmLong?.(clip));
