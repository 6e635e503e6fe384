// The sections of the figures of a trip in the properties panel.
import { textEl } from '../../base/window/elements';
import { I18N, type TextKey } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _btnRow, type Option } from '../../panels/kit/simple';
import { recordFields } from '../../panels/tabs/record-fields';
import { cardFields } from '../core/panel/card-fields';
import { add } from '../core/insert';
import { decimalSeparator } from '../core/label';
import { _textRow, optionsOf, rebuilds } from '../core/panel/rows';
import { _ytTime } from '../core/times';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { speedos } from '../speedometer/values/speedos';
import { fmtDist } from './figures';
import { readTrip, STATS, type Trip, tripDefaults } from './settings';
import { knowsSpeed, source, table } from './table';

const fields = recordFields('widget', tripDefaults);

/** What is known of the trip, or what is missing. */
function status(clip: WidgetClip, w: Trip, all: WidgetClip[]): string {
  const { t } = I18N;
  if (all.length === 0) return `⚠️ ${t('widget.tripNoSpeedo')}`;
  const trip = table(clip, w.srcId);
  // A table may exist and still hold no reading, when the speedometer knows no speed during this
  // clip.
  if (!trip?.hasValues) {
    const speedo = source(clip, w.srcId);
    // Tells two cases apart: readings exist but not at this time, or there are none at all. A
    // speedometer that is a second or more away isn't picked as the source, so then all of them
    // are asked.
    const isElsewhere = (speedo ? [speedo] : all).some(knowsSpeed);
    return `⚠️ ${t(isElsewhere ? 'widget.tripElsewhere' : 'widget.tripNoData')}`;
  }
  const { units, top } = trip;
  // Distances are running sums, so the last one is the whole trip; a table has at least two steps,
  // so there is a last one.
  const dist = fmtDist(trip.dist.at(-1)!, w, units);
  return `✅ ${t('widget.tripOk', { dist, max: Math.round(top), unit: units.speed })}`;
}

function figures(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const now = readTrip(w);
  const all = speedos();
  const section = _section(box, `🗺️ ${t('widget.trip')}`, 'Statystyki trasy');
  section.append(textEl('p', 'hint num', status(clip, now, all)));
  // One speedometer leaves nothing to choose. A stored choice still shows the list, so that it can
  // be set back to automatic even after its speedometer is gone.
  if (all.length > 1 || now.srcId) {
    const nameOf = (one: WidgetClip): string =>
      `🏎️ ${t('widget.speedo')} ${_ytTime(one.start)}–${_ytTime(endOf(one))}`;
    const options = all.map((one): Option => [one.id, nameOf(one)]);
    // The empty id is also the default, and makes source() take the speedometer that shares the
    // most time with the clip.
    const automatic: Option = ['', t('widget.tripSrcAuto')];
    // The status line above depends on the chosen speedometer, so it has to be built anew.
    rebuilds(fields.choice(section, clip, 'widget.tripSrc', [automatic, ...options], 'srcId'));
  }
  if (all.length === 0) _btnRow(section, [[`🏎️ ${t('widget.tripAddSpeedo')}`, () => add('speedo')]]);
  for (const stat of STATS)
    fields.toggle(section, clip, `widget.trip.${stat}Full` as TextKey, `show_${stat}`);
  fields.toggle(section, clip, 'widget.tripAvgMoving', 'avgMoving');
  // The place in the list is the number of decimals: "12,43 km" is the third and has the value
  // "2".
  const precisions = ['12 km', '12,4 km', '12,43 km'].map((text, n): Option => [String(n), text]);
  fields.choice(section, clip, 'widget.tripDistDec', precisions, 'distDec');
  fields.toggle(section, clip, 'widget.tripMeters', 'meters');
  decimalSeparator(section, w, () => fields.valueOf(clip, 'decSep'));
  // Takes the title from the raw settings, because readTrip trims it and a space typed at the end
  // would be lost.
  _textRow(section, t('widget.tripTitle'), () => w.title, fields.write(clip, 'title'), {
    placeholder: t('widget.tripTitlePh'),
    maxLength: 30,
  });
  _hint(section, t('widget.tripHint'));
}

function looks(box: HTMLElement, clip: WidgetClip, { showChart }: Trip): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd widżetu');
  const layouts: Option[] = [
    ['column', `☰ ${t('widget.tripLayout.column')}`],
    ['row', `▥ ${t('widget.tripLayout.row')}`],
  ];
  fields.choice(section, clip, 'widget.tripLayout', layouts, 'layout');
  // The row of chart modes below exists just while the chart is on, so this switch rebuilds the
  // panel.
  rebuilds(fields.toggle(section, clip, 'widget.tripChart', 'showChart'));
  const modes = optionsOf('widget.tripChartMode', ['sofar', 'all']);
  if (showChart) fields.choice(section, clip, 'widget.tripChartMode', modes, 'chartMode');
  fields.colour(section, clip, 'widget.accentColor', 'accent');
  cardFields(section, clip, fields);
  fields.toggle(section, clip, 'widget.progGlow', 'glow');
}

export function tripPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  // Gets the raw settings, since it needs the untrimmed title besides what readTrip returns; the
  // looks need the read ones alone.
  figures(box, clip, w);
  looks(box, clip, readTrip(w));
}
