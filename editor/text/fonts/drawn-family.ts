// The font families that are drawn for the name in a record. Presets name fonts of Windows; where one isn't
// installed, a similar one stands in.
import { EMOJI_FONTS } from '../../preview/particles/glyphs';
import { HEAVY, MONO, SERIF } from './files';

/** The font of emoji stickers. */
export const EMOJI_FONT = 'Segoe UI Emoji';

/** Its faces stand in the page's styles. */
export const INTERFACE_FONT = 'Inter Variable';

/** Other fonts of the computer may have mere outlines of emoji. */
export const COLOURED = 'Coloured emoji';

const SANS = `"${INTERFACE_FONT}", "${COLOURED}", sans-serif`;
const BLACK = `"${HEAVY}", ${SANS}`;
const ROMAN = `"${SERIF}", "${COLOURED}", serif`;
const HAND = `Caveat, ${SANS}`;
const TYPED = `"${MONO}", "${COLOURED}", monospace`;

/** In the order of lists. */
const WINDOWS_FONTS = new Map([
  ['Arial', SANS],
  ['Arial Black', BLACK],
  ['Arial Narrow', SANS],
  ['Bahnschrift', SANS],
  ['Book Antiqua', ROMAN],
  ['Calibri', SANS],
  ['Cambria', ROMAN],
  ['Candara', SANS],
  ['Comic Sans MS', `Bangers, ${SANS}`],
  ['Consolas', TYPED],
  ['Constantia', ROMAN],
  ['Corbel', SANS],
  ['Courier New', TYPED],
  ['Franklin Gothic Medium', SANS],
  ['Gabriola', ROMAN],
  ['Garamond', ROMAN],
  ['Georgia', ROMAN],
  ['Impact', `Anton, ${SANS}`],
  ['Ink Free', HAND],
  ['Lucida Console', TYPED],
  ['Lucida Handwriting', `Pacifico, ${SANS}`],
  ['Lucida Sans', SANS],
  ['MV Boli', HAND],
  ['Palatino Linotype', ROMAN],
  ['Segoe Print', HAND],
  ['Segoe Script', HAND],
  ['Segoe UI', SANS],
  ['Segoe UI Black', BLACK],
  ['Sitka Text', ROMAN],
  ['Tahoma', SANS],
  ['Times New Roman', ROMAN],
  ['Trebuchet MS', SANS],
  ['Verdana', SANS],
]);

export const WINDOWS_FAMILIES = [...WINDOWS_FONTS.keys()];

/** For canvas fonts and styles: the family in quotes, then what stands in where it isn't installed. */
export function drawnFamily(name: string): string {
  if (name === EMOJI_FONT) return EMOJI_FONTS;
  return `"${name.replace(/["\\\p{Cc}]/gu, '')}", ${WINDOWS_FONTS.get(name) ?? SANS}`;
}
