// The seven kinds of charts as widgets. They share their data, settings and panel, and differ in how they are drawn.
import { S } from '../../model/s';
import { frameMargin } from '../core/extent';
import { withRoom } from '../core/painting';
import type { WidgetClip, WidgetKind } from '../core/types';
import { dims } from './kit/card';
import { paint } from './paint';
import { props } from './panel/panel';
import { chartDefaults, type ChartKind, KINDS, readChart } from './settings';

/**
 * Typed by ChartKind, so a new kind doesn't compile until it has an icon here.
 */
const ICONS: Record<ChartKind, string> = {
  chartRace: '🏁',
  chartColumns: '📊',
  chartBars3d: '🏙️',
  chartTour: '🎥',
  chartLine: '📈',
  chartDonut: '🍩',
  chartRadial: '🎯',
};

/** The card is wider than an upright frame. */
function fitCard({ text: { widget } }: WidgetClip): void {
  const frame = S.canvasSize();
  const { w, h } = dims(readChart(widget));
  // Writes to the widget itself, and only when a side is larger than the frame; a card that fits
  // keeps its size. At a frame width of 1080, a card of 1280 becomes 1080 less both margins.
  if (w > frame.w) widget.cw = frame.w - 2 * frameMargin();
  if (h > frame.h) widget.ch = frame.h - 2 * frameMargin();
}

const chart = (kind: ChartKind): WidgetKind => ({
  group: 'charts',
  ico: ICONS[kind],
  defaults: () => chartDefaults(kind),
  text: { size: 60, font: 'Bahnschrift', color: '#ffffff', bold: true },
  place: 'c',
  dur: 12,
  paint,
  box: ({ widget }) => withRoom(dims(readChart(widget))),
  onAdd: fitCard,
  onLook: fitCard,
  props,
  graphic: () => true,
  noText: true,
  perClip: ['data', 'title', 'images', 'changed'],
  mediaIds: ({ images }) => Object.values({ ...(images as object) }),
  replaceMedia({ images }, oldId, newId) {
    // A clip without images spreads to an empty object, so nothing is replaced and the answer is
    // 0. One picture may serve several names: each is changed in place and counted.
    const entries = Object.entries({ ...(images as object) }).filter(([, id]) => id === oldId);
    for (const [name] of entries) Object.assign(images as object, { [name]: newId });
    return entries.length;
  },
});

export const charts = Object.fromEntries(KINDS.map((kind) => [kind, chart(kind)])) as Record<
  ChartKind,
  WidgetKind
>;
