// The checklist: items that are ticked off at moments of the film.
import { I18N } from '../../i18n/i18n';
import { toMilliseconds } from '../../model/clips/clip-times';
import { nearest } from '../core/items';
import { withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { drawChecklist, sizeOf } from './draw';
import { checklistDefaults, isTicked, type Item, itemsOf, readChecklist } from './list';
import { checklistPanel } from './panel';

const samples = (...times: (number | null)[]): Item[] =>
  (['widget.ckSample1', 'widget.ckSample2', 'widget.ckSample3'] as const).map((key, i) => ({
    text: I18N.t(key),
    t: times[i],
  }));

export const checklist: WidgetKind = {
  group: 'numbers',
  ico: '✅',
  place: 'tl',
  perClip: ['items', 'title'],
  timeLists: ['items'],
  defaults: checklistDefaults,
  text: {
    size: 44,
    font: 'Segoe UI',
    bold: true,
    shadowBlur: 0.3,
    shadowY: 0.06,
  },
  onAdd(clip) {
    const quarter = (n: number): number => toMilliseconds((clip.duration * n) / 4);
    const title = I18N.t('widget.ckDefTitle');
    Object.assign(clip.text.widget, { title, items: samples(quarter(1), quarter(2), quarter(3)) });
  },
  markers: ({ text }) =>
    itemsOf(text.widget)
      .filter((item) => isTicked(item))
      .map(({ t, text: words }) => ({ t: t!, title: `✓ ${words}` })),
  removeAt({ text }, t) {
    const found = nearest(
      itemsOf(text.widget).filter((item) => isTicked(item)),
      t,
    );
    if (found) found.t = null;
    return found !== undefined;
  },
  graphic: () => true,
  sample: () => ({ items: samples(0, 1, null) }),
  /** On a still sample everything has happened long ago. */
  paint: (g, t, options) => drawChecklist(g, t, readChecklist(t.widget), options, options.tl ?? 5),
  box(t) {
    const w = readChecklist(t.widget);
    const items = w.items.length > 0 ? w.items : samples(null).slice(0, 1);
    return withRoom(sizeOf(t, { ...w, items }));
  },
  props: checklistPanel,
};
