// Gives stored settings the types and limits that the widget declares: projects and packages come from anywhere.
import type { ChoiceOption, ListField, WidgetDefinition, WidgetParam } from '../../../common/bridge';
import { _domyslnePola } from '../../../common/plugins/defaults';
import { isColour, isText } from '../../../common/plugins/patterns';
import { isRecord, own } from '../../../common/records';
import { clamp } from '../../base/values/numbers';
import { _coerce } from '../../model/coerce';
import type { PluginWidgetData } from '../../model/types';
import type { LibraryPicture, Values } from './types';

/** What parameters and the fields of lists have in common. */
interface Declared {
  type: WidgetParam['type'];
  default?: unknown;
  min?: number;
  max?: number;
  maxLength?: number;
  options?: ChoiceOption[];
  optionsFrom?: object;
  fields?: ListField[];
}

const LONGEST_TEXT = 4000;
const LONGEST_CHOICE = 60;
const LONGEST_FONT = 120;
const LONGEST_ID = 80;
export const MOST_EVENTS = 500;
const MOST_ITEMS = 20;
const LARGEST_REF = 100_000;

const asText = (v: unknown): string => _coerce('', v);

/** Null for what is no moment, or none yet. */
const momentOf = (v: unknown): number | null => {
  // Null and the empty text are caught first, because as numbers they would become 0, and an unset
  // moment would turn into the very start.
  const seconds = v === null || v === '' ? Number.NaN : _coerce(Number.NaN, v);
  return Number.isFinite(seconds) ? seconds : null;
};

/**
 * An empty stored list is still a list, so one that the user has cleared doesn't get the default
 * items back.
 */
const listOf = (v: unknown, missing: unknown): unknown[] =>
  [v, missing].find((list): list is unknown[] => Array.isArray(list)) ?? [];

/**
 * Builds a new record from the known fields, so anything else that was stored is left behind. `ax`
 * and `ref` describe the crop and are read only when it is valid.
 */
function _obrazMedia(v: Record<string, unknown>): LibraryPicture {
  const picture: LibraryPicture = { mediaId: asText(v.mediaId) };
  const crop = Array.isArray(v.crop) ? v.crop.map(momentOf) : [];
  const [x, y, w, h] = crop;
  // A missing or unreadable width or height fails `>= 1` as well; x and y need their own check
  // because 0 is allowed there.
  if (crop.length !== 4 || x === null || y === null || !(w! >= 1) || !(h! >= 1)) return picture;
  picture.crop = crop.map((length) => Math.max(0, Math.round(length!)));
  const ax = momentOf(v.ax);
  if (ax !== null) picture.ax = clamp(ax, 0, 1);
  const ref = momentOf(v.ref) ?? 0;
  if (ref > 0) picture.ref = Math.min(ref, LARGEST_REF);
  return picture;
}

const isOfLibrary = (v: unknown): v is Record<string, unknown> =>
  isRecord(v) && typeof v.mediaId === 'string';

/**
 * The default goes through the same checks as the value for most types, since it comes from the
 * package. Moments, media and links don't look at it here: null is a valid answer for them, and
 * `valueOf` has already put the default in for an unset parameter.
 */
export function coerce(p: Declared, v: unknown): unknown {
  const missing = p.default;
  switch (p.type) {
    case 'text':
      return _coerce(asText(missing), v).slice(0, p.maxLength ?? LONGEST_TEXT);
    case 'number':
    case 'duration':
      // The upper limit is applied last, so it wins if the two contradict each other.
      return Math.min(p.max ?? Infinity, Math.max(p.min ?? -Infinity, _coerce(_coerce(0, missing), v)));
    case 'color':
      return [v, missing].find(isColour) ?? '#ffffff';
    case 'bool':
      // Only null and undefined take the default; any text that isn't empty counts as true, even
      // "false".
      return Boolean(v ?? missing);
    case 'choice': {
      const isOffered = p.options?.some(([value]) => value === v);
      // What such a list offers isn't known here, so any text that is neither blank nor too long
      // is accepted.
      const isFromList = p.optionsFrom && isText(v, LONGEST_CHOICE) && v.trim() !== '';
      return isOffered || isFromList ? v : asText(missing);
    }
    case 'font':
      return isText(v, LONGEST_FONT) ? v : asText(missing);
    case 'moment':
      return momentOf(v);
    case 'image':
      if (isOfLibrary(v)) return _obrazMedia(v);
      return typeof v === 'string' && v.startsWith('assets/') ? v : asText(missing);
    case 'media':
      return isOfLibrary(v) ? { mediaId: v.mediaId, in: Math.max(0, momentOf(v.in) ?? 0) } : null;
    case 'link':
      return isText(v, LONGEST_ID) && v !== '' ? v : null;
    case 'events':
      // Sorted before it is cut, so that the earliest moments are kept whatever order they were
      // stored in.
      return listOf(v, missing)
        .map(momentOf)
        .filter((t) => t !== null)
        .sort((a, b) => a - b)
        .slice(0, p.max ?? MOST_EVENTS);
    case 'list':
      return listOf(v, missing)
        .slice(0, p.max ?? MOST_ITEMS)
        .map((item) => itemOf(p.fields ?? [], item));
  }
}

/**
 * The declared fields decide which keys an item has: extra ones are dropped and missing ones
 * filled in. Lists within items would pass through `coerce` again in the same way.
 */
const itemOf = (fields: ListField[], item: unknown): Values =>
  Object.fromEntries(
    fields.map((field) => [
      field.key,
      coerce({ ...field, default: _domyslnePola(field) }, own(item, field.key)),
    ]),
  );

/** A parameter as the clip has it set. */
export function valueOf(p: WidgetParam, pw?: PluginWidgetData): unknown {
  // Only undefined means "never set". A stored null is passed on, so a moment that the user has
  // cleared stays cleared even if the parameter has a default.
  const stored = own(pw?.params, p.key);
  return coerce(p, stored === undefined ? p.default : stored);
}

/** All parameters of the widget. */
export const params = (def: WidgetDefinition, pw?: PluginWidgetData): Values =>
  Object.fromEntries(def.params.map((p) => [p.key, valueOf(p, pw)]));
