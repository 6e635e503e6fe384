// Checks the file of a plugin's texts in one language.
import { isRecord, UNSAFE_KEYS } from '../../records';
import { isText } from '../patterns';

const KEYS_MAX = 3000;

/** The texts by their keys, without those that are refused; none when the file holds no record. */
export function sprawdzTlumaczenie(value: unknown): {
  tlumaczenie?: Record<string, string>;
  bledy: string[];
} {
  if (!isRecord(value)) return { bledy: ['to nie jest obiekt {klucz: tekst}'] };
  const entries = Object.entries(value);
  const bledy = entries.length > KEYS_MAX ? [`za dużo kluczy (najwyżej ${KEYS_MAX})`] : [];
  const tlumaczenie: Record<string, string> = {};
  for (const [key, text] of entries.slice(0, KEYS_MAX)) {
    if (UNSAFE_KEYS.has(key) || key.length > 100) continue;
    if (isText(text, 2000)) tlumaczenie[key] = text;
    else bledy.push(`klucz ${key.slice(0, 40)}: tekst do 2000 znaków`);
  }
  return { tlumaczenie, bledy };
}
