// Holds data from outside, like a project file, to the types that the program expects.
import { _plain, convert, isRecord } from '../../common/records';
import { deepClone } from '../base/values/deep-clone';

export { isRecord, UNSAFE_KEYS } from '../../common/records';

type Fields = Record<string, unknown>;

function coerce(template: unknown, stored: unknown): unknown {
  if (template === null) return _plain(stored);
  if (typeof template === 'boolean') return Boolean(stored);
  if (Array.isArray(template)) return Array.isArray(stored) ? _plain(stored) : template;
  if (typeof template === 'object') {
    if (!isRecord(stored)) return deepClone(template);
    const known = template as Fields;
    const result = convert(stored, (key, value) =>
      Object.hasOwn(known, key) ? coerce(known[key], value) : _plain(value),
    );
    for (const key of Object.keys(known))
      if (!Object.hasOwn(result, key)) result[key] = deepClone(known[key]);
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
