// Checks what a widget consists of.
import { isRecord, own } from '../../records';
import type { WidgetLayer, WidgetParam } from '../definition';
import { czysteDane, firstOf, LIM } from '../format';
import { fits, isGiven, isNumber, isText, numberIn, RE_WARSTWA } from '../patterns';
import { checkBehaviours } from './behaviours';

export const TYPY_WARSTW: readonly WidgetLayer['clip']['type'][] = [
  'text',
  'shape',
  'image',
  'video',
  'logic',
];

/** They name things of a project, and the widget comes into another one. */
const OF_A_PROJECT = ['mediaId', 'children', 'follow', 'groupId'];

/**
 * What a layer may refer to outside itself. It has to be known before the layers are checked.
 */
export interface Surroundings {
  /** Names of the package's pictures, sounds and fonts. */
  assets: ReadonlySet<string>;
  /**
   * By key; `slot` and `repeat.param` are looked up here, and the type has to match too.
   */
  params: ReadonlyMap<string, WidgetParam>;
  /** Whether the widget names a file of logic. */
  hasLogic: boolean;
}

/**
 * Null when the clip is no record or its type isn't in TYPY_WARSTW. Only fields directly on the
 * clip are deleted, not those of records inside it.
 */
function clipOf(value: unknown): WidgetLayer['clip'] | null {
  const clip = czysteDane(value);
  if (!isRecord(clip) || !TYPY_WARSTW.some((type) => type === clip.type)) return null;
  for (const field of OF_A_PROJECT) delete clip[field];
  return clip as WidgetLayer['clip'];
}

/**
 * Gives null only when the clip is unusable or a text layer has no text record. Other faults are
 * reported and leave the layer in place without the field concerned, so a caller can't take a
 * returned layer as a sign that there were no messages.
 */
function checkLayer(
  raw: Record<string, unknown>,
  id: string,
  { assets, params, hasLogic }: Surroundings,
  at: string,
  bledy: string[],
): WidgetLayer | null {
  // Returns null so that `return say(…)` can end the check; where the result is ignored, the layer
  // goes on.
  const say = (message: string) => {
    bledy.push(at + message);
    return null;
  };
  const clip = clipOf(raw.clip);
  if (!clip) return say(`.clip.type: ${TYPY_WARSTW.join('/')}`);
  if (clip.type === 'text' && !isRecord(clip.text)) return say(': warstwa tekstowa bez pola text');

  const layer: WidgetLayer = { id, name: isText(raw.name, 60) ? raw.name : id, clip };
  const { asset, slot, repeat, behaviors } = raw;
  // An unknown key finds no parameter and so never matches. A match also narrows the key to a
  // string for the assignments below.
  const isParam = (key: unknown, type: WidgetParam['type']): key is string =>
    params.get(key as string)?.type === type;

  // A file of the package wins over a slot when both are valid; the slot counts only if `asset`
  // names none.
  if (clip.type === 'image') {
    if (assets.has(asset as string)) layer.asset = asset as string;
    else if (isParam(slot, 'image')) layer.slot = slot;
    else say(': obraz potrzebuje asset (plik z assets/) albo slot (parametr typu image)');
  }
  if (clip.type === 'video') {
    if (isParam(slot, 'media')) layer.slot = slot;
    else say(': klip wideo potrzebuje slot (parametr typu media)');
  }
  if (clip.type === 'logic' && !hasLogic) say(': warstwa „rysunek z logiki" wymaga pliku logiki widżetu');

  // Missing steps become 0 across and 60 down, and anything but a whole number of columns becomes
  // 1. So a repeat with only a valid `param` gets dx 0, dy 60 and cols 1.
  if (isGiven(repeat)) {
    const [param, dx, dy, cols] = ['param', 'dx', 'dy', 'cols'].map((field) => own(repeat, field));
    if (isParam(param, 'list'))
      layer.repeat = {
        param,
        dx: isNumber(dx) ? dx : 0,
        dy: isNumber(dy) ? dy : 60,
        cols: Number.isInteger(cols) ? numberIn(1, cols, 50, 1) : 1,
      };
    else say('.repeat.param: parametr typu list');
  }
  // False when nothing was given, null when the list was refused with its own message. An empty
  // list is truthy and is kept.
  const moves = isGiven(behaviors) && checkBehaviours(behaviors, assets, at, bledy);
  if (moves) layer.behaviors = moves;
  if (raw.hidden === true) layer.hidden = true;
  return layer;
}

/** `ids` also has those of layers that were dropped: what names them has no fault of its own. */
export function checkLayers(
  list: unknown,
  around: Surroundings,
  bledy: string[],
): { layers: WidgetLayer[]; ids: Set<string> } {
  const ids = new Set<string>();
  if (!Array.isArray(list) || list.length === 0)
    bledy.push('layers: widżet musi mieć co najmniej jedną warstwę');
  const layers = firstOf(list, 'layers', LIM.warstw, bledy).flatMap((raw, i) => {
    const at = `layers[${i}]`;
    const refuse = (reason: string) => {
      bledy.push(at + reason);
      return [];
    };
    if (!isRecord(raw)) return refuse(': obiekt');
    const { id } = raw;
    // Comes before the lookup, so the set holds nothing but well-formed ids.
    if (!fits(id, RE_WARSTWA)) return refuse('.id: litery/cyfry/-/_ (do 40)');
    if (ids.has(id)) return refuse(`.id: powtórzone ${id}`);
    // Added before the layer itself is checked: a second layer with this id is refused even when
    // the first one is dropped.
    ids.add(id);
    // flatMap turns the empty array into no layer at all.
    return checkLayer(raw, id, around, at, bledy) ?? [];
  });
  return { layers, ids };
}
