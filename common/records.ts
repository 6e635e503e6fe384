// Records from outside, like project files and plugin packages, whose keys somebody else has chosen.

type Fields = Record<string, unknown>;

/** Could reach what all records share. */
export const UNSAFE_KEYS: ReadonlySet<string> = new Set(['__proto__', 'constructor', 'prototype']);

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Only a record's own fields count: "toString" and "constructor" would find something in every record. */
export const own = (record: unknown, key: string): unknown =>
  isRecord(record) && Object.hasOwn(record, key) ? record[key] : undefined;

/** What `field` makes of each value, without those that it makes undefined and without the unsafe keys. */
export function convert(record: object, field: (key: string, value: unknown) => unknown): Fields {
  const result: Fields = {};
  for (const [key, value] of Object.entries(record)) {
    const kept = UNSAFE_KEYS.has(key) ? undefined : field(key, value);
    if (kept !== undefined) result[key] = kept;
  }
  return result;
}

/** What JSON can hold, without the unsafe keys; everything else is undefined. What lies more than `depth` levels down is null. */
export function _plain(value: unknown, depth = Infinity): unknown {
  if (depth < 0) return null;
  if (typeof value === 'number') return Number.isFinite(value) ? value : 0;
  if (typeof value === 'string' || typeof value === 'boolean' || value === null) return value;
  if (Array.isArray(value))
    return value.map((item) => _plain(item, depth - 1)).filter((item) => item !== undefined);
  return typeof value === 'object' ? convert(value, (_, item) => _plain(item, depth - 1)) : undefined;
}
