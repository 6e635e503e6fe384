// The look of a text apart from its words and their place, and whether two looks are the same.
import { deepClone } from '../../base/values/deep-clone';
import type { Clip, TextData } from '../../model/types';
import { EMOJI_FONT } from '../fonts/drawn-family';
import { readText } from '../read';
import { STYLE_KEYS } from '../record';

/** What the text lacks is null. */
export const _styleOf = (text: Partial<TextData>): Partial<TextData> =>
  Object.fromEntries(STYLE_KEYS.map((key) => [key, deepClone(text[key] ?? null)]));

/** Equal for looks that are drawn alike, whatever their records leave out. */
export function _styleJSON(style: Partial<TextData>): string {
  const read = readText(style);
  const { reveal, light } = read;
  const values = {
    ...read,
    reveal: reveal.type === 'none' ? null : [reveal.type, reveal.duration, reveal.out],
    light: light.type === 'none' ? null : [light.type, light.color, light.period],
  };
  return JSON.stringify(STYLE_KEYS.map((key) => values[key]));
}

/** Emoji are stickers, and widgets have looks of their own. */
export const canRestyle = (clip: Clip): clip is Clip & { text: TextData } =>
  clip.type === 'text' && clip.text !== null && !clip.text.widget && clip.text.font !== EMOJI_FONT;
