// The pictures of a chart's categories: how they fill its bars, and a row for each name to choose one.
import { el } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { _hint } from '../../../panels/kit/hint';
import { onRefresh } from '../../../panels/kit/refresh';
import { alone } from '../../../panels/kit/run-set';
import { _section } from '../../../panels/kit/section';
import type { WidgetClip } from '../../core/types';
import { pictureRow } from '../../core/pictures/row';
import { pictureKey } from '../kit/pictures';
import { S0 } from '../kit/s0';
import { readChart } from '../settings';
import type { Fields } from './fields';

const MOST_ROWS = 40;

/** The map is replaced, never changed: looks and undo steps may hold the old one. */
function setPicture(clip: WidgetClip, name: string, id: string | null): void {
  const { [pictureKey(name)]: _, ...others } = readChart(clip.text.widget).images;
  clip.text.widget.images = id ? { ...others, [pictureKey(name)]: id } : others;
}

function pictureRows(section: HTMLElement, clip: WidgetClip): void {
  const holder = el('div');
  let shown = '';
  const show = (): void => {
    const names = S0.data(readChart(clip.text.widget))
      .cats.slice(0, MOST_ROWS)
      .map(({ name }) => name);
    if (JSON.stringify(names) === shown) return;
    shown = JSON.stringify(names);
    holder.replaceChildren();
    for (const name of names) {
      pictureRow(
        holder,
        name,
        () => readChart(clip.text.widget).images[pictureKey(name)] ?? null,
        (id) => alone((each) => setPicture(each as WidgetClip, name, id)),
      );
    }
  };
  show();
  onRefresh(holder, show);
  section.append(holder);
}

export function pictureSection(box: HTMLElement, clip: WidgetClip, fields: Fields): void {
  const section = _section(box, `🖼️ ${I18N.t('chart.images')}`, 'Grafiki na słupkach');
  const { imgMode, imgFit } = fields.read();
  fields.choice(section, 'chart.imgMode', 'imgMode', ['icon', 'fill', 'off']);
  if (imgMode === 'fill') {
    fields.choice(section, 'chart.imgFit', 'imgFit', ['cover', 'contain', 'stretch']);
    if (imgFit !== 'stretch')
      fields.choice(section, 'chart.imgAlign', 'imgAlign', ['start', 'center', 'end']);
  }
  fields.choice(section, 'chart.iconShape', 'iconShape', ['circle', 'square']);
  pictureRows(section, clip);
  _hint(section, I18N.t('chart.imagesHint'));
}
