// Checks what makes a widget's layers follow time, parameters, events and logic.
import { convert, isRecord, own } from '../../records';
import type { MapValue, ValueMap, WidgetBinding, WidgetCurve, WidgetParam, WidgetState } from '../definition';
import { firstOf, LIM } from '../format';
import { isGiven, isNumber, isText, numberIn, shown } from '../patterns';
import { sprawdzCel, sprawdzWartoscMapy, sprawdzZrodlo } from './paths';

/**
 * Serves both the `curve` of a map and the `ease` of a state.
 */
export const KRZYWE: readonly WidgetCurve[] = [
  'linear',
  'smooth',
  'ease-in',
  'ease-out',
  'ease-in-out',
  'back',
  'elastic',
  'bounce',
  'step',
];

export const OPERATORY: readonly WidgetState['when']['op'][] = ['>', '>=', '<', '<=', '==', '!='];

/**
 * All or nothing: a single wrong entry, too few of them or more than 32 give null for the whole
 * list.
 */
const listOf = <T>(value: unknown, least: number, isRight: (one: unknown) => one is T): T[] | null =>
  Array.isArray(value) && value.length >= least && value.length <= 32 && value.every(isRight) ? value : null;

/** Keeps the valid fields of a map from source values to field values; null when there is none. */
export function sprawdzMape(value: unknown, bledy: string[], at: string): ValueMap | null {
  if (!isGiven(value)) return null;
  if (!isRecord(value)) {
    bledy.push(`${at}: map ma być obiektem`);
    return null;
  }
  // Passes `right` through and complains only when the field was given, so a field left out causes
  // no message.
  const check = <T>(field: keyof ValueMap, right: T | null, message: string): T | null => {
    if (right === null && isGiven(value[field])) bledy.push(`${at}.${field}: ${message}`);
    return right;
  };
  const points = check('in', listOf(value.in, 2, isNumber), '2–32 liczb');
  const out = check('out', listOf(value.out, 1, sprawdzWartoscMapy), '1–32 wartości');
  // A single output goes with any number of inputs: for `in` [0, 1, 2], `out` [5] passes and [5,
  // 6] is reported. Both lists stay in the map even then.
  if (points && out && out.length !== points.length && out.length !== 1)
    bledy.push(`${at}: in i out muszą mieć tyle samo punktów`);
  const curve = check(
    'curve',
    KRZYWE.find((one) => one === value.curve) ?? null,
    `nieznana krzywa ${shown(value.curve)}`,
  );
  const format = check('format', isText(value.format, 300) ? value.format : null, 'tekst do 300 znaków');
  // Each spread adds its field only when there is a value, so absent fields don't appear as
  // undefined. `format` is compared with null because "" is a valid text that a plain truth test
  // would drop. A given `clamp` is true unless it is exactly false.
  return {
    ...(points && { in: points }),
    ...(out && { out }),
    ...(curve && { curve }),
    ...(format !== null && { format }),
    ...(isGiven(value.clamp) && { clamp: value.clamp !== false }),
  };
}

export function checkBindings(
  list: unknown,
  layers: ReadonlySet<unknown>,
  params: ReadonlyMap<string, WidgetParam>,
  bledy: string[],
): WidgetBinding[] {
  return firstOf(list, 'bindings', LIM.powiazan, bledy).flatMap((entry, i) => {
    const at = `bindings[${i}]`;
    // The empty array makes flatMap drop the entry, while the message keeps its place in the
    // author's list.
    const refuse = (reason: string) => {
      bledy.push(at + reason);
      return [];
    };
    // An entry that is no record is treated as an empty one and so fails at its missing layer,
    // without a check of its own.
    const { layer, to, from, value, map } = isRecord(entry) ? entry : ({} as Record<string, unknown>);
    if (!layers.has(layer)) return refuse(`.layer: nieznana warstwa ${shown(layer)}`);
    if (!sprawdzCel(to)) return refuse(`.to: niedozwolone pole ${shown(to)}`);
    if (!sprawdzZrodlo(from)) return refuse(`.from: nieznane źródło ${shown(from)}`);
    // "param.speed" gives the kind "param" and the key "speed", which must be among the widget's
    // parameters. Other kinds are judged by sprawdzZrodlo alone.
    const [kind, key] = from.split('.');
    if (kind === 'param' && !params.has(key)) return refuse(`.from: brak parametru ${key}`);
    // Only the source "const" needs `value`; with other sources it is neither checked nor copied.
    const isConst = from === 'const';
    if (isConst && !sprawdzWartoscMapy(value)) return refuse('.value');
    // A map that can't be read leaves its message, but the binding goes on without a map.
    const valid = sprawdzMape(map, bledy, `${at}.map`);
    return {
      layer: layer as string,
      to,
      from,
      ...(isConst && { value: value as MapValue }),
      ...(valid && { map: valid }),
    };
  });
}

export function checkStates(list: unknown, layers: ReadonlySet<unknown>, bledy: string[]): WidgetState[] {
  return firstOf(list, 'states', LIM.stanow, bledy).flatMap((entry, i) => {
    const refuse = (reason: string) => {
      bledy.push(`states[${i}]${reason}`);
      return [];
    };
    const { layer, when, set, dur, ease } = isRecord(entry) ? entry : ({} as Record<string, unknown>);
    if (!layers.has(layer)) return refuse('.layer: nieznana warstwa');
    const from = own(when, 'from');
    // `||` also replaces an empty operator, whereas `??` below keeps a value of 0 or false. A
    // condition with nothing but `from` therefore means `>=` 1.
    const op = OPERATORY.find((one) => one === (own(when, 'op') || '>='));
    const value = own(when, 'value') ?? 1;
    if (!sprawdzZrodlo(from) || !op || !sprawdzWartoscMapy(value)) return refuse('.when: {from, op, value}');
    if (!isRecord(set)) return refuse('.set: obiekt {pole: wartość}');
    // Fields after the thirtieth are cut off before the check, so they cause no message.
    const first = Object.fromEntries(Object.entries(set).slice(0, 30));
    // An unknown `ease` becomes "ease-out" silently, unlike an unknown curve in a map, which is
    // reported.
    return {
      layer: layer as string,
      when: { from, op, value },
      set: convert(first, (path, target) => {
        if (sprawdzCel(path) && sprawdzWartoscMapy(target)) return target;
        // Called for its message alone: the returned array is ignored, and the state stays, with
        // undefined answered for this field.
        refuse(`.set: ${shown(path)}`);
        return undefined;
      }) as WidgetState['set'],
      dur: numberIn(0, dur, 30, 0.3),
      ease: KRZYWE.find((one) => one === ease) ?? 'ease-out',
    };
  });
}
