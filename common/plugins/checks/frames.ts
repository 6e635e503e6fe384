// Checks what makes the items of a list the frames of an animated character.
import { convert, isRecord, own } from '../../records';
import type { ListField, ListItem, WidgetFrames } from '../definition';
import { czysteDane } from '../format';
import { fits, isGiven, isKey, isNumber, isText, numberIn } from '../patterns';

const ASSETS = /^assets\//;
const PLACES_MAX = 500;
/** States, and names that mean them. */
const STATES_MAX = 80;

/** The records among the first items, safely copied. */
export const itemsOf = (items: unknown, most: number): ListItem[] =>
  Array.isArray(items) ? items.slice(0, most).map(czysteDane).filter(isRecord) : [];

const isSmall = (value: unknown, most: number): value is Record<string, unknown> =>
  isRecord(value) && Object.keys(value).length <= most;

/** The fields' keys, as far as they are given; null when one that is `needed` is missing, or one is no key. */
function keysOf(value: unknown, needed: string[], further: string[]): Record<string, string> | null {
  if (!isRecord(value)) return null;
  const given = [...needed, ...further.filter((name) => isGiven(value[name]))];
  return given.every((name) => isKey(value[name]))
    ? Object.fromEntries(given.map((name) => [name, value[name] as string]))
    : null;
}

/** The frames that come with the widget. */
function builtinOf(states: unknown, at: string, bledy: string[]): WidgetFrames['builtin'] | null {
  if (!isSmall(states, STATES_MAX)) return null;
  return convert(states, (name, state) => {
    const items = own(state, 'items');
    if (name.length <= 60 && Array.isArray(items))
      return {
        fps: numberIn(0.1, own(state, 'fps'), 60, 8),
        loop: own(state, 'loop') !== false,
        items: itemsOf(items, 60),
      };
    bledy.push(`${at}.builtin.${name.slice(0, 20)}: { fps, loop, items: [] }`);
    return undefined;
  }) as WidgetFrames['builtin'];
}

/** `fields` are those of the list's items. Null when it isn't given, or names no state or no picture. */
export function sprawdzKlatki(
  value: unknown,
  fields: ListField[],
  place: string,
  bledy: string[],
): WidgetFrames | null {
  if (!isGiven(value)) return null;
  const at = `${place}.frames`;
  const given = isRecord(value) ? value : {};
  const isField = (type: ListField['type'], key: unknown): key is string =>
    fields.some((field) => field.key === key && field.type === type);
  const { state, image } = given;
  if (!isField('choice', state) || !isField('image', image)) {
    bledy.push(`${at}: { state: pole choice, image: pole image, … }`);
    return null;
  }

  const frames: Record<string, unknown> = { state, image };
  /** `read` answers null for what is wrong. */
  const take = (name: keyof WidgetFrames, read: (given: unknown) => unknown, form: string) => {
    if (!isGiven(given[name])) return;
    const right = read(given[name]);
    if (right === null) bledy.push(`${at}.${name}: ${form}`);
    else frames[name] = right;
  };
  const keyOf = (type: ListField['type']) => (key: unknown) => (isField(type, key) ? key : null);
  const anyKey = (key: unknown) => (isKey(key) ? key : null);

  for (const name of ['count', 'dx', 'dy', 'rot', 'scale'] as const)
    take(name, keyOf('number'), 'klucz pola typu number');
  take('flip', keyOf('bool'), 'klucz pola typu bool');
  take('height', anyKey, 'klucz parametru');
  take('crisp', anyKey, 'klucz parametru (bool)');
  take(
    'guess',
    (names) =>
      isSmall(names, STATES_MAX)
        ? convert(names, (name, meant) =>
            /^[a-z][a-z\d]{0,29}$/.test(name) && isText(meant, 60) && meant ? meant : undefined,
          )
        : null,
    `{ animacja: stan } (do ${STATES_MAX})`,
  );
  take(
    'assets',
    (path) => (fits(path, ASSETS) && path.length <= 120 ? path : null),
    'początek ścieżki w assets/',
  );
  take(
    'custom',
    (keys) => keysOf(keys, ['param', 'name'], ['fps', 'loop']),
    '{ param, name, fps?, loop? } — klucze',
  );
  take(
    'speed',
    (keys) => keysOf(keys, ['param', 'state'], ['fps', 'loop', 'frames']),
    '{ param, state, fps?, loop?, frames? } — klucze',
  );
  take(
    'builtin',
    (states) => builtinOf(states, at, bledy),
    `obiekt { stan: { fps, loop, items } } (do ${STATES_MAX} stanów)`,
  );
  take(
    'anchors',
    (places) =>
      isSmall(places, PLACES_MAX)
        ? convert(places, (path, x) =>
            ASSETS.test(path) && path.length <= 200 && isNumber(x) ? numberIn(0, x, 1, 0) : undefined,
          )
        : null,
    `{ ścieżka: 0–1 } (do ${PLACES_MAX})`,
  );
  return frames as unknown as WidgetFrames;
}
