// Times within a clip besides its keyframes (events of widgets and the like), which follow when it is cut.
import type { Clip } from '../types';

/** Who keeps times in a clip says how they follow; all times count in seconds from the clip's start. */
export interface ClipTimes {
  /** The clip was cut `cut` seconds after the start of `left`; both still hold all times. */
  split(left: Clip, right: Clip, cut: number): void;
  /** The clip's start moved by `delta` seconds and its material stayed where it was. */
  shift(clip: Clip, delta: number): void;
  /** The clip now runs `factor` times as long. */
  scale(clip: Clip, factor: number): void;
}

const owners: ClipTimes[] = [];

export const registerClipTimes = (owner: ClipTimes): void => void owners.push(owner);

export const splitTimes = (left: Clip, right: Clip, cut: number): void =>
  owners.forEach((owner) => owner.split(left, right, cut));

export const shiftTimes = (clip: Clip, delta: number): void =>
  owners.forEach((owner) => owner.shift(clip, delta));

export const scaleTimes = (clip: Clip, factor: number): void =>
  owners.forEach((owner) => owner.scale(clip, factor));
