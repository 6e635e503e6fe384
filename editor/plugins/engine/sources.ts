// What bindings, conditions and texts of a widget read: its times, parameters, events, list items and logic.
import type { ListItem, WidgetDefinition, WidgetParam, WidgetState } from '../../../common/bridge';
import { own } from '../../../common/records';
import { clamp } from '../../base/values/numbers';
import type { Item, Scope, Values } from './types';

/** Seconds by which an event may come late and still count. */
export const LATE = 1e-9;
/** Seconds that stand for "never". */
const NEVER = 1e9;

/**
 * Dividing by `d` is fine because `wholeOf` keeps it at 0.001 or more.
 */
const TIMES: Record<string, (sc: Scope) => number> = {
  progress: ({ t, d }) => clamp(t / d, 0, 1),
  time: ({ t }) => t,
  timeLeft: ({ t, d }) => Math.max(0, d - t),
  duration: ({ d }) => d,
  recTime: ({ rec }) => rec,
};

/**
 * `last` is the final past entry in list order, so it is the latest moment only if the list
 * ascends. With [1, 4] at t = 4, count is 2, last 4 and since 0; at t = 0.5 they are 0, -1 and
 * 1e9.
 */
function ofEvents(moments: number[], what: string, t: number): number | undefined {
  const past = moments.filter((moment) => moment <= t + LATE);
  const last = past.at(-1);
  switch (what) {
    case 'count':
      return past.length;
    case 'last':
      return last ?? -1;
    case 'since':
      return last === undefined ? NEVER : t - last;
  }
}

/**
 * With a moment `hit` at 3, "hitAgo" gives -1 at t = 2 and 2 at t = 5. An unset moment gives -1e9,
 * as if it were still far ahead. Without such a moment, the whole key is read as a plain field.
 */
function ofItem(item: Item, key: string, t: number): unknown {
  const moment = key.endsWith('Ago') ? own(item.__m, key.slice(0, -3)) : undefined;
  if (moment === undefined) return own(item, key);
  return moment === null ? -NEVER : t - (moment as number);
}

/** Undefined for a name that means nothing here. */
export function source(name: string, sc: Scope): unknown {
  if (Object.hasOwn(TIMES, name)) return TIMES[name](sc);
  const [kind, key, what, ...more] = name.split('.');
  if (!key || more.length > 0) return undefined;
  if (kind === 'event') {
    const moments = own(sc.ev, key) as number[] | undefined;
    return moments && ofEvents(moments, what, sc.t);
  }
  // Only events take a third part, as in "event.key.count".
  if (what !== undefined) return undefined;
  if (kind === 'item') return sc.item && ofItem(sc.item, key, sc.t);
  if (kind === 'logic') return own(sc.logic, key);
  const value = kind === 'param' ? own(sc.P, key) : undefined;
  // A parameter that holds a list is read as its length.
  return Array.isArray(value) ? value.length : value;
}

const COMPARED: Record<string, (a: number, b: number) => boolean> = {
  '>': (a, b) => a > b,
  '>=': (a, b) => a >= b,
  '<': (a, b) => a < b,
  '<=': (a, b) => a <= b,
};

/** Texts can only be equal or not. */
export function cond({ from, op, value }: WidgetState['when'], sc: Scope): boolean {
  // An unknown name compares as an empty text, which must not become the number 0.
  const left = source(from, sc) ?? '';
  const numbers = [left, value].map(Number);
  // A text on the left stays a text, so "5" equals 5 but is never greater than 4.
  const areNumbers = left !== '' && typeof left !== 'string' && numbers.every(Number.isFinite);
  const [a, b] = areNumbers ? numbers : [left, value].map(String);
  if (op === '==') return a === b;
  if (op === '!=') return a !== b;
  return areNumbers && COMPARED[op](numbers[0], numbers[1]);
}

export const events = (def: WidgetDefinition, P: Values): Scope['ev'] =>
  Object.fromEntries(
    def.params.filter(({ type }) => type === 'events').map(({ key }) => [key, P[key] as number[]]),
  );

/** Item `index` of `count` of a list parameter. */
export function _item(
  { fields }: Extract<WidgetParam, { type: 'list' }>,
  item: ListItem,
  index: number,
  count: number,
): Item {
  // Nulls stay in `__m`, so that `ofItem` can tell an unset moment from a set one; the field
  // itself reads -1.
  const moments = fields
    .filter(({ type }) => type === 'moment')
    .map(({ key }): [string, number | null] => [key, item[key] as number | null]);
  const unset = moments.filter(([, t]) => t === null).map(([key]) => [key, -1]);
  return {
    ...item,
    ...Object.fromEntries(unset),
    index,
    number: index + 1,
    count,
    __m: Object.fromEntries(moments),
  };
}
