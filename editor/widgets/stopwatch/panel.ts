// The stopwatch's section of the properties panel.
import { I18N } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import type { Option } from '../../panels/kit/simple';
import { recordFields } from '../../panels/tabs/record-fields';
import { decimalSeparator, labelPlace, labelRow } from '../core/label';
import { _startStopRow, belowLabel, rebuilds, type StartStopKeys } from '../core/panel/rows';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { defaults, read, type Stopwatch } from './time';
import { FORMATS, formatLabel } from './time-text';

const fields = recordFields<'widget', Stopwatch>('widget', defaults);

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
  const now = read(w);
  // Each label writes the sample time with this stopwatch's own separator, so with a comma the
  // last one reads "ss.cc — 3725,47".
  const formats = FORMATS.map((format): Option => [format, formatLabel(format, now)]);
  // The chosen format decides which rows follow and what the labels say, so a change of it has to
  // build the section anew.
  const format = fields.choice(section, clip, 'widget.format', formats, 'format');
  rebuilds(format);
  belowLabel(format);
  // Only formats with a fraction have a point in their name: 'mm:ss.cc' gets the row for the
  // separator, 'mm:ss' doesn't.
  if (now.format.includes('.')) rebuilds(decimalSeparator(section, w, () => fields.valueOf(clip, 'decSep')));
  labelRow(section, w, 'widget.labelPh');
  // The place is handed over as a function, so it can be asked for when it is needed and not just
  // while the section is built.
  labelPlace(section, w, () => fields.valueOf(clip, 'labelPos'));
  _startStopRow(section, clip, w, CLOCK_KEYS);
  fields.toggle(section, clip, 'widget.realTime', 'realTime');
  _hint(section, t('widget.stopwatchHint'));
}
