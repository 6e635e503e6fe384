// Holds data from outside, like a project file, to the types that the program expects.
import { U } from '../base/u';

type Fields = Record<string, unknown>;

/** Could reach what all records share. */
export const UNSAFE_KEYS = new Set(['__proto__', 'constructor', 'prototype']);

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function convert(record: object, field: (key: string, value: unknown) => unknown): Fields {
  const result: Fields = {};
  for (const [key, value] of Object.entries(record)) {
    const kept = UNSAFE_KEYS.has(key) ? undefined : field(key, value);
    if (kept !== undefined) result[key] = kept;
  }
  return result;
}

/** What JSON can hold, without the unsafe keys; everything else is undefined. */
export function _plain(value: unknown): unknown {
  if (typeof value === 'number') return Number.isFinite(value) ? value : 0;
  if (typeof value === 'string' || typeof value === 'boolean' || value === null) return value;
  if (Array.isArray(value)) return value.map((item) => _plain(item)).filter((item) => item !== undefined);
  return typeof value === 'object' ? convert(value, (_, item) => _plain(item)) : undefined;
}

function coerce(template: unknown, stored: unknown): unknown {
  if (template === null) return _plain(stored);
  if (typeof template === 'boolean') return Boolean(stored);
  if (Array.isArray(template)) return Array.isArray(stored) ? _plain(stored) : template;
  if (typeof template === 'object') {
    if (!isRecord(stored)) return U.deepClone(template);
    const known = template as Fields;
    const result = convert(stored, (key, value) =>
      Object.hasOwn(known, key) ? coerce(known[key], value) : _plain(value),
    );
    for (const key of Object.keys(known))
      if (!Object.hasOwn(result, key)) result[key] = U.deepClone(known[key]);
    return result;
  }
  // A record may carry a `toString` that isn't a function: turning it into a text or number would throw.
  if (typeof stored === 'object' && stored !== null) return template;
  if (typeof template === 'string')
    return stored === null || stored === undefined ? template : String(stored);
  const number = Number(stored);
  return Number.isFinite(number) ? number : template;
}

/** The stored value in the template's shape: its fields all exist with its types, further ones stay as plain data. */
export const _coerce = <T>(template: T, stored: unknown): T => coerce(template, stored) as T;
