// Checks how a layer moves by itself.
import { convert, isRecord } from '../../records';
import type { WidgetBehaviour } from '../definition';
import { LIM } from '../format';
import { fits, isColour, isNumber, numberIn, shown } from '../patterns';

export const ZACHOWANIA: readonly WidgetBehaviour['type'][] = [
  'blink',
  'bounce',
  'pulse',
  'shake',
  'spin',
  'float',
  'throw',
  'sprite',
  'particles',
];

const FRAMES_MAX = 120;
const NUMBER_MAX = 100_000;

/**
 * One colour stays a single value and a list stays a list. Entries that are no colour are filtered
 * out before the cut, so up to 12 valid ones remain, and a list without any gives [] rather than
 * undefined.
 */
const coloursOf = (value: unknown): string | string[] | undefined => {
  if (Array.isArray(value)) return value.filter(isColour).slice(0, 12);
  return isColour(value) ? value : undefined;
};

/**
 * Only an unknown type costs the whole behaviour. A wrong setting leaves a message and answers
 * undefined for that name, and the rest is still returned.
 */
function checkBehaviour(value: unknown, at: string, bledy: string[]): WidgetBehaviour | null {
  const fields = isRecord(value) ? value : {};
  const type = ZACHOWANIA.find((one) => one === fields.type);
  if (!type) {
    bledy.push(`${at}: nieznane zachowanie ${shown(fields.type)}`);
    return null;
  }
  const settings = convert(fields, (name, setting) => {
    // Left out here because the return statement puts the matched constant in first and spreads
    // the settings after it.
    if (name === 'type') return undefined;
    if (name === 'color' || name === 'colors') return coloursOf(setting);
    if (name === 'frames') {
      const isRight =
        Array.isArray(setting) &&
        setting.length <= FRAMES_MAX &&
        setting.every((path) => fits(path, /^assets\//));
      if (isRight) return setting;
      bledy.push(`${at}.frames: lista plików z assets/ (do ${FRAMES_MAX})`);
      return undefined;
    }
    if (typeof setting === 'boolean') return setting;
    if (isNumber(setting)) return numberIn(-NUMBER_MAX, setting, NUMBER_MAX, 0);
    bledy.push(`${at}.${shown(name)}: liczba`);
    return undefined;
  });
  return { type, ...settings };
}

/** Null when they can't be read at all. */
export function checkBehaviours(
  list: unknown,
  assets: ReadonlySet<string>,
  at: string,
  bledy: string[],
): WidgetBehaviour[] | null {
  // A list that is too long is refused as a whole, not cut; an empty one is fine and gives [].
  if (!Array.isArray(list) || list.length > LIM.zachowan) {
    bledy.push(`${at}.behaviors: lista do ${LIM.zachowan}`);
    return null;
  }
  // Positions are taken before the nulls are filtered out, so messages count as the author's list
  // does.
  const behaviours = list
    .map((one, i) => checkBehaviour(one, `${at}.behaviors[${i}]`, bledy))
    .filter((one) => one !== null);
  // A frame that the package lacks is reported, but its behaviour stays in the result.
  for (const path of behaviours.flatMap(({ frames }) => frames ?? []))
    if (!assets.has(path)) bledy.push(`${at}: brak klatki ${shown(path)}`);
  return behaviours;
}
