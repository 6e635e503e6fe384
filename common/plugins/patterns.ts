// What names, numbers and colours in a plugin look like.
import { UNSAFE_KEYS } from '../records';

/** Widgets. */
export const RE_ID = /^[a-z\d][a-z\d_-]{0,39}$/;
/** Parameters, fields of lists, outputs of logic. */
export const RE_KLUCZ = /^[A-Za-z]\w{0,39}$/;
/** Layers. */
export const RE_WARSTWA = /^[\w-]{1,40}$/;
/** "#rrggbb" or "#rrggbbaa". */
export const RE_KOLOR = /^#[\da-f]{6}(?:[\da-f]{2})?$/i;
/** A reversed domain name. */
export const RE_ID_PLUGIN = /^[a-z\d]+(?:-[a-z\d]+)*(?:\.[a-z\d]+(?:-[a-z\d]+)*){1,5}$/;
/** "1.0.0" */
export const RE_WERSJA = /^(?:0|[1-9]\d{0,3})\.(?:0|[1-9]\d{0,4})\.(?:0|[1-9]\d{0,5})$/;

export const isText = (value: unknown, most = 4000): value is string =>
  typeof value === 'string' && value.length <= most;

export const fits = (value: unknown, pattern: RegExp): value is string =>
  typeof value === 'string' && pattern.test(value);

export const isKey = (value: unknown): value is string => fits(value, RE_KLUCZ) && !UNSAFE_KEYS.has(value);

export const isColour = (value: unknown): value is string => fits(value, RE_KOLOR);

export const isNumber = (value: unknown): value is number => Number.isFinite(value);

/** The number within the limits; `usual` for what is none. */
export const numberIn = (min: number, value: unknown, max: number, usual: number): number =>
  isNumber(value) ? Math.min(max, Math.max(min, value)) : usual;

export const isGiven = (value: unknown): boolean => value !== undefined && value !== null;

/** A value from a package as messages name it. */
export const shown = (value: unknown): string =>
  (typeof value === 'string' ? value : (JSON.stringify(value) ?? '')).slice(0, 200);
