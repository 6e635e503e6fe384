// Chapters: a film in parts, as a bar, as title cards or as a table of contents.
import { I18N, type TextKey } from '../../i18n/i18n';
import { nearest } from '../core/items';
import { _placeDefault } from '../core/place';
import type { WidgetKind } from '../core/types';
import { barSize, cardSize, drawChapters, listSize } from './draw';
import { type Chapter, chaptersDefaults, lengthOf, nameOf, readChapters } from './list';
import { chaptersPanel, fullWidth } from './panel';

/** Around what is drawn, in px. */
const MARGIN = 24;

/** A still sample stands in the second of four. */
const SAMPLE = { tl: 15, dur: 40, every: 10 };
const samples = (): Chapter[] =>
  [1, 2, 3, 4].map((n, i) => ({ t: i * SAMPLE.every, name: I18N.t(`widget.chapSample${n}` as TextKey) }));

const SIZES = new Map([
  ['title', cardSize],
  ['list', listSize],
]);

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
    color: '#ffffff',
    stroke: '#000000',
    strokeW: 2,
    bold: true,
    shadow: true,
    shadowColor: '#000000',
    shadowBlur: 0.3,
    shadowY: 0.06,
  },
  onAdd(clip) {
    const w = clip.text.widget;
    w.items = [{ t: 0, name: I18N.t('widget.chapFirst') }];
    if (readChapters(w).style === 'bar') fullWidth(clip);
    _placeDefault(clip);
  },
  lengthen({ text: { widget } }, factor) {
    const { style, len } = readChapters(widget);
    if (style !== 'bar') return false;
    widget.len = len * factor;
    return true;
  },
  markers: (clip) =>
    readChapters(clip.text.widget).items.map((item, i) => ({ t: item.t, title: `📑 ${nameOf(item, i)}` })),
  removeAt({ text: { widget } }, t) {
    const { items } = readChapters(widget);
    const found = nearest(items, t);
    if (found) widget.items = items.filter((item) => item !== found);
    return found !== undefined;
  },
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
      dur: isLive ? lengthOf(clip) : SAMPLE.dur,
      isLive,
    });
  },
  box(t) {
    const w = readChapters(t.widget);
    const shown = { ...w, items: w.items.length > 0 ? w.items : samples().slice(0, 1) };
    const { w: width, h } = (SIZES.get(w.style) ?? barSize)(t, shown);
    return { w: width + MARGIN, h: h + MARGIN };
  },
  props: chaptersPanel,
};
