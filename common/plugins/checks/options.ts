// Checks what a choice in a widget's panel offers.
import { own } from '../../records';
import type { ChoiceOption, OptionsFrom } from '../definition';
import { isGiven, isKey, isText } from '../patterns';
import { nazwaWJezykach } from '../texts';

export const OPTIONS_MAX = 60;

/** From a value alone, or from a list of it and its label; null when the value is no text of so many characters. */
export function optionOf(entry: unknown, most: number): ChoiceOption | null {
  const [value, label]: unknown[] = Array.isArray(entry) ? entry : [entry];
  return isText(value, most) ? [value, nazwaWJezykach(label, 80) ?? { pl: value }] : null;
}

/** Options that the items of a list parameter add. */
export function sprawdzOptionsFrom(value: unknown, at: string, bledy: string[]): OptionsFrom | null {
  if (!isGiven(value)) return null;
  const [param, item, label = item] = ['param', 'value', 'label'].map((key) => own(value, key) ?? undefined);
  if (isKey(param) && isKey(item) && isKey(label)) return { param, value: item, label };
  bledy.push(`${at}.optionsFrom: { param, value, label? } — klucze parametru i pól listy`);
  return null;
}
