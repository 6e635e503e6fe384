// The three colours of graphic transitions: the look's own, or what the user chose for a clip.
import { parseColor } from '../../base/values/colours';
import type { Clip } from '../../model/types';
import { GRAPHIC } from './drawings/graphic';

type Colors = [string, string, string];

const GFX_COLORS: Colors = ['#ff2d55', '#ffd400', '#00d5b0'];

/** Of the graphic transitions that have others. */
const TR_COLOR_DEFAULTS = new Map<string, Colors>([['comicBurst', ['#e50914', '#ffd400', '#ffffff']]]);

/** The transition is drawn in colours that the user can choose. */
export const hasTrColors = (type: string): boolean => Object.hasOwn(GRAPHIC, type);

export const trDefaultColors = (type: string): Colors => [...(TR_COLOR_DEFAULTS.get(type) ?? GFX_COLORS)];

/** Those of the clip that carries the transition; what isn't a colour falls back by itself. */
export function trColors(clip: Clip, type: string): Colors {
  const chosen: unknown = clip.transition?.colors;
  const colors = trDefaultColors(type);
  if (!Array.isArray(chosen)) return colors;
  return colors.map((own, i) => {
    const color: unknown = chosen[i];
    // Surfaces want the "#" that `parseColor` does without.
    return typeof color === 'string' && parseColor(color) ? color.trim().replace(/^#?/, '#') : own;
  }) as Colors;
}
