// Controls for the settings of a chart. What its record lacks is read with the default of its kind.
import { redraw } from '../../../base/redraw';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { _color } from '../../../panels/kit/colour';
import { inEach } from '../../../panels/kit/run-set';
import { _check, _select } from '../../../panels/kit/simple';
import { _slider } from '../../../panels/kit/slider';
import type { FieldsOf, Format, Steps } from '../../../panels/tabs/fields';
import { _textRow, optionsOf } from '../../core/panel/rows';
import type { WidgetClip } from '../../core/types';
import { type ChartFields, readChart } from '../settings';

/** Other controls come and go with these. */
const REBUILDING = new Set<keyof ChartFields>([
  'showTitle',
  'imgMode',
  'imgFit',
  'card',
  'glow',
  'tourForm',
  'tourDir',
  'showRank',
  'vertText',
  'barColors',
  'grad',
  'refl',
]);

export type Fields = ReturnType<typeof fieldsOf>;

export function fieldsOf(clip: WidgetClip) {
  const read = (): ChartFields => readChart(clip.text.widget);

  const write =
    <Field extends keyof ChartFields>(field: Field) =>
    (value: ChartFields[Field]): void => {
      // Other selected charts may lack the field, and the change would pass them by.
      inEach(({ text }) => {
        if (text?.widget) text.widget[field] ??= readChart(text.widget)[field];
      });
      clip.text.widget[field] = value;
      if (REBUILDING.has(field)) redraw('panel');
    };

  return {
    read,
    write,

    /** The texts of the options are those of the label, followed by the value; others are given with it. */
    choice(
      section: HTMLElement,
      label: TextKey,
      field: FieldsOf<ChartFields, string>,
      options: readonly (string | readonly [value: string, label: string])[],
    ): void {
      const rows = options.flatMap((option) =>
        typeof option === 'string' ? optionsOf(label, [option]) : [option],
      );
      _select(section, I18N.t(label), rows, () => read()[field], write(field));
    },

    toggle(section: HTMLElement, label: TextKey, field: FieldsOf<ChartFields, boolean>): HTMLInputElement {
      return _check(section, I18N.t(label), () => read()[field], write(field));
    },

    number(
      section: HTMLElement,
      label: TextKey,
      field: FieldsOf<ChartFields, number>,
      [min, max, step]: Steps,
      fmt: Format,
    ): void {
      _slider(section, I18N.t(label), min, max, step, () => read()[field], write(field), fmt);
    },

    /** `empty` is shown for an empty colour. */
    colour(
      section: HTMLElement,
      label: TextKey,
      field: FieldsOf<ChartFields, string>,
      empty?: () => string,
    ): void {
      _color(section, I18N.t(label), () => read()[field] || empty?.(), write(field));
    },

    words(
      section: HTMLElement,
      label: TextKey,
      field: FieldsOf<ChartFields, string>,
      maxLength: number,
      placeholder: string,
    ): void {
      _textRow(section, I18N.t(label), () => read()[field], write(field), { placeholder, maxLength });
    },
  };
}
