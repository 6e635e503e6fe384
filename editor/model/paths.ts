// Fields of records by their way from the outside: reading, writing, and what differs between two records.
import { isRecord, own, UNSAFE_KEYS } from '../../common/records';

/** "transform.x", or its parts. */
type Path = string | readonly string[];

const parts = (path: Path): readonly string[] => (typeof path === 'string' ? path.split('.') : path);

export const getPath = (record: unknown, path: Path): unknown => parts(path).reduce(own, record);

/** False when the field doesn't exist, or holds a record or a list: nothing is ever made or replaced. */
export function setPathIfExists(record: unknown, path: Path, value: unknown): boolean {
  const way = parts(path);
  const holder = getPath(record, way.slice(0, -1));
  const key = way.at(-1)!;
  if (!isRecord(holder) || !Object.hasOwn(holder, key) || UNSAFE_KEYS.has(key)) return false;
  if (typeof holder[key] === 'object' && holder[key] !== null) return false;
  holder[key] = value;
  return true;
}

export interface Leaf {
  path: string[];
  value: unknown;
}

/** The single values of `after` that are new or other than before; lists and the fields to `skip` are left out. */
export function diffLeaves(
  before: unknown,
  after: object,
  skip: (key: string, depth: number) => boolean = () => false,
  way: string[] = [],
): Leaf[] {
  return Object.entries(after).flatMap(([key, value]: [string, unknown]): Leaf[] => {
    if (UNSAFE_KEYS.has(key) || Array.isArray(value) || skip(key, way.length)) return [];
    const path = [...way, key];
    const old = own(before, key);
    if (isRecord(value)) return diffLeaves(old, value, skip, path);
    return value === old ? [] : [{ path, value }];
  });
}

/** The record's own fields, and those that it had before, whose values differ. */
export const differingKeys = (record: object, before: object): string[] =>
  Object.keys({ ...record, ...before }).filter(
    (key) => JSON.stringify(own(record, key)) !== JSON.stringify(own(before, key)),
  );

/**
 * Gives fields of a record the values of an older copy; without `keys` all of them. The records inside stay the same
 * ones: panels hold them.
 */
export function putBack(record: object, before: object, keys?: Iterable<string>): void {
  const fields = record as Record<string, unknown>;
  for (const key of keys ?? Object.keys({ ...record, ...before })) {
    const old = own(before, key);
    const present = own(fields, key);
    if (!Object.hasOwn(before, key)) delete fields[key];
    else if (isRecord(old) && isRecord(present)) putBack(present, old);
    else fields[key] = old;
  }
  // Fields that were gone came to the end, and undo steps are compared as texts.
  for (const key of Object.keys(before).filter((key) => Object.hasOwn(fields, key))) {
    const value = fields[key];
    delete fields[key];
    fields[key] = value;
  }
}
