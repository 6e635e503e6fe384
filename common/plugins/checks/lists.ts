// Checks list parameters of a widget: the fields of their items, and the items that they begin with.
import { isRecord } from '../../records';
import type { ListField, WidgetParam } from '../definition';
import { czysteDane } from '../format';
import { isGiven, isKey } from '../patterns';
import { nazwaWJezykach } from '../texts';
import { itemsOf, sprawdzKlatki } from './frames';
import { optionOf, OPTIONS_MAX, sprawdzOptionsFrom } from './options';

type Fields = Record<string, unknown>;
type ListParam = Extract<WidgetParam, { type: 'list' }>;

/**
 * The order is also the one in which the error message lists the types.
 */
export const TYPY_POL_LISTY = ['text', 'number', 'color', 'bool', 'choice', 'moment', 'image'] as const;

/**
 * Key and type are essential, and without either the field is dropped. A missing label is replaced
 * by the key: { key: "t", type: "text" } gets the label { pl: "t" }.
 */
function checkField(raw: unknown, at: string, bledy: string[]): ListField | null {
  const { key, type, label, options, default: value, optionsFrom } = isRecord(raw) ? raw : ({} as Fields);
  const known = TYPY_POL_LISTY.find((one) => one === type);
  if (!isKey(key) || !known) {
    bledy.push(`${at}.fields: pole {key, type: ${TYPY_POL_LISTY.join('/')}}`);
    return null;
  }
  // Choices from elsewhere are looked at only for a choice field; other types ignore `optionsFrom`
  // and `options` without a message.
  const from = known === 'choice' ? sprawdzOptionsFrom(optionsFrom, `${at}.fields.${key}`, bledy) : null;
  return {
    key,
    type: known,
    label: nazwaWJezykach(label, 80) ?? { pl: key },
    ...(known === 'choice' &&
      Array.isArray(options) && {
        options: options
          .map((entry) => optionOf(entry, Infinity))
          .filter((option) => option !== null)
          .slice(0, OPTIONS_MAX),
      }),
    ...(isGiven(value) && { default: czysteDane(value) }),
    ...(from && { optionsFrom: from }),
  };
}

/** The caption and size of the button that adds an item. */
function checkAdding(add: unknown, at: string, bledy: string[]): Pick<ListParam, 'add'> {
  // The result is spread into the parameter, so {} means that no `add` appears there. That is also
  // the outcome when there is neither a usable label nor a `main` that is exactly true.
  if (!isGiven(add)) return {};
  if (!isRecord(add)) {
    bledy.push(`${at}.add: { label, main }`);
    return {};
  }
  const label = nazwaWJezykach(add.label, 40);
  const main = add.main === true;
  return label || main ? { add: { ...(label && { label }), ...(main && { main }) } } : {};
}

/** Null without usable fields. */
export function listOf(raw: Fields, max: number, at: string, bledy: string[]) {
  // Thirteen fields are refused as a whole, not cut to twelve.
  if (!Array.isArray(raw.fields) || raw.fields.length === 0 || raw.fields.length > 12) {
    bledy.push(`${at}.fields: 1–12 pól`);
    return null;
  }
  // Unusable fields fall out here, each with its message, and the others stay in order.
  const fields = raw.fields.flatMap((field) => checkField(field, at, bledy) ?? []);
  const add = checkAdding(raw.add, at, bledy);
  // Has to follow the check of the fields: frames may name only those that passed, as `state` a
  // choice and as `image` an image.
  const frames = sprawdzKlatki(raw.frames, fields, at, bledy);
  // `max` limits the items looked at, before those that are no records are dropped, so fewer can
  // remain.
  return { fields, max, ...add, ...(frames && { frames }), default: itemsOf(raw.default, max) };
}
