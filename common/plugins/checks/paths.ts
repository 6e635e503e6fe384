// Where the values of a widget's layers come from, and which fields they may change.
import { UNSAFE_KEYS } from '../../records';
import type { MapValue } from '../definition';
import { isKey, isNumber, isText } from '../patterns';

/** Sources that stand alone. */
export const ZRODLA_PROSTE = ['progress', 'time', 'timeLeft', 'duration', 'recTime', 'const'];
const OF_EVENTS = ['count', 'since', 'last'];
const WITH_KEY = ['param', 'item', 'logic'];

/** First parts of the ways to a clip's fields. */
export const PIERWSZE_SEGMENTY = [
  'text',
  'shape',
  'transform',
  'effects',
  'shadow',
  'fx',
  'overlayFx',
  'videoFade',
  'logic',
];
export const SPECJALNE_CELE = ['visible', 'asset'];

const PATH_MAX = 80;

/** Whether it names a source, like "progress", "param.title" or "event.hits.count". */
export function sprawdzZrodlo(value: unknown): value is string {
  if (!isText(value, PATH_MAX)) return false;
  if (ZRODLA_PROSTE.includes(value)) return true;
  const [kind, key, detail, ...more] = value.split('.');
  if (!isKey(key) || more.length > 0) return false;
  return kind === 'event' ? OF_EVENTS.includes(detail) : WITH_KEY.includes(kind) && detail === undefined;
}

/** Whether it names something of a layer that may be changed, like "visible" or "transform.x". */
export function sprawdzCel(value: unknown): value is string {
  if (!isText(value, PATH_MAX)) return false;
  if (SPECJALNE_CELE.includes(value)) return true;
  const parts = value.split('.');
  return (
    (parts.length === 2 || parts.length === 3) &&
    PIERWSZE_SEGMENTY.includes(parts[0]) &&
    parts.every((part) => /^[A-Za-z]\w{0,29}$/.test(part) && !UNSAFE_KEYS.has(part))
  );
}

export const sprawdzWartoscMapy = (value: unknown): value is MapValue =>
  isNumber(value) || typeof value === 'boolean' || isText(value, 400);
