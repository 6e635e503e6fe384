// The label beside the value of a widget, and how that value writes its decimals.
import { I18N, type TextKey } from '../../i18n/i18n';
import { _select, type Option } from '../../panels/kit/simple';
import { defaults } from './kinds';
import { _textRow, optionsOf } from './panel/rows';
import { LABEL_POS } from './times';
import type { WidgetSettings } from './types';

interface Labelled {
  label: string;
  /** One of `LABEL_POS`. */
  labelPos: string;
}

/**
 * A label of nothing but spaces leaves the value alone, without a stray space or empty line. "
 * Laps " and "3" give "3 Laps" for `after`, and "Laps 3" for any place that isn't named here, so
 * an unknown `labelPos` still shows both. The line breaks count as separate lines when
 * `boxOfLines` or `textBox` measures the result.
 */
export function withLabel(value: string, { label: written, labelPos }: Labelled): string {
  const label = written.trim();
  if (!label) return value;
  if (labelPos === 'above') return `${label}\n${value}`;
  if (labelPos === 'below') return `${value}\n${label}`;
  return labelPos === 'after' ? `${value} ${label}` : `${label} ${value}`;
}

const LABEL_LENGTH = 40;

/**
 * Stores the words as they were typed, spaces included; `withLabel` trims them only when it joins
 * them to the value.
 */
export function labelRow(section: HTMLElement, w: WidgetSettings, example: TextKey): void {
  _textRow(
    section,
    I18N.t('widget.label'),
    () => w.label,
    (label) => (w.label = label),
    { placeholder: I18N.t(example), maxLength: LABEL_LENGTH },
  );
}

export function labelPlace(section: HTMLElement, w: WidgetSettings, present: () => string): void {
  const places = optionsOf('widget.labelPos', LABEL_POS);
  _select(section, I18N.t('widget.labelPos'), places, present, (place) => (w.labelPos = place));
}

export function decimalSeparator(
  section: HTMLElement,
  w: WidgetSettings,
  present: () => string,
): HTMLElement {
  // Made anew at each call, so reversing it in place below alters no other list.
  const separators: Option[] = [
    [',', I18N.t('widget.decComma')],
    ['.', I18N.t('widget.decDot')],
  ];
  // The one that new widgets of the kind have comes first.
  if (defaults(w.kind).decSep === '.') separators.reverse();
  return _select(
    section,
    I18N.t('widget.decSep'),
    separators,
    present,
    (separator) => (w.decSep = separator),
  );
}
