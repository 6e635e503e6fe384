// The stopwatch's section of the properties panel.
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _check, _select } from '../../panels/kit/simple';
import { _startStopRow, _textRow, type StartStopKeys } from '../core/rows';
import { LABEL_POS } from '../core/times';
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

const LABEL_LENGTH = 40;

export function _propsStopwatch(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `⏱️ ${t('widget.stopwatch')}`, 'Stoper');
  const formats = FORMATS.map((format) => [format, formatLabel(format, read(w))] as const);
  _select(
    section,
    t('widget.format'),
    formats,
    () => read(w).format,
    (format) => {
      w.format = format;
      redraw('panel');
    },
  );
  if (read(w).format.includes('.')) {
    const separators = [
      ['.', t('widget.decDot')],
      [',', t('widget.decComma')],
    ] as const;
    _select(
      section,
      t('widget.decSep'),
      separators,
      () => read(w).decSep,
      (separator) => {
        w.decSep = separator;
        redraw('panel');
      },
    );
  }
  _textRow(
    section,
    t('widget.label'),
    () => w.label,
    (label) => (w.label = label),
    { placeholder: t('widget.labelPh'), maxLength: LABEL_LENGTH },
  );
  _select(
    section,
    t('widget.labelPos'),
    LABEL_POS.map((place) => [place, t(`widget.labelPos.${place}`)] as const),
    () => read(w).labelPos,
    (place) => (w.labelPos = place),
  );
  _startStopRow(section, clip, w, CLOCK_KEYS);
  _check(
    section,
    t('widget.realTime'),
    () => w.realTime,
    (on) => (w.realTime = on),
  );
  _hint(section, t('widget.stopwatchHint'));
}
