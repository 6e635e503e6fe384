// What a morph can be set to.
import { readColour } from '../../base/values/colours';
import { clamp } from '../../base/values/numbers';
import { readSettings } from '../core/kinds';
import type { WidgetSettings } from '../core/types';

/** Cells along each side of the grid on which it is computed. */
export const QUAL = [256, 384, 512, 768, 1024];

export const morphDefaults = () => ({
  /** Ids of library pictures. */
  imgA: null as string | null,
  imgB: null as string | null,
  /** "dissolve" leaves the shapes as they are. */
  mode: 'morph',
  ease: 'smooth',
  /** Seconds from the clip's start. */
  startAt: 0,
  stopAt: null as number | null,
  reverse: false,
  pingpong: false,
  /** px */
  size: 520,
  /** Cells of a grid of 512 over which the edge fades. */
  soft: 1,
  quality: 512,
  glow: false,
  glowColor: '#ffffff',
});
export type Morph = ReturnType<typeof morphDefaults>;

export function readMorph(stored: WidgetSettings): Morph {
  const missing = morphDefaults();
  const w = readSettings(missing, stored);
  return {
    ...w,
    size: clamp(w.size || missing.size, 60, 2000),
    soft: clamp(w.soft || missing.soft, 0.5, 12),
    quality: QUAL.includes(w.quality) ? w.quality : missing.quality,
    glowColor: readColour(w.glowColor, missing.glowColor),
  };
}
