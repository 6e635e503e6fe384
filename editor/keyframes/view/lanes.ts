// The ruler, and below it a lane of keys for each property.
import { esc } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import type { Clip, Keyframe } from '../../model/types';
import { fmtTime, fmtVal } from '../figures';
import { chosenKeys } from '../operations/selection';
import { keys, labelOf, meta, valueAt } from '../properties';
import { state } from '../state';
import { frameOf, spanOf } from '../time';
import { drawnKeys, keyMark, NEAREST } from './drawn-keys';
import { _renderGraph } from './graph';
import { part } from './parts';
import { _pct, _ticks, measureTracks, type Tick, tracksWidth } from './scale';

/**
 * Also the width of the drawing's own coordinates, so that the index of a sample serves as its x.
 */
const SPARK_POINTS = 80;

/** Of the movement that begins at the key; a needle moves smoothly whatever its keys say. */
const easeOf = (p: string, { e }: Keyframe) => (p === 'gauge' ? 'smooth' : (e ?? 'smooth'));

/** The course of the values behind the keys. */
function _spark(clip: Clip, p: string): string {
  const { t0 } = state.view;
  const step = spanOf(state.view) / SPARK_POINTS;
  const values = Array.from({ length: SPARK_POINTS + 1 }, (_, i) => valueAt(clip, p, t0 + i * step));
  let [lo, hi] = [Math.min(...values), Math.max(...values)];
  // A flat course would divide by zero. Widened by 1 on both sides, it runs through the middle, at
  // 90 - 0.5 * 80 = 50.
  if (hi - lo < 1e-9) [lo, hi] = [lo - 1, hi + 1];
  // The highest value lies at 10 and the lowest at 90 of 100, which leaves room for the stroke at
  // both edges.
  const points = values.map((v, i) => `${i},${(90 - ((v - lo) / (hi - lo)) * 80).toFixed(1)}`);
  return `<svg viewBox="0 0 ${SPARK_POINTS} 100" preserveAspectRatio="none"><polyline points="${points.join(' ')}"/></svg>`;
}

/**
 * One bar for each pair of neighbouring keys, so the list has to be in order of time. After
 * `slice(1)`, `list[i]` is the key before `to`, and its ease colours the bar.
 */
function segments(p: string, list: Keyframe[]): string[] {
  const narrowest = (NEAREST / tracksWidth()) * 100;
  return list.slice(1).flatMap((to, i) => {
    // Cut off just outside the visible part, so that a long zoomed bar doesn't become huge. Keys
    // at -40% and 30% give a bar from -1% with a width of 31%.
    const from = Math.max(-1, _pct(list[i].t));
    const width = Math.min(101, _pct(to.t)) - from;
    // The marks cover what is that short.
    if (_pct(to.t) <= 0 || from >= 100 || width < narrowest) return [];
    const ease = easeOf(p, list[i]);
    const title = esc(I18N.t(`kfe.ease.${ease}`));
    return `<u class="${ease}" style="left:${from}%;width:${width}%" title="${title}"></u>`;
  });
}

/**
 * No heights are passed here, unlike in the graph: keys closer than three pixels in time share a
 * mark whatever their values are.
 */
function marks(clip: Clip, p: string, list: Keyframe[], chosen: Map<Keyframe, string>): string[] {
  return drawnKeys(list, chosen, 0.5).map(({ key, at, isChosen }) => {
    const frame = `${I18N.t('kfe.framesShort')} ${frameOf(key.t)}`;
    const title = `${labelOf(p)} · ${fmtTime(key.t)} (${frame}) · ${fmtVal(p, key.v, clip)}`;
    const look = `kfe-key ${easeOf(p, key)}${isChosen ? ' on' : ''}`;
    return `<i class="${look}" ${keyMark(p, key)} style="left:${at}%" title="${esc(title)}"></i>`;
  });
}

function lane(clip: Clip, p: string, lines: string, chosen: Map<Keyframe, string>): string {
  const list = keys(clip, p);
  const look = `kfe-lane${p === state.focus ? ' on' : ''}`;
  const inside = [
    lines,
    list.length > 1 ? _spark(clip, p) : '',
    ...segments(p, list),
    ...marks(clip, p, list, chosen),
  ];
  // The name is escaped because it may come from the clip's own record and not from the known
  // properties.
  return `<div class="${look}" data-lane="${esc(p)}">${inside.join('')}</div>`;
}

const line = ({ t }: Tick): string => `<b style="left:${_pct(t)}%"></b>`;

/** Drawn while keys are dragged too. */
export function _renderTracks(clip: Clip, props: string[]): void {
  // Must come first: the ticks, the merging of marks, the shortest bar and the graph all work with
  // the width measured here.
  measureTracks();
  // One set of ticks serves the ruler, the lanes and the graph, which keeps their lines in the
  // same places.
  const ticks = _ticks();
  part('kfeRuler').innerHTML = ticks
    .map(({ t, label }) => `<span style="left:${_pct(t)}%">${label}</span>`)
    .join('');
  const lines = ticks.map(line).join('');
  // Read once for the whole drawing. Lookups go by the key object itself, so the map must come
  // from the same state of the clip as the lists of keys.
  const chosen = chosenKeys(clip);
  part('kfeLanes').innerHTML = props
    .map((p, i) => {
      // A gap opens wherever the group changes. This relies on the order from `propsFor`, which
      // keeps each group together.
      const isFirst = i === 0 || meta(p).grp !== meta(props[i - 1]).grp;
      return (isFirst ? '<div class="kfe-gap"></div>' : '') + lane(clip, p, lines, chosen);
    })
    .join('');
  _renderGraph(clip, ticks, chosen);
}
