// Checks the parameters of a widget: what the user sets in its panel.
import { isRecord, own } from '../../records';
import type { WidgetParam } from '../definition';
import { firstOf, LIM } from '../format';
import { fits, isColour, isGiven, isKey, isNumber, isText, numberIn, shown } from '../patterns';
import { nazwaWJezykach } from '../texts';
import { listOf } from './lists';
import { optionOf, OPTIONS_MAX, sprawdzOptionsFrom } from './options';

type Fields = Record<string, unknown>;
type Kind = WidgetParam['type'];

/** What only parameters of this type have. */
type Own<K extends Kind> = Omit<
  Extract<WidgetParam, { type: K }>,
  'key' | 'type' | 'label' | 'hint' | 'hidden' | 'group'
>;

/** Key of another parameter, which is looked up when all are known. */
const REFERENCE = /^\w{1,40}$/;

/** From 1 up; null for what is no whole number. */
const countUpTo = (most: number, value: unknown): number | null =>
  Number.isInteger(value) ? numberIn(1, value, most, 1) : null;

/**
 * A field that is given but is no number is reported and left out, while the others stay.
 * `default` takes the parameter's own number, else `min`, else 0: with min 5 and default "x" it
 * becomes 5. Durations use this directly, numbers add the fields of `lineOf`.
 */
function limitsOf(raw: Fields, at: string, bledy: string[]) {
  const limits: { min?: number; max?: number; step?: number } = {};
  for (const field of ['min', 'max', 'step'] as const) {
    const value = raw[field];
    if (isNumber(value)) limits[field] = value;
    else if (isGiven(value)) bledy.push(`${at}.${field}: liczba`);
  }
  return {
    ...limits,
    default: isNumber(raw.default) ? raw.default : (limits.min ?? 0),
    ...(isText(raw.unit, 12) && { unit: raw.unit }),
  };
}

/** A line over a picture, and a piece of it. */
function lineOf({ lineOn, lineSeg }: Fields) {
  // Keys are tested here only by their form. Whether they name a picture and numbers is settled by
  // `checkLines`, as the parameters they name may stand later in the list. A piece is kept only
  // with both its ends, and never without its line.
  if (!fits(lineOn, REFERENCE)) return {};
  const [x, w] = [own(lineSeg, 'x'), own(lineSeg, 'w')];
  return { lineOn, ...(fits(x, REFERENCE) && fits(w, REFERENCE) && { lineSeg: { x, w } }) };
}

/**
 * Without a usable list the whole parameter goes, since null passes through `sprawdzParametr` to
 * `checkParameters`, which skips it.
 */
function choiceOf(raw: Fields, at: string, bledy: string[]): Own<'choice'> | null {
  if (!Array.isArray(raw.options) || raw.options.length === 0 || raw.options.length > OPTIONS_MAX) {
    bledy.push(`${at}.options: 1–${OPTIONS_MAX} pozycji [wartość, etykieta]`);
    return null;
  }
  // A refused entry costs only itself: of "x", ["y", …] and 5 the first two stay, with one error
  // for the 5.
  const options = raw.options.flatMap((entry) => {
    const option = optionOf(entry, 60);
    if (!option) bledy.push(`${at}.options: wartość to napis do 60 znaków`);
    return option ? [option] : [];
  });
  const optionsFrom = sprawdzOptionsFrom(raw.optionsFrom, at, bledy);
  // The default is looked up among the options that were kept, so one that names a refused entry
  // falls back to the first option. It is an empty text when all entries were refused, and the
  // parameter stays even then.
  const value = options.find(([known]) => known === raw.default) ?? options[0];
  return { options, default: value?.[0] ?? '', ...(optionsFrom && { optionsFrom }) };
}

