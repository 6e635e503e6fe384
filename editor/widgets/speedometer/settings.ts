// Reads the settings of a speedometer: what is missing, empty or damaged has its default.
import { readColour } from '../../base/values/colours';
import { isRecord } from '../../model/coerce';
import type { Clip } from '../../model/types';
import { readSettings } from '../core/kinds';
import type { WidgetClip, WidgetSettings } from '../core/types';
import type { SpeedoReading, SpeedoSettings } from './types';

export const defaults = (): SpeedoSettings => ({
  style: 'sport',
  min: 0,
  max: 240,
  major: 20,
  minor: 4,
  unit: 'km/h',
  sweep: 240,
  showValue: true,
  showUnit: true,
  redFrom: 200,
  smooth: 0.5,
  source: 'video',
  manual: 0,
  rate: 10,
  read: null,
  learned: [],
  face: '#0d1117',
  accent: '#ff4d1a',
  needle: '#ff4d1a',
  red: '#ff2a2a',
});

export const isSpeedo = (clip: Clip | undefined): clip is WidgetClip =>
  clip?.type === 'text' && clip.text?.widget?.kind === 'speedo';

const isList = (value: unknown, isItem: (item: Record<string, unknown>) => boolean): boolean =>
  Array.isArray(value) && value.every((item) => isRecord(item) && isItem(item));

const isRegion = ({ x, y, w, h }: Record<string, unknown>): boolean =>
  [x, y, w, h].every((length) => Number.isFinite(length));

const isSound = (read: Record<string, unknown>): boolean =>
  typeof read.mediaId === 'string' &&
  isRegion(read) &&
  isList(read.keys, (key) => isRegion(key) && Number.isFinite(key.t)) &&
  isList(read.segs, ({ t0, dt, v }) => Number.isFinite(t0) && Number(dt) > 0 && Array.isArray(v)) &&
  (read.stats === null || isRecord(read.stats)) &&
  Array.isArray(read.dirty) &&
  read.dirty.every(Array.isArray);

const checked = new WeakMap<object, boolean>();

/**
 * The stored record itself, which may be changed within an edit. A damaged one counts as none; as readings are long,
 * each record is looked through once.
 */
export function readingOf({ read }: WidgetSettings): SpeedoReading | null {
  if (!isRecord(read)) return null;
  if (!checked.has(read)) checked.set(read, isSound(read));
  return checked.get(read) ? (read as unknown as SpeedoReading) : null;
}

export function settingsOf(w: WidgetSettings): SpeedoSettings {
  const { read: _, learned, ...plain } = w;
  const missing = defaults();
  const known = readSettings(missing, plain);
  const accent = readColour(known.accent, missing.accent);
  return {
    ...known,
    max: known.max || missing.max,
    major: known.major || missing.major,
    sweep: known.sweep || missing.sweep,
    redFrom: w.redFrom === null || w.redFrom === '' ? null : known.redFrom,
    read: readingOf(w),
    learned: Array.isArray(learned) ? learned : [],
    accent,
    face: readColour(known.face, missing.face),
    needle: readColour(known.needle, accent),
    red: readColour(known.red, missing.red),
  };
}
