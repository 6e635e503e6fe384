// The sections of a progress widget in the properties panel.
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { step } from '../../panels/kit/gesture';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _btnRow, iconOptions, type Option } from '../../panels/kit/simple';
import { percent } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { decimalSeparator, labelPlace, labelRow } from '../core/label';
import { spanFrame } from '../core/full-width';
import { _startStopRow, optionsOf, rebuilds, type StartStopKeys } from '../core/panel/rows';
import { PROG_EASE } from '../core/times';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { _progLayout, baseSize } from './layout';
import {
  PROG_COUNT,
  PROG_ICO,
  PROG_LINEAR,
  progressDefaults,
  type ProgressSettings,
  readProgress,
} from './settings';

/**
 * Reads and writes single settings of the widget by name for the rows below, with
 * `progressDefaults` standing in for what a widget lacks.
 */
const fields = recordFields<'widget', ProgressSettings>('widget', progressDefaults);

/**
 * Handed to the shared start and stop rows, which are not particular to progress.
 */
const KEYS: StartStopKeys = {
  start: 'widget.progStartHere',
  end: 'widget.progEndHere',
  infoStart: 'widget.progStartInfo',
  infoEnd: 'widget.progEndInfo',
  infoNone: 'widget.progEndNone',
  reset: 'widget.progReset',
};

/** Makes a bar, with its number, as wide as the frame. */
function fullWidth(clip: WidgetClip): void {
  // The length is stored in sizes of the text, while the frame is in pixels. `at.w - at.L` is what
  // doesn't stretch, such as knobs, gap and number, so it comes off the span before the division
  // by `at.S`. The layout is taken first, from the stored settings.
  const { text } = clip;
  const at = _progLayout(text, readProgress(text.widget));
  // `spanFrame` runs inside the step, so that moving the clip and setting the length are undone
  // together. At least 1 is also what `readProgress` allows.
  step(() => (text.widget.len = Math.max(1, (spanFrame(clip) - (at.w - at.L)) / at.S)));
  redraw('panel');
}

function figures(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  // Taken from the settings as read, so a widget without a stored style gets the rows of a ring.
  const { style, showNum, decimals } = readProgress(w);
  const section = _section(box, `📊 ${t('widget.progress')}`, 'Progres');

  const styles = iconOptions(PROG_ICO, (id) => t(`widget.progStyle.${id}`));
  // The style decides which rows follow, so its choice goes through `rebuilds`; so do the number's
  // toggle and the decimals.
  rebuilds(fields.choice(section, clip, 'widget.progStyle', styles, 'style'));
  _startStopRow(section, clip, w, KEYS);
  fields.toggle(section, clip, 'widget.progReverse', 'reverse');
  fields.choice(section, clip, 'widget.progEase', optionsOf('widget.progEase', PROG_EASE), 'ease');
  if (style !== 'number') rebuilds(fields.toggle(section, clip, 'widget.progShowNum', 'showNum'));
  // The index is the stored value: 0, 1 or 2 decimals, the range that `readProgress` rounds and
  // clamps to.
  const precisions = ['47%', '47.5%', '47.52%'].map((text, n): Option => [String(n), I18N.figures(text)]);
  rebuilds(fields.choice(section, clip, 'widget.progDecimals', precisions, 'decimals'));
  if (decimals > 0) decimalSeparator(section, w, () => fields.valueOf(clip, 'decSep'));
  // Without a number, `numberPlace` answers "none" whatever is chosen, so the row would do
  // nothing.
  if (PROG_LINEAR.includes(style) && showNum) {
    const places = optionsOf('widget.progNumPos', ['auto', 'end', 'above', 'inside']);
    fields.choice(section, clip, 'widget.progNumPos', places, 'numPos');
  }
  labelRow(section, w, 'widget.progLabelPh');
  if (style === 'number') labelPlace(section, w, () => fields.valueOf(clip, 'labelPos'));
  _hint(section, t('widget.progHint'));
}

/** These can have round ends. */
const ENDED = ['ring', 'semi', 'barH', 'barV', 'segments', 'stripes', 'scrub', 'radial'];

function indicator(box: HTMLElement, clip: WidgetClip, style: string): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.progLook')}`, 'Wskaźnik');
  const missing = progressDefaults();
  fields.colour(section, clip, 'widget.progColor', 'color', missing.color);
  fields.colourOpt(section, clip, 'widget.progColor2', 'color2', '#7b2ff7');
  fields.colour(section, clip, 'widget.progTrack', 'track', missing.track);
  fields.number(section, clip, 'widget.progTrackAlpha', [0, 1, 0.01], 'trackAlpha', percent);
  // A pie's rim is a fixed share of its radius, and the layout of neither style reads `thick`.
  if (style !== 'pie' && style !== 'battery')
    fields.number(section, clip, 'widget.progThick', [0.04, 0.6, 0.01], 'thick', percent);
  if (PROG_LINEAR.includes(style)) {
    // The layout halves the length of an upright bar, and the shown pixels must follow: 7 at a
    // size of 70 reads 490 px, but 245 px for "barV".
    const unit = style === 'barV' ? 0.5 : 1;
    const px = (len: number): string => `${Math.round(len * baseSize(clip.text) * unit)} px`;
    fields.number(section, clip, 'widget.progLen', [2, 30, 0.1], 'len', px);
  }
  if (PROG_COUNT.includes(style)) {
    const isRadial = style === 'radial';
    // Radial draws four ticks for each one counted, so a stored 10 reads as 40.
    const count = (n: number): string => String(Math.round(n) * (isRadial ? 4 : 1));
    const label = isRadial ? 'widget.progCountRadial' : 'widget.progCount';
    fields.number(section, clip, label, [2, style === 'steps' ? 20 : 30, 1], 'count', count);
  }
  if (ENDED.includes(style)) fields.toggle(section, clip, 'widget.progRound', 'round');
  fields.toggle(section, clip, 'widget.progGlow', 'glow');
  if (style === 'battery') fields.toggle(section, clip, 'widget.progAutoColor', 'autoColor');
  // An upright bar is left out because its length runs along the height.
  if (PROG_LINEAR.includes(style) && style !== 'barV')
    _btnRow(section, [[`↔ ${t('widget.progFullWidth')}`, () => fullWidth(clip)]]);
  _hint(section, t('widget.progLookHint'));
}

/**
 * The style "number" is only a text, so it has no second section.
 */
export function _propsProgress(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  figures(box, clip, w);
  const { style } = readProgress(w);
  if (style !== 'number') indicator(box, clip, style);
}
