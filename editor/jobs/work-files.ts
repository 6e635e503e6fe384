// What the working file of a stabilised clip holds.
import type { Clip, StabilisedFile } from '../model/types';

/** Empty when the clip isn't stabilised, or its file only has smooth slow motion. */
export const strengthOf = ({ stabilized, stab }: Clip): NonNullable<StabilisedFile['strength']> =>
  stabilized && stab ? (stab.strength ?? 'std') : '';

/** Frames per second of smooth slow motion, 0 when off. */
export const smoothOf = ({ stabilized, stab }: Clip): number => (stabilized && stab?.smooth) || 0;
