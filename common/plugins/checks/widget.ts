// Checks a widget's definition and gives it its normalised form.
import { isRecord } from '../../records';
import type { WidgetDefinition, WidgetParam, WidgetSound } from '../definition';
import { isSound } from '../entries';
import { LIM } from '../format';
import { fits, isGiven, isKey, isNumber, isText, numberIn, RE_ID, shown } from '../patterns';
import { nazwaWJezykach } from '../texts';
import { checkBindings, checkStates } from './bindings';
import { checkLayers } from './layers';
import { checkParameters } from './parameters';

export const TRYBY_CZASU: readonly WidgetDefinition['time']['mode'][] = ['stretch', 'loop', 'hold'];
export const MIEJSCA: readonly WidgetDefinition['place'][] = [
  'tl',
  'tc',
  'tr',
  'cl',
  'c',
  'cr',
  'bl',
  'bc',
  'br',
  'keep',
];

/** Names of files in the widget's package. */
export interface PackageFiles {
  /** Pictures, sounds and fonts. */
  assets: ReadonlySet<string>;
  logika: ReadonlySet<string>;
}

const SIDE = { min: 160, max: 7680 };

/**
 * What is no array gives the default size without an error. An array with a wrong side is
 * reported, yet its numbers are still returned: [1920.5, 1080] gives [1920, 1080].
 */
function checkCanvas(canvas: unknown, bledy: string[]): [number, number] {
  if (!Array.isArray(canvas)) return [1920, 1080];
  // Taking both places by index gives two numbers even for a shorter array, as a missing side
  // counts as 0 and then fails the range.
  const [width, height] = [canvas[0], canvas[1]].map((side) => (isNumber(side) ? side : 0));
  const isRight = [width, height].every(
    (side) => Number.isInteger(side) && side >= SIDE.min && side <= SIDE.max,
  );
  if (!isRight) bledy.push(`canvas: [szerokość, wysokość] ${SIDE.min}–${SIDE.max}`);
  return [Math.trunc(width), Math.trunc(height)];
}

function checkTime(time: unknown, bledy: string[]): WidgetDefinition['time'] {
  const given = isRecord(time) ? time : {};
  const dur = numberIn(0.2, given.dur, 3600, 5);
  const start = numberIn(0, given.in, Infinity, 0);
  const end = numberIn(0, given.out, Infinity, 0);
  // The margin forgives rounding: 0.1 + 0.2 comes out slightly above 0.3 and would otherwise be
  // refused for a `dur` of 0.3. The times are reported, not shortened.
  if (start + end > dur + 1e-6) bledy.push('time: wejście + wyjście dłuższe niż cały widżet');
  return { dur, in: start, out: end, mode: TRYBY_CZASU.find((one) => one === given.mode) ?? 'stretch' };
}

function isMoment(at: unknown, params: ReadonlyMap<string, WidgetParam>): at is WidgetSound['at'] {
  if (at === 'start' || at === 'end' || isNumber(at)) return true;
  if (typeof at !== 'string') return false;
  // Without either prefix `kind` and `name` are undefined, and the last line then gives false.
  const [, kind, name] = /^(event|item):(.*)$/s.exec(at) ?? [];
  // An event must name a known parameter, of whatever type. An item is checked only for its form,
  // two keys joined by a dot.
  if (kind === 'event') return params.has(name);
  const parts = name?.split('.');
  return parts?.length === 2 && parts.every(isKey);
}

function checkSounds(
  list: unknown,
  assets: ReadonlySet<string>,
  params: ReadonlyMap<string, WidgetParam>,
  bledy: string[],
): WidgetSound[] {
  // Sounds over the limit are cut off without an error.
  return (Array.isArray(list) ? list : []).slice(0, LIM.dzwiekow).flatMap((entry: unknown, i) => {
    const { asset, at, volume } = isRecord(entry) ? entry : ({} as Record<string, unknown>);
    // The asset is judged first, so a sound with both a wrong file and a wrong moment gets one
    // error, for the file.
    const isRight = isText(asset) && assets.has(asset) && isSound(asset);
    if (isRight && isMoment(at, params)) return [{ asset, at, volume: numberIn(0, volume, 2, 1) }];
    bledy.push(
      `sounds[${i}]${isRight ? '.at: start / end / sekundy / event:<parametr>' : '.asset: plik dźwiękowy z assets/'}`,
    );
    return [];
  });
}

/**
 * Without errors the definition may be used; with some it still tells what the widget is. `expectedId` is the id that
 * its file's name gives.
 */
export function sprawdzWidget(
  value: unknown,
  { assets, logika }: PackageFiles = { assets: new Set(), logika: new Set() },
  expectedId?: string,
): { widget?: WidgetDefinition; bledy: string[] } {
  if (!isRecord(value)) return { bledy: ['widżet: to nie jest obiekt'] };
  // All checks append to this one list, so the order of the calls is the order of the errors.
  const bledy: string[] = [];
  const { id, icon, group, logic } = value;
  // A wrong id doesn't stop the work, so the author of a widget sees all other errors in the same
  // run.
  if (!fits(id, RE_ID)) bledy.push('id: małe litery/cyfry/-/_ (do 40)');
  if (expectedId !== undefined && id !== expectedId)
    bledy.push(`id: „${shown(id)}" w pliku ${expectedId}.json`);
  const canvas = checkCanvas(value.canvas, bledy);
  const time = checkTime(value.time, bledy);
  // Has to come before layers, bindings and sounds, which look parameters up in this map.
  const params = checkParameters(value.params, assets, bledy);
  // `hasLogic` asks only whether a file is named, not whether it exists. `ids` also holds those of
  // dropped layers, so a binding to one is not reported as a second error.
  const { layers, ids } = checkLayers(
    value.layers,
    { assets, params, hasLogic: typeof logic === 'string' },
    bledy,
  );

  // A named file that is not in the package counts as none: it is reported, left out of the
  // widget, and each layer drawn by logic is reported as well.
  const logicFile = isText(logic) && logika.has(logic) ? logic : null;
  if (isGiven(logic) && !logicFile) bledy.push(`logic: brak pliku ${shown(logic)}`);
  if (!logicFile)
    for (const layer of layers)
      if (layer.clip.type === 'logic') bledy.push(`layers.${layer.id}: rysunek z logiki bez pliku logiki`);

  const widget: WidgetDefinition = {
    id: shown(id),
    name: nazwaWJezykach(value.name, 60) ?? { pl: shown(id) },
    description: nazwaWJezykach(value.description, 300),
    icon: isText(icon, 8) ? icon : '🧩',
    group: isText(group, 40) ? group : null,
    canvas,
    time,
    place: MIEJSCA.find((one) => one === value.place) ?? 'keep',
    fitDuration: value.fitDuration === 'video' ? 'video' : 'fixed',
    params: [...params.values()],
    layers,
    ...(logicFile && { logic: logicFile }),
    bindings: checkBindings(value.bindings, ids, params, bledy),
    states: checkStates(value.states, ids, bledy),
    sounds: checkSounds(value.sounds, assets, params, bledy),
  };
  return { widget, bledy };
}
