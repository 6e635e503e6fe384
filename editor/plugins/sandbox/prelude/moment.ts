// `f`, what logic gets with each call: the moment, the widget's settings, and helpers.
import { own } from '../../../../common/records';
import type { WidgetCurve } from '../../../../common/bridge';
import { mixColor } from '../../../base/values/colours';
import { clamp } from '../../../base/values/numbers';
import { _seed, mulberry32, type Random } from '../../../base/values/random';
import { LATE } from '../../engine/sources';
import { ease } from '../../engine/mix';
import { fmt } from './fmt';

/**
 * Anything but six or eight hex digits becomes black before it is mixed, so `mixColor` never gets
 * a text of another form.
 */
const colour = (text: unknown): string =>
  /^#?(?:[\da-f]{6}|[\da-f]{8})$/i.test(String(text)) ? String(text) : '#000000';

const helpers = {
  clamp,
  ease: (p: unknown, curve?: WidgetCurve): number => ease(Number(p) || 0, curve),
  lerp: (a: number, b: number, t: number): number => a + (b - a) * t,
  mix: (a: unknown, b: unknown, t: number): string => mixColor(colour(a), colour(b), t),
  fmt,
  /** The same numbers for the same seed. */
  rand: (seed?: unknown): Random => mulberry32(_seed(String(seed ?? 0))),
};

function eventsAt(events: unknown, time: number) {
  return (key: string) => {
    // `own` keeps a key like "toString" from finding an inherited method. The copy lets logic
    // change its list without changing what the next call returns.
    const list = [...((own(events, key) as number[] | undefined) ?? [])];
    const past = list.filter((moment) => moment <= time + LATE);
    const last = past.at(-1) ?? null;
    // With hits at 1, 2 and 4 and the time at 2, the count is 2, the last is 2 and `since` is 0.
    // Before the first event `since` is Infinity, so "less than a second ago" is false.
    return { list, count: past.length, last, since: last === null ? Infinity : time - last };
  };
}

/** `text`: the input as JSON. */
export function momentOf(text: string, more?: { cache: unknown }) {
  const input = JSON.parse(text) as { time: number; events: unknown };
  // The order matters: helpers win over input fields of the same name, and `events` comes last to
  // replace the raw lists with the function.
  return { ...input, ...helpers, ...more, events: eventsAt(input.events, input.time) };
}
