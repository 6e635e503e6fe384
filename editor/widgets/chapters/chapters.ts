// Chapters: a film in parts, as a bar, as title cards or as a table of contents.
import { I18N, type TextKey } from '../../i18n/i18n';
import { removeNearest } from '../core/items';
import { withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { drawChapters, sizeOf } from './draw';
import { type Chapter, chaptersDefaults, nameOf, readChapters } from './list';
import { chaptersPanel, fullWidth } from './panel';

/** A still sample stands in the second of four. */
const SAMPLE = { tl: 15, dur: 40, every: 10 };
const samples = (): Chapter[] =>
  [1, 2, 3, 4].map((n, i) => ({ t: i * SAMPLE.every, name: I18N.t(`widget.chapSample${n}` as TextKey) }));

export const chapters: WidgetKind = {
  group: 'numbers',
  ico: '📑',
  place: 'bc',
  perClip: ['items', 'title'],
  timeLists: ['items'],
  defaults: chaptersDefaults,
  text: {
    size: 40,
    font: 'Segoe UI',
    stroke: '#000000',
    strokeW: 2,
    bold: true,
    shadowBlur: 0.3,
    shadowY: 0.06,
  },
  onAdd(clip) {
    const w = clip.text.widget;
    w.items = [{ t: 0, name: I18N.t('widget.chapFirst') }];
    if (readChapters(w).style === 'bar') fullWidth(clip);
  },
  onLook(clip) {
    const { style, len } = readChapters(clip.text.widget);
    // One of the user's looks has its own length.
    if (style === 'bar' && len === chaptersDefaults().len) fullWidth(clip);
  },
  lengthen({ text: { widget } }, factor) {
    const { style, len } = readChapters(widget);
    if (style !== 'bar') return false;
    widget.len = len * factor;
    return true;
  },
  markers: (clip) =>
    readChapters(clip.text.widget).items.map((item, i) => ({ t: item.t, title: `📑 ${nameOf(item, i)}` })),
  removeAt: ({ text }, t) => removeNearest(text.widget, 'items', t),
  graphic: () => true,
  /** A bar as long as a frame would be a hair on a tile. */
  sample: () => ({ items: samples(), len: 8 }),
  paint(g, t, options) {
    const w = readChapters(t.widget);
    const { items } = w;
    const { clip, tl } = options;
    const isLive = clip !== undefined && tl !== undefined;
    drawChapters({
      g,
      t,
      w: { ...w, items: items.length > 0 ? items : [{ t: 0, name: '' }] },
      options,
      tl: isLive ? tl : SAMPLE.tl,
      dur: isLive ? Math.max(0.001, clip.duration) : SAMPLE.dur,
      isLive,
    });
  },
  box(t) {
    const w = readChapters(t.widget);
    return withRoom(sizeOf(t, { ...w, items: w.items.length > 0 ? w.items : samples().slice(0, 1) }));
  },
  props: chaptersPanel,
};
