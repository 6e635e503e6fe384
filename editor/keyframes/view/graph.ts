// The values of one property over the time of the clip.
import { esc } from '../../base/window/elements';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import type { Clip, Keyframe } from '../../model/types';
import { fmtTime, fmtVal, num, unitStr } from '../figures';
import { keys, meta, valueAt } from '../properties';
import { type Range, state } from '../state';
import { spanOf } from '../time';
import { drawnKeys, keyMark } from './drawn-keys';
import { part } from './parts';
import { _pct, type Tick, tracksWidth } from './scale';

/**
 * The plot keeps 16 pixels free above and below, so values use 168 of the 200.
 */
const GRAPH_H = 200;
const MARGIN = 16;
/** Pixels between the lowest and the highest value. */
export const GRAPH_SPAN = GRAPH_H - 2 * MARGIN;
/**
 * Samples taken besides the keys, so that the range also follows the course between them.
 */
const RANGE_POINTS = 60;
const POINT = 5.5;

/**
 * Gives `count + 1` values, as both edges of the visible part are included: 60 intervals need 61
 * samples.
 */
const valuesAcross = (clip: Clip, p: string, count: number): number[] =>
  Array.from({ length: count + 1 }, (_, i) =>
    valueAt(clip, p, state.view.t0 + (spanOf(state.view) * i) / count),
  );

/** Room for all keys, and for ten steps of the arrow keys: what hardly moves must not look wild. */
function _yRange(clip: Clip, p: string): Range {
  // Keys count even outside the visible part, samples only within it. Without keys the samples
  // still give the constant value, so the lists for min and max are not empty.
  const values = [...keys(clip, p).map(({ v }) => v), ...valuesAcross(clip, p, RANGE_POINTS)];
  const [lowest, highest] = [Math.min(...values), Math.max(...values)];
  const { step, k } = meta(p);
  // `step` is in shown units and is divided by `k` to match the stored values: for opacity 1 / 100
  // * 10 gives a height of at least 0.1. The height thus stays above zero, and `yOf` and `valueOf`
  // need that.
  const height = Math.max(highest - lowest, ((step || 1) / k) * 10);
  const middle = (lowest + highest) / 2;
  // 0.62 on each side leaves a little air. A constant opacity of 0.5 gets the range 0.438 to
  // 0.562.
  return { lo: middle - height * 0.62, hi: middle + height * 0.62 };
}

/**
 * A range held in `state._yr` wins whatever `p` is, so it has to be set back to null before
 * another property is shown.
 */
export const rangeOf = (clip: Clip, p: string): Range => state._yr ?? _yRange(clip, p);

/** 1, 2 or 5 of some power of ten: about `count` of them make the span. */
export function _niceStep(span: number, count: number): number {
  // `span` must be above zero, or the logarithm has no usable result. A span of 25 in 4 parts
  // gives 6.25, with power 1 and share 6.25, so the step is 5; a span of 38 gives 9.5 and goes up
  // to 10.
  const raw = span / count;
  const power = 10 ** Math.floor(Math.log10(raw));
  const share = raw / power;
  return power * (share < 1.5 ? 1 : share < 3.5 ? 2 : share < 7.5 ? 5 : 10);
}

/**
 * `hi` lies at y 16 and `lo` at y 184, since y grows downwards. `valueOf` is the exact inverse, so
 * a change to one needs the same change in the other.
 */
const yOf = (v: number, { lo, hi }: Range): number => MARGIN + (1 - (v - lo) / (hi - lo)) * GRAPH_SPAN;

/** The value at a height in the graph. */
export const valueOf = (y: number, { lo, hi }: Range): number =>
  lo + (1 - (y - MARGIN) / GRAPH_SPAN) * (hi - lo);

/**
 * Steps are chosen in shown units, so that percentages are round too. Opacity from 0.438 to 0.562
 * is shown as 43.8 to 56.2: the step is 2, and lines stand at 44, 46 and so on up to 56.
 */
function valueLines(clip: Clip, p: string, range: Range, width: number): string[] {
  const { k, u } = meta(p, clip);
  const step = _niceStep((range.hi - range.lo) * k, 4);
  const first = Math.ceil((range.lo * k) / step);
  // The small addition keeps a line on the upper edge that rounding would push just below a whole
  // step.
  const last = Math.floor((range.hi * k + 1e-9) / step);
  return Array.from({ length: last - first + 1 }, (_, i) => {
    const shown = (first + i) * step;
    const y = yOf(shown / k, range);
    const label = esc(num(shown) + unitStr(u));
    return `<path d="M0 ${y}H${width}"/><text x="4" y="${y - 3}">${label}</text>`;
  });
}

export function _renderGraph(clip: Clip, ticks: Tick[], chosen: Map<Keyframe, string>): void {
  const p = state.focus;
  const graph = part<SVGElement>('kfeGraph');
  if (p === null) return graph.replaceChildren();
  const width = tracksWidth();
  const range = rangeOf(clip, p);
  const x = (t: number): number => (_pct(t) / 100) * width;
  const isAnimated = KF.has(clip, p);

  // About one sample for every two pixels, within 60 and 1200: a width of 600 takes 300 intervals.
  const count = clamp(Math.round(width / 2), 60, 1200);
  const curve = valuesAcross(clip, p, count).map(
    (v, i) => `${((i * width) / count).toFixed(1)},${yOf(v, range).toFixed(1)}`,
  );
  const y = ({ v }: Keyframe): number => yOf(v, range);
  // Six pixels beyond the edge, turned into percent, keep a point of radius 5.5 whose centre is
  // just outside. Passing `y` keeps keys apart that are close in time but differ in height.
  const points = drawnKeys(keys(clip, p), chosen, (6 / width) * 100, y).map(({ key, isChosen }) => {
    const title = esc(`${fmtTime(key.t)} · ${fmtVal(p, key.v, clip)}`);
    const place = `cx="${x(key.t)}" cy="${y(key)}" r="${POINT}"`;
    return `<circle class="${isChosen ? 'on' : ''}" ${keyMark(p, key)} ${place}><title>${title}</title></circle>`;
  });
  // SVG paints in document order: the points come after the lines and the curve, so these don't
  // cover them.
  graph.innerHTML = [
    ...valueLines(clip, p, range, width),
    ...ticks.map(({ t }) => `<path class="time" d="M${x(t)} 0V${GRAPH_H}"/>`),
    `<polyline class="${isAnimated ? '' : 'still'}" points="${curve.join(' ')}"/>`,
    ...points,
    isAnimated
      ? ''
      : `<foreignObject y="${GRAPH_H / 2 + 9}"><p class="note">${esc(I18N.t('kfe.notAnimated'))}</p></foreignObject>`,
  ].join('');
}
