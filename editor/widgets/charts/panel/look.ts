// When a chart moves, and how it looks.
import { redraw } from '../../../base/redraw';
import { I18N } from '../../../i18n/i18n';
import { KF } from '../../../model/keyframes';
import { S } from '../../../model/s';
import { step } from '../../../panels/kit/gesture';
import { _hint } from '../../../panels/kit/hint';
import { _section } from '../../../panels/kit/section';
import { _btnRow } from '../../../panels/kit/simple';
import { percent, px } from '../../../panels/tabs/formats';
import { TextClips } from '../../../text/text-clips';
import { _startStopRow, RUN_KEYS } from '../../core/panel/rows';
import type { WidgetClip } from '../../core/types';
import { PALETTES } from '../kit/colours';
import type { Fields } from './fields';

const tenths = (value: number): string => `${value.toFixed(1)} s`;

export function timeSection(box: HTMLElement, clip: WidgetClip, fields: Fields): void {
  const section = _section(box, `⏱️ ${I18N.t('chart.timing')}`, 'Czas wykresu');
  const isTour = clip.text.widget.kind === 'chartTour';
  _startStopRow(section, clip, clip.text.widget, RUN_KEYS);
  fields.number(section, isTour ? 'chart.tourIntro' : 'chart.intro', 'intro', [0, 5, 0.1], tenths);
  fields.number(section, 'chart.hold', 'hold', [0, 10, 0.1], tenths);
  if (!isTour) fields.choice(section, 'chart.stepEase', 'stepEase', ['smooth', 'linear']);
  _hint(section, I18N.t(isTour ? 'chart.tourTimingHint' : 'chart.timingHint'));
}

/** What moves the clip would move the card out of the frame again. */
const PLACE = { x: 0, y: 0, scale: 1, scaleX: 1, scaleY: 1, rotation: 0 };

function _fillFrame(clip: WidgetClip): void {
  const { w: cw, h: ch } = S.canvasSize();
  step(() => {
    Object.assign(clip.text.widget, { cw, ch });
    Object.assign(clip.text, { x: 0, y: 0 });
    for (const property of Object.keys(PLACE)) KF.clear(clip, property);
    Object.assign(clip.transform, PLACE);
  });
  redraw('panel', 'timeline', 'frame');
}

export function lookSection(box: HTMLElement, clip: WidgetClip, fields: Fields): void {
  const section = _section(box, `🎨 ${I18N.t('widget.look')}`, 'Wygląd wykresu');
  const { kind } = clip.text.widget;
  const isOneOf = (...kinds: string[]): boolean => kinds.includes(kind);
  fields.choice(section, 'chart.palette', 'palette', Object.keys(PALETTES));
  const families = [...new Set([fields.read().font, ...TextClips.fonts])];
  fields.choice(
    section,
    'prop.fontFamily',
    'font',
    families.map((family) => [family, family] as const),
  );
  fields.colour(section, 'chart.textColor', 'textColor');
  fields.number(section, 'chart.textScale', 'textScale', [0.4, 2.5, 0.05], percent);
  fields.number(section, 'chart.barThick', 'barThick', [0.2, 1, 0.01], percent);
  if (isOneOf('chartRace', 'chartColumns', 'chartRadial'))
    fields.number(section, 'chart.round', 'round', [0, 0.5, 0.01], (share) => percent(2 * share));
  if (isOneOf('chartRace')) fields.choice(section, 'chart.labelPos', 'labelPos', ['left', 'inside']);
  if (isOneOf('chartDonut', 'chartRadial'))
    fields.number(section, 'chart.hole', 'hole', [0, 0.85, 0.01], percent);
  if (isOneOf('chartDonut'))
    fields.choice(section, 'chart.donutValue', 'donutValue', [
      ['pct', '%'],
      ['value', I18N.t('chart.donutValue.value')],
    ]);
  if (isOneOf('chartLine')) fields.toggle(section, 'chart.area', 'area');
  if (isOneOf('chartRace', 'chartColumns')) fields.toggle(section, 'chart.grid', 'grid');
  // The flight leaves it out.
  fields.toggle(section, 'chart.showPeriod', 'showPeriod').disabled = isOneOf('chartTour');
  fields.toggle(section, 'chart.glow', 'glow');
  fields.toggle(section, 'chart.card', 'card');
  if (fields.read().card) {
    fields.colour(section, 'chart.cardColor', 'cardColor');
    fields.number(section, 'chart.cardAlpha', 'cardAlpha', [0, 1, 0.01], percent);
  }
  fields.number(section, 'chart.cw', 'cw', [200, 4000, 10], px);
  fields.number(section, 'chart.ch', 'ch', [150, 4000, 10], px);
  _btnRow(section, [[`⛶ ${I18N.t('chart.fullFrame')}`, () => _fillFrame(clip)]]);
}
