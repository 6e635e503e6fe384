// How the times in a widget's settings relate to its clip: one that was cut shows its part of the whole widget.
import type { WidgetDefinition, WidgetParam } from '../../../common/bridge';
import { isRecord, own } from '../../../common/records';
import { deepClone } from '../../base/values/deep-clone';
import type { Instance, Values } from './types';
import { params } from './values';

const SHORTEST = 0.001;

interface Whole {
  /** Seconds of the widget before this clip. */
  before: number;
  d: number;
  P: Values;
}

export function wholeOf(def: WidgetDefinition, { duration, pw }: Instance): Whole {
  const before = pw?._before ?? 0;
  const P = params(def, pw);
  if (before) moveMoments(def, P, (t) => t + before);
  return { before, d: Math.max(SHORTEST, before + duration + (pw?._after ?? 0)), P };
}

const WITH_MOMENTS: WidgetParam['type'][] = ['moment', 'events', 'list'];

/** Changes every moment of the settings, which may be damaged. Those that were never set are from now on. */
export function moveMoments(def: WidgetDefinition, settings: Values, move: (t: number) => number): void {
  const moved = (value: unknown): unknown => (Number.isFinite(value) ? move(value as number) : value);
  for (const p of def.params) {
    if (!WITH_MOMENTS.includes(p.type)) continue;
    const stored = own(settings, p.key);
    const value = stored === undefined ? deepClone(p.default) : stored;
    if (p.type === 'list' && Array.isArray(value)) {
      const fields = p.fields.filter(({ type }) => type === 'moment');
      for (const item of value.filter(isRecord))
        for (const { key } of fields) if (Object.hasOwn(item, key)) item[key] = moved(item[key]);
    }
    settings[p.key] = p.type === 'list' ? value : Array.isArray(value) ? value.map(moved) : moved(value);
  }
}

/** After the clip's start has moved by `delta` seconds, all stays in its place of the film. Moments may get negative. */
export function shiftTimes(def: WidgetDefinition, { pw }: Pick<Instance, 'pw'>, delta: number): void {
  if (!pw || delta === 0) return;
  moveMoments(def, pw.params, (t) => t - delta);
  for (const { key, type } of def.params) {
    const film = type === 'media' ? own(pw.params, key) : null;
    if (isRecord(film)) film.in = Math.max(0, (Number(film.in) || 0) + delta);
  }
}
