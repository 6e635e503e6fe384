// Computes the layers of a plugin widget at a moment, as ordinary clips that the compositor can draw.
import type { WidgetDefinition, WidgetLayer } from '../../../common/bridge';
import { clamp } from '../../base/values/numbers';
import { wholeOf } from './instance';
import { copyOf } from './layer-copy';
import { _item, events } from './sources';
import { invTime, timeMap } from './time-map';
import type {
  BuildOptions,
  BuildResult,
  Instance,
  Item,
  LayerEntry,
  LogicInput,
  Scope,
  Values,
} from './types';

/** Seconds that rounding may cost. */
const EDGE = 1e-9;
/** More would hang the window. */
const MOST_CLIPS = 10_000;

/** `T` in seconds of the timeline. */
export function build(
  def: WidgetDefinition,
  instance: Instance,
  T: number,
  { recTime, logika }: BuildOptions = {},
): BuildResult {
  const { before, d, P } = wholeOf(def, instance);
  const start = instance.start - before;
  const t = before + clamp(T - instance.start, 0, instance.duration);
  const tt = timeMap(def.time, d, t);
  const rec = recTime?.(start, start + t) ?? t;
  const sc: Scope = { t, d, P, ev: events(def, P), rec, logic: {} };
  if (def.logic && logika) sc.logic = logika(logicInput(def, sc, tt));

  const warstwy: LayerEntry[] = [];
  for (const layer of def.layers) {
    const span = spanOf(layer, def, sc, tt);
    if (!span || layer.hidden) continue;
    const moment = { def, layer, id: instance.id, before, T, ...span };
    for (const item of itemsOf(def, layer, P)) {
      if (warstwy.length >= MOST_CLIPS) break;
      warstwy.push(...copyOf(moment, { ...sc, item }));
    }
  }
  return { t, tt, d, P, sc, warstwy: warstwy.slice(0, MOST_CLIPS) };
}

function logicInput({ canvas: [w, h] }: WidgetDefinition, sc: Scope, tt: number): LogicInput {
  const { t, d, rec, P, ev } = sc;
  return { time: t, timeLeft: d - t, progress: t / d, dur: d, recTime: rec, tt, params: P, events: ev, w, h };
}

const startOf = ({ clip }: WidgetLayer): number => Number(clip.start) || 0;

/** The second of a widget that lasts `d` seconds at which the layer comes first. */
export const comesAt = (layer: WidgetLayer, { time }: WidgetDefinition, d: number): number =>
  invTime(time, d, startOf(layer));

/** Seconds since the layer came, and how long it stays in all; null while it isn't there. */
function spanOf(
  layer: WidgetLayer,
  def: WidgetDefinition,
  { t, d }: Scope,
  tt: number,
): { lt: number; ld: number } | null {
  const start = startOf(layer);
  const ld = Number(layer.clip.duration) || def.time.dur;
  if (tt < start - EDGE || tt >= start + ld - EDGE) return null;
  if (layer.clip.type !== 'video') return { lt: Math.max(0, tt - start), ld };
  // Films keep their own speed.
  const came = comesAt(layer, def, d);
  return { lt: t - came, ld: d - came };
}

/** A layer that isn't repeated is made once, without an item. */
function itemsOf(def: WidgetDefinition, { repeat }: WidgetLayer, P: Values): (Item | undefined)[] {
  const list = repeat && def.params.find(({ key }) => key === repeat.param);
  if (list?.type !== 'list') return [undefined];
  const items = P[list.key] as Values[];
  return items.map((item, i) => _item(list, item, i, items.length));
}
