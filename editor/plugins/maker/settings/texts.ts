// Values and lists as they are typed into the settings of a widget.
import type { LocalText, MapValue } from '../../../../common/bridge';
import { shortened } from '../../../../common/file-names';

/** Whoever makes a widget writes in one language; translations come later. */
export const _tekstNaNazwe = (text: string, most = 80): LocalText => ({ pl: shortened(text, most) });

const NUMBER = /^-?\d+(?:[.,]\d+)?$/;

/** "0,5" is a number, as Poles and Spaniards write it. */
export const numberOrText = (text: string): number | string =>
  NUMBER.test(text.trim()) ? Number(text.replace(',', '.')) : text;

const valueOrSwitch = (text: string): MapValue =>
  text === 'true' || text === 'false' ? text === 'true' : numberOrText(text);

/** "a, b; c" in its parts, without empty ones. */
export const parts = (text: string, mark: string | RegExp): string[] =>
  text
    .split(mark)
    .map((part) => part.trim())
    .filter(Boolean);

export const _lista = (text: string): (number | string)[] => parts(text, /[;,]/).map(numberOrText);

/** Not the one in "0,5". */
export const COMMA = /,(?!\d+\s*(?:,|$))/;

/** "name=value, …": what lacks a name or a value is left out. */
export const pairs = (text: string, mark: string | RegExp): Record<string, MapValue> =>
  Object.fromEntries(
    parts(text, mark).flatMap((part) => {
      const [name, value] = part.split('=').map((half) => half.trim());
      return name && value ? [[name, valueOrSwitch(value)]] : [];
    }),
  );

export const pairsText = (values: Record<string, unknown>, mark: string): string =>
  Object.entries(values)
    .map(([name, value]) => `${name}=${String(value)}`)
    .join(`${mark} `);
