// The section of the panel that sets the dial.
import { redraw } from '../../../base/redraw';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { _color } from '../../../panels/kit/colour';
import { _hint } from '../../../panels/kit/hint';
import { inEach } from '../../../panels/kit/run-set';
import { _section } from '../../../panels/kit/section';
import { _check, _select, iconOptions } from '../../../panels/kit/simple';
import { _slider } from '../../../panels/kit/slider';
import { degrees, whole } from '../../../panels/tabs/formats';
import { _textRow } from '../../core/panel/rows';
import type { WidgetClip } from '../../core/types';
import { leastStep } from '../dial/scale';
import { applyStyle, STYLE_ICO } from '../dial/styles';
import { isSpeedo, settingsOf } from '../settings';
import type { SpeedoSettings } from '../types';
import { usualRed } from '../values/auto-scale';

const STEPS = [5, 10, 20, 25, 30, 40, 50];
/** Of the scale, at least, and of its sliders. */
const FIVE = 5;
const UNIT_LENGTH = 12;

type NumberField = 'min' | 'max' | 'minor' | 'sweep';

/**
 * Runs anew each time the panel is built. What is worked out here directly, such as the list of
 * steps and the ends of the red zone's slider, stays as it is until the next build; the getters
 * passed to the controls read the settings afresh.
 */
export function dialSection(box: HTMLElement, clip: WidgetClip): void {
  const { t } = I18N;
  const w = clip.text.widget;
  const read = (): SpeedoSettings => settingsOf(w);
  const section = _section(box, `🏎️ ${t('widget.dialSection')}`, 'Tarcza');

  // Writes straight into the widget unless given its own `set`, as for min and max, which have to
  // keep clear of each other.
  const number = (
    field: NumberField,
    [min, max, step]: [number, number, number],
    fmt = whole,
    set = (value: number): void => void (w[field] = value),
  ): void => void _slider(section, t(`widget.${field}`), min, max, step, () => read()[field], set, fmt);
  const toggle = (field: 'showValue' | 'showUnit'): void =>
    void _check(
      section,
      t(`widget.${field}`),
      () => read()[field],
      (on) => (w[field] = on),
    );

  const styles = iconOptions(STYLE_ICO, (id) => t(`widget.style.${id}` as TextKey));
  _select(
    section,
    t('widget.style'),
    styles,
    () => read().style,
    (style) => applyStyle(clip, style),
  );

  // The steps between the numbers depend on the scale.
  number('min', [0, 200, FIVE], whole, (value) => {
    // Stops 5 below the upper end, so that the scale never has zero length: with max at 200,
    // dragging to 200 stores 195.
    w.min = Math.min(value, read().max - FIVE);
    redraw('panel');
  });
  number('max', [20, 400, FIVE], whole, (value) => {
    // The same gap from the other side: with min at 200, dragging to 20 stores 205.
    w.max = Math.max(value, read().min + FIVE);
    // From now on it's the user's own scale.
    inEach((each) => isSpeedo(each) && delete each.text.widget.autoMaxBase);
    redraw('panel');
  });
  // Steps too small for the present scale are left out: up to 240 the 5 is gone and the list
  // begins at 10.
  const steps = STEPS.filter((step) => step >= leastStep(read())).map(
    (step) => [String(step), String(step)] as const,
  );
  // The list holds strings, so the choice is turned back into a number before it is stored.
  _select(
    section,
    t('widget.major'),
    steps,
    () => read().major,
    (step) => (w.major = Number(step)),
  );
  number('minor', [0, 9, 1]);
  number('sweep', [180, 300, 10], degrees);
  _textRow(
    section,
    t('widget.unit'),
    () => read().unit,
    (unit) => (w.unit = unit),
    {
      maxLength: UNIT_LENGTH,
    },
  );
  toggle('showValue');
  toggle('showUnit');

  // Null is the off state of the red zone; there is no separate flag for it.
  const hasRed = (): boolean => read().redFrom !== null;
  _check(section, t('widget.redZone'), hasRed, (on) => {
    // Switching it on again starts from the usual place, not from where it was before: 155 on a
    // scale up to 180.
    w.redFrom = on ? usualRed(read().max, FIVE) : null;
    redraw('panel');
  });
  // The slider exists only while there is a red zone, so the check box above has to redraw the
  // panel to bring it or take it away.
  if (hasRed()) {
    const { min, max } = read();
    const set = (from: number): void => void (w.redFrom = from);
    _slider(section, t('widget.redFrom'), min, max, FIVE, () => read().redFrom ?? max, set, whole);
  }
  for (const field of ['face', 'accent', 'needle', 'red'] as const)
    _color(
      section,
      t(`widget.${field}`),
      () => read()[field],
      (colour) => (w[field] = colour),
    );
  _hint(section, t('widget.dialHint'));
}
