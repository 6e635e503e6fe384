// How strongly a motion effect or an overlay of a clip shows.
import { clamp } from '../../base/values/numbers';

/** 0..1: files may hold any number, and each more would be more particles. Clips of older projects may lack it. */
export const intensityOf = ({ intensity }: { intensity?: number | null }): number =>
  clamp(intensity ?? 0.5, 0, 1);
