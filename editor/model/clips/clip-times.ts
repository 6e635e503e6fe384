// Times within a clip (keyframes, events of widgets and the like), which follow when it is cut or runs faster.
import type { Clip, Keyframe } from '../types';

/** Who keeps times in a clip besides its keyframes says how they follow; all count in seconds from the clip's start. */
export interface ClipTimes {
  /** The clip was cut `cut` seconds after the start of `left`; both still hold all times. */
  split(left: Clip, right: Clip, cut: number): void;
  /** The clip's start moved by `delta` seconds and its material stayed where it was. */
  shift(clip: Clip, delta: number): void;
  /** The clip now runs `factor` times as long. Another may share its records: those that change must be new ones. */
  scale(clip: Clip, factor: number): void;
}

const owners: ClipTimes[] = [];

export const registerClipTimes = (owner: ClipTimes): void => void owners.push(owner);

export const splitTimes = (left: Clip, right: Clip, cut: number): void =>
  owners.forEach((owner) => owner.split(left, right, cut));

export const shiftTimes = (clip: Clip, delta: number): void =>
  owners.forEach((owner) => owner.shift(clip, delta));

export const toMilliseconds = (seconds: number): number => Math.round(seconds * 1000) / 1000;

/** Keyframes and other times follow when the clip runs `factor` times as long; its records may be another's too. */
export function scaleTimes(clip: Clip, factor: number): void {
  const lists = Object.entries(clip.kf ?? {});
  const scaled = (key: Keyframe): Keyframe => ({ ...key, t: toMilliseconds(key.t * factor) });
  clip.kf = Object.fromEntries(lists.map(([property, keys]) => [property, keys.map(scaled)]));
  owners.forEach((owner) => owner.scale(clip, factor));
}
