// Writes bound values into the fields of a layer's clip.
import { UNSAFE_KEYS } from '../../../common/records';
import { _coerce } from '../../model/coerce';

type Fields = Record<string, unknown>;

/** Makes the field, and the records on the way to it, where there are none. */
export function setPath(record: object, path: string, value: unknown): void {
  const way = path.split('.');
  if (way.some((key) => UNSAFE_KEYS.has(key))) return;
  const last = way.pop()!;
  let holder = record as Fields;
  for (const key of way) {
    const next = Object.hasOwn(holder, key) ? holder[key] : null;
    holder = (typeof next === 'object' && next !== null ? next : (holder[key] = {})) as Fields;
  }
  holder[last] = value;
}

/** A text as short as it can be: 2.5, 0.333, 7. */
export const shortNumber = (n: number): string => String(Math.round(n * 1000) / 1000);

/** "0" and "false" come from texts of parameters and lists. */
export const isTrue = (value: unknown): boolean => Boolean(value) && value !== '0' && value !== 'false';

/** The value with the type that the field has now. */
export function _dopasuj(current: unknown, value: unknown): unknown {
  if (typeof current === 'boolean') return isTrue(value);
  if (typeof current === 'string') {
    if (typeof value === 'number') return shortNumber(value);
    return typeof value === 'boolean' ? String(Number(value)) : value;
  }
  return typeof current === 'number' ? _coerce(current, value) : value;
}
