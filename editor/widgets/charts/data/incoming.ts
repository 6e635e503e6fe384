// Writes the figures of a table that comes in so that nobody misreads them: "1,234" isn't the same number everywhere.
import { I18N } from '../../../i18n/i18n';
import { _split, changeValues, separatorIn } from './cells';
import { GROUPS, groupSign, type Sign } from './numbers';

/** What stands between thousands where each language is spoken. In Polish it's a blank, which no decimals have. */
const USUAL: Record<string, Sign | undefined> = { en: ',', es: '.' };

/** For a table that doesn't tell; numbers in cells between commas have decimal points everywhere. */
export const usualIn = (text: string): Sign | undefined =>
  separatorIn(text) === ',' ? undefined : USUAL[I18N.lang];

/** The part of a text that comes in, without signs between thousands. Where the table doesn't tell, the language does. */
export function withPlainFigures(text: string, from = 0, to = text.length): string {
  const sign = groupSign(_split(text), usualIn(text));
  if (!sign) return text.slice(from, to);
  const isIn = (place: number): boolean => from <= place && place < to;
  const plain = changeValues(text, (value, at) =>
    value.replace(GROUPS[sign], (mark, i: number) => (isIn(at + i) ? '' : mark)),
  );
  return plain.slice(from, plain.length - (text.length - to));
}
