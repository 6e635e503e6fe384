// The sections of a checklist in the properties panel.
import { I18N } from '../../i18n/i18n';
import { toMilliseconds } from '../../model/clips/clip-times';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _btnRow, type Option } from '../../panels/kit/simple';
import { recordFields } from '../../panels/tabs/record-fields';
import { cardFields } from '../core/panel/card-fields';
import { change, here, itemRow, near, typeWords } from '../core/items';
import { _textRow } from '../core/panel/rows';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { checklistDefaults, isTicked, type Item, itemsOf } from './list';

const fields = recordFields('widget', checklistDefaults);

function row(section: HTMLElement, clip: WidgetClip, w: WidgetSettings, item: Item, i: number): void {
  const { t } = I18N;
  const done = isTicked(item);
  const isHere = (): boolean => done && near(item.t!, here(clip));
  const tick = (at: number | null) => () => change(clip, () => (item.t = at));
  // The same moment again takes the tick back.
  const toggle = (): void => tick(isHere() ? null : here(clip))();
  itemRow(section, {
    clip,
    t: done ? item.t : null,
    sign: '✓ ',
    timeTitle: done ? undefined : t('widget.ckNotChecked'),
    onTime: done ? undefined : () => tick(here(clip))(),
    text: item.text,
    set: (text) => (item.text = text),
    placeholder: t('widget.ckItemPh', { n: i + 1 }),
    maxLength: 50,
    isNow: isHere,
    buttons: [
      ['📍', toggle, t('widget.ckCheckHere')],
      [
        '✕',
        () => change(clip, () => (w.items = itemsOf(w).filter((one) => one !== item))),
        t('widget.itemDelete'),
      ],
    ],
  });
}

export function checklistPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `✅ ${t('widget.checklist')}`, 'Lista kontrolna');
  _textRow(section, t('widget.tripTitle'), () => w.title, fields.write(clip, 'title'), {
    placeholder: t('widget.ckTitlePh'),
    maxLength: 40,
  });
  const items = itemsOf(w);
  for (const [i, item] of items.entries()) row(section, clip, w, item, i);
  const add = (): void => {
    const text = t('widget.ckItemPh', { n: items.length + 1 });
    change(clip, () => (w.items = [...itemsOf(w), { text, t: null }]));
    typeWords(items.length);
  };
  const tickAll = (at: (i: number) => number | null) => () =>
    change(clip, () => itemsOf(w).forEach((item, i) => (item.t = at(i))));
  const spread = tickAll((i) => toMilliseconds((clip.duration * (i + 1)) / (items.length + 1)));
  _btnRow(section, [
    [`➕ ${t('widget.ckAdd')}`, add, 'accent'],
    [`⚖ ${t('widget.ckSpread')}`, spread],
    ['↺', tickAll(() => null), 'ghost narrow', t('widget.ckClear')],
  ]);
  fields.toggle(section, clip, 'widget.ckProgressive', 'progressive');
  _hint(section, t('widget.ckHint'));

  const look = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd widżetu');
  const boxes: Option[] = [
    ['square', `☐ ${t('widget.ckBox.square')}`],
    ['circle', `◯ ${t('widget.ckBox.circle')}`],
  ];
  fields.choice(look, clip, 'widget.ckBox', boxes, 'box');
  fields.colour(look, clip, 'widget.accentColor', 'accent');
  fields.toggle(look, clip, 'widget.ckStrike', 'strike');
  fields.toggle(look, clip, 'widget.ckDim', 'dimDone');
  cardFields(look, clip, fields);
}
