// The stopwatch's section of the properties panel.
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _check, _select } from '../../panels/kit/simple';
import { decimalSeparator, labelPlace, labelRow } from '../core/label';
import { _startStopRow, belowLabel, type StartStopKeys } from '../core/rows';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { read } from './time';
import { FORMATS, formatLabel } from './time-text';

/** Of all clocks that run and are stopped. */
export const CLOCK_KEYS: StartStopKeys = {
  start: 'widget.startHere',
  end: 'widget.stopHere',
  endIco: '⏸',
  infoStart: 'widget.startInfo',
  infoEnd: 'widget.stopInfo',
  infoNone: 'widget.stopNone',
  beforeStart: 'widget.stopBeforeStart',
};

export function _propsStopwatch(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `⏱️ ${t('widget.stopwatch')}`, 'Stoper');
  const formats = FORMATS.map((format) => [format, formatLabel(format, read(w))] as const);
  const format = _select(
    section,
    t('widget.format'),
    formats,
    () => read(w).format,
    (chosen) => {
      w.format = chosen;
      redraw('panel');
    },
  );
  belowLabel(format);
  if (read(w).format.includes('.')) {
    const separator = decimalSeparator(section, w, () => read(w).decSep);
    separator.addEventListener('change', () => redraw('panel'));
  }
  labelRow(section, w, 'widget.labelPh');
  labelPlace(section, w, () => read(w).labelPos);
  _startStopRow(section, clip, w, CLOCK_KEYS);
  _check(
    section,
    t('widget.realTime'),
    () => w.realTime,
    (on) => (w.realTime = on),
  );
  _hint(section, t('widget.stopwatchHint'));
}
