// How a playing player is brought back to the clock: by a little more or less speed, or by a jump.
import { clamp } from '../base/values/numbers';

/** The speeds at which the browser plays. */
const SLOWEST = 0.0625;
const FASTEST = 16;

/** Seconds off the clock beyond which a player jumps. */
const JUMP_FROM = { fresh: 0.06, silent: 0.12, heard: 0.5 };
/** Milliseconds between two jumps: heavy films would do nothing but jump. */
const JUMP_GAP = { fresh: 120, settled: 400 };
/** What a second of drift changes in the speed, and the most that is changed: sound must not change its pitch. */
const CORRECTION = { silent: { factor: 0.8, most: 0.25 }, heard: { factor: 0.35, most: 0.04 } };

export interface Course {
  /** Seconds that the player is ahead of the clock. */
  drift: number;
  /** The clip has just come in. */
  isFresh: boolean;
  /** A picture whose sound comes from another player. */
  isSilent: boolean;
  isSeeking: boolean;
  /** Milliseconds since the last jump. */
  sinceJump: number;
}

/** Whether the player jumps to its time, and the factor to its own speed. */
export function steer({ drift, isFresh, isSilent, isSeeking, sinceJump }: Course): {
  jump: boolean;
  factor: number;
} {
  const kind = isSilent ? 'silent' : 'heard';
  const isFar = Math.abs(drift) > JUMP_FROM[isFresh ? 'fresh' : kind];
  if (isFar && !isSeeking && sinceJump > JUMP_GAP[isFresh ? 'fresh' : 'settled'])
    return { jump: true, factor: 1 };
  const { factor, most } = CORRECTION[kind];
  return { jump: false, factor: 1 + clamp(-drift * factor, -most, most) };
}

export const playableSpeed = (speed: number): number => clamp(speed, SLOWEST, FASTEST);
