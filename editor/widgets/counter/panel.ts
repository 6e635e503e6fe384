// The sections of a counter in the properties panel.
import { I18N, type TextKey } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { iconOptions, type Option } from '../../panels/kit/simple';
import { recordFields } from '../../panels/tabs/record-fields';
import { decimalSeparator, labelPlace, labelRow } from '../core/label';
import { _startStopRow, _textRow, _valueRow, optionsOf, rebuilds, RUN_KEYS } from '../core/panel/rows';
import { PROG_EASE } from '../core/times';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { type Counter, counterDefaults, readCounter } from './number';

const fields = recordFields('widget', counterDefaults);

/** "12 500,5" */
function numberOf(typed: string): number | undefined {
  // `\s` covers the no-break space too. Only the first comma becomes a point, so "1,2,3" ends as
  // "1.2,3", which isn't a number and gives undefined.
  const text = typed.replace(/\s/g, '').replace(',', '.').replace('−', '-');
  // Empty text is caught first, since `Number('')` would be 0.
  return text && Number.isFinite(Number(text)) ? Number(text) : undefined;
}

function valueRow(section: HTMLElement, clip: WidgetClip, label: TextKey, field: 'vFrom' | 'vTo'): void {
  // Fixed when the row is built: a change of the decimal sign shows here only once the row is
  // built again.
  const isDot = fields.valueOf(clip, 'decSep') === '.';
  const show = (value: number): string => (isDot ? String(value) : String(value).replace('.', ','));
  const get = (): number => fields.valueOf(clip, field);
  const written = { read: numberOf, show };
  const row = _valueRow(section, I18N.t(label), get, fields.write(clip, field), written, { maxLength: 16 });
  row.inputMode = 'decimal';
}

/**
 * The index serves as the option's id, so the four samples stand for 0 to 3 decimals, the range
 * that `readCounter` allows.
 */
const PRECISIONS: Option[] = ['1250', '1250,5', '1250,50', '1250,500'].map((text, n) => [String(n), text]);
/**
 * The ids must be keys of `SEPS`; `fmt` writes no separator for an unknown one.
 */
const THOUSANDS: Option[] = [
  ['space', '12 500'],
  ['comma', '12,500'],
  ['dot', '12.500'],
  ['none', '12500'],
];

function figures(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `🔢 ${t('widget.counter')}`, 'Licznik');
  valueRow(section, clip, 'widget.cnFrom', 'vFrom');
  valueRow(section, clip, 'widget.cnTo', 'vTo');
  // Wrapped in `rebuilds` because the row for the decimal sign, further down, depends on this
  // choice.
  rebuilds(fields.choice(section, clip, 'widget.progDecimals', PRECISIONS, 'decimals'));
  fields.choice(section, clip, 'widget.cnThousands', THOUSANDS, 'thousands');
  // Asks the rounded and clamped count, so a setting such as 0.4 counts as no decimals and offers
  // no decimal sign.
  if (readCounter(w).decimals > 0)
    rebuilds(decimalSeparator(section, w, () => fields.valueOf(clip, 'decSep')));
  _textRow(section, t('widget.cnPrefix'), () => w.prefix, fields.write(clip, 'prefix'), {
    placeholder: '$ · +',
    maxLength: 12,
  });
  _textRow(section, t('widget.cnSuffix'), () => w.suffix, fields.write(clip, 'suffix'), {
    placeholder: t('widget.cnSuffixPh'),
    maxLength: 16,
  });
  fields.choice(section, clip, 'widget.progEase', optionsOf('widget.progEase', PROG_EASE), 'ease');
  _startStopRow(section, clip, w, RUN_KEYS);
  fields.toggle(section, clip, 'widget.cnPop', 'pop');
  labelRow(section, w, 'widget.cnLabelPh');
  labelPlace(section, w, () => fields.valueOf(clip, 'labelPos'));
  _hint(section, t('widget.cnHint'));
}

/**
 * The keys are the values of `look` and also the endings of the translation keys used for the
 * styles' names.
 */
const LOOK_ICO = { plain: '🔢', roll: '🎰' };

function looks(box: HTMLElement, clip: WidgetClip, { look, rollBg }: Counter): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd widżetu');
  const styles = iconOptions(LOOK_ICO, (id) => t(`widget.cnLook.${id}`));
  rebuilds(fields.choice(section, clip, 'widget.lookStyle', styles, 'look'));
  // The settings for leading zeros and panes matter only to the drums, and the colour only when
  // panes are drawn. The two fields that decide this are therefore wrapped in `rebuilds`.
  if (look === 'roll') {
    const zeros = optionsOf('widget.cnLead', ['dim', 'hide', 'show']);
    fields.choice(section, clip, 'widget.cnLead', zeros, 'lead');
    rebuilds(fields.toggle(section, clip, 'widget.cnRollBg', 'rollBg'));
    if (rollBg) fields.colour(section, clip, 'widget.cnCell', 'cellColor');
  }
  _hint(section, t('widget.cnLookHint'));
}

/**
 * `figures` gets the widget's own settings, while `looks` gets them as read by `readCounter`.
 */
export function counterPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  figures(box, clip, w);
  looks(box, clip, readCounter(w));
}
