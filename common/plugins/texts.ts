// Texts that a plugin brings in one to three languages.
import { own } from '../records';
import type { LocalText } from './definition';
import { LANGUAGES } from './format';
import { isText } from './patterns';

/** What a new plugin is called in each language as long as the user gives it no name. */
export const DEFAULT_NAMES = ['Moje widżety', 'My widgets', 'Mis widgets'] as const;

/** Null when no language has a text that isn't blank and has at most so many characters. */
export function nazwaWJezykach(value: unknown, most: number): LocalText | null {
  const texts = typeof value === 'string' ? { pl: value } : value;
  const fitting = LANGUAGES.flatMap((language) => {
    const text = own(texts, language);
    return isText(text, most) && text.trim() ? [[language, text]] : [];
  });
  return fitting.length > 0 ? Object.fromEntries(fitting) : null;
}