function imageOf(raw: Fields): Own<'image'> {
  // Words are filtered before they are cut to 12, so refused ones take no place. A word with a
  // space, such as "a b", is dropped without an error.
  const words = (Array.isArray(raw.match) ? raw.match : [])
    .filter((word) => fits(word, /^[\p{L}\p{N}]{1,20}$/u))
    .slice(0, 12)
    .map((word) => word.toLowerCase());
  // Only the start of the path is tested here; `checkParameters` looks for the file itself.
  return {
    default: fits(raw.default, /^assets\//) ? raw.default : '',
    ...(raw.cutout === true && { cutout: true }),
    ...(fits(raw.set, /^[\w-]{1,30}$/) && { set: raw.set }),
    ...(words.length > 0 && { match: words }),
  };
}

/**
 * An empty list of accepted ids is reported, but the parameter stays.
 */
function linkOf(raw: Fields, at: string, bledy: string[]): Own<'link'> {
  const accept = (Array.isArray(raw.accept) ? raw.accept : [])
    .filter((id) => fits(id, /^[\w-]{1,40}$/))
    .slice(0, 20);
  if (accept.length === 0) bledy.push(`${at}.accept: lista widżetów do powiązania`);
  return { accept, default: null };
}

/** Null drops the parameter. */
const KINDS: { [K in Kind]: (raw: Fields, at: string, bledy: string[]) => Own<K> | null } = {
  text: ({ default: value, multiline, maxLength }) => {
    // The test for more than 0 comes first because `countUpTo` would raise 0 to 1. So a
    // `maxLength` of 0 sets no limit at all, while 10000 is lowered to `LIM.tekst`.
    const most = Number(maxLength) > 0 && countUpTo(LIM.tekst, maxLength);
    return {
      default: isText(value, LIM.tekst) ? value : '',
      multiline: multiline === true,
      ...(most && { maxLength: most }),
    };
  },
  number: (raw, at, bledy) => ({ ...limitsOf(raw, at, bledy), ...lineOf(raw) }),
  duration: limitsOf,
  color: ({ default: value }) => ({ default: isColour(value) ? value : '#ffffff' }),
  bool: ({ default: value }) => ({ default: value === true }),
  choice: choiceOf,
  image: imageOf,
  font: ({ default: value }) => ({ default: isText(value, 80) ? value : 'Arial' }),
  moment: ({ default: value }) => ({ default: isNumber(value) ? value : null }),
  media: ({ accept }) => ({
    accept: accept === 'image' || accept === 'any' ? accept : 'video',
    default: null,
  }),
  link: linkOf,
  events: ({ max }) => {
    // Unlike `maxLength` above, 0 is raised to 1 here; 2.5 is no whole number and leaves the field
    // out.
    const most = countUpTo(500, max);
    return { default: [], ...(most && { max: most }) };
  },
  // Without a whole number in `max` a list may have 20 items.
  list: (raw, at, bledy) => listOf(raw, countUpTo(LIM.pozycjiListy, raw.max) ?? 20, at, bledy),
};

/**
 * Holds own keys only, so an inherited name like "toString" is no type. `sprawdzParametr` relies
 * on this before it looks a type up in `KINDS`.
 */
export const TYPY_PARAMETROW = Object.keys(KINDS) as Kind[];

/**
 * A plain text is kept as it is and anything else is read as names by language. An empty text
 * counts as no group.
 */
function groupOf(group: unknown): { group?: WidgetParam['group'] } {
  const names = typeof group === 'string' ? isText(group, 40) && group : nazwaWJezykach(group, 40);
  return names ? { group: names } : {};
}

/** Null for one that can't be used at all. */
export function sprawdzParametr(raw: unknown, bledy: string[], index: number): WidgetParam | null {
  const at = `params[${index}]`;
  const refuse = (reason: string) => {
    bledy.push(at + reason);
    return null;
  };
  // An array gets past this test but is no record, so it is read as one without fields and refused
  // for its key.
  if (typeof raw !== 'object' || raw === null) return refuse(': obiekt');
  const fields = isRecord(raw) ? raw : {};
  const { key, type, hint } = fields;
  if (!isKey(key)) return refuse('.key: litery/cyfry/_ (do 40)');
  if (!TYPY_PARAMETROW.includes(type as Kind)) return refuse(`.type: nieznany typ ${shown(type)}`);
  // Must follow the test of the type, as the cast would hide a lookup that finds no function.
  const rest = KINDS[type as Kind](fields, at, bledy);
  return (
    rest &&
    ({
      key,
      type,
      label: nazwaWJezykach(fields.label, 80) ?? { pl: key },
      ...(isGiven(hint) && { hint: nazwaWJezykach(hint, 300) }),
      ...(fields.hidden === true && { hidden: true }),
      ...groupOf(fields.group),
      ...rest,
    } as WidgetParam)
  );
}

/** `assets` are the names of the package's pictures, sounds and fonts. */
export function checkParameters(
  list: unknown,
  assets: ReadonlySet<string>,
  bledy: string[],
): Map<string, WidgetParam> {
  // Keeps the order of the list, which `sprawdzWidget` passes on to the widget's `params`.
  const params = new Map<string, WidgetParam>();
  for (const [i, entry] of firstOf(list, 'params', LIM.parametrow, bledy).entries()) {
    const param = sprawdzParametr(entry, bledy, i);
    if (!param) continue;
    // The first of two equal keys wins. The second has been checked by then, so its own errors are
    // reported too.
    if (params.has(param.key)) {
      bledy.push(`params: powtórzony klucz ${param.key}`);
      continue;
    }
    params.set(param.key, param);
    // A missing picture is only reported: the parameter and its default stay.
    if (param.type === 'image' && param.default && !assets.has(param.default))
      bledy.push(`params.${param.key}: brak pliku ${param.default}`);
  }
  // Waits for the whole list, as a line may name a picture that comes after it.
  checkLines(params, bledy);
  return params;
}

/** A line needs its picture, and its piece two numbers. */
function checkLines(params: Map<string, WidgetParam>, bledy: string[]): void {
  // These are the same objects as in the map, so deleting a field below changes what
  // `checkParameters` returns.
  const numbers = [...params.values()].filter((param) => param.type === 'number');
  // A line without its picture loses its piece as well, so the second loop doesn't report that
  // piece again.
  for (const param of numbers) {
    if (!param.lineOn || params.get(param.lineOn)?.type === 'image') continue;
    bledy.push(`params.${param.key}.lineOn: brak parametru obrazu ${param.lineOn}`);
    delete param.lineOn;
    delete param.lineSeg;
  }
  for (const param of numbers) {
    if (!param.lineSeg) continue;
    const { x, w } = param.lineSeg;
    if ([x, w].every((key) => params.get(key)?.type === 'number')) continue;
    bledy.push(`params.${param.key}.lineSeg: x i w muszą być parametrami liczbowymi`);
    delete param.lineSeg;
  }
}
