// How movements in widgets speed up and slow down; `x` is held to 0..1.
import { clamp } from '../../base/values/numbers';
import { TEASE } from '../../preview/transitions/tools/easing';

export const ease = (x: number): number => TEASE.inOutCubic(clamp(x, 0, 1));

/** Rises past 1 and settles there. */
export const outBack = (x: number): number => TEASE.outBack(clamp(x, 0, 1));
