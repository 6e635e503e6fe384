// How a clip's colours are mixed with what lies below it.
import { camelCase, entries, finder, type CatalogueRow } from '../catalogue';

const ICONS = {
  normal: '⬜',
  multiply: '⬛',
  screen: '🔳',
  overlay: '🌗',
  'soft-light': '🕯️',
  'hard-light': '💡',
  'color-dodge': '🔆',
  'color-burn': '🌑',
  darken: '🌚',
  lighten: '🌝',
  lighter: '➕',
  difference: '🔀',
  exclusion: '🔃',
  hue: '🎨',
  saturation: '🌈',
  color: '🖌️',
  luminosity: '⚪',
};

/** Every id but "normal" is a composite operation of the drawing surface. */
export const blends: readonly CatalogueRow[] = entries(ICONS).map(([id, ico]) => ({
  id,
  ico,
  nameKey: `blend.${id === 'lighter' ? 'add' : camelCase(id)}` as const,
}));

export const blendById = finder(blends);

/** Null when the clip simply covers what lies below. */
export const blendOp = (id: string): GlobalCompositeOperation | null =>
  id !== 'normal' && blendById(id) ? (id as GlobalCompositeOperation) : null;
