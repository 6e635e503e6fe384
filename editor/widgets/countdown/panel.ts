// The sections of a countdown in the properties panel.
import { I18N } from '../../i18n/i18n';
import { toMilliseconds } from '../../model/clips/clip-times';
import { step } from '../../panels/kit/gesture';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _btnRow, iconOptions, type Option } from '../../panels/kit/simple';
import { percent } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { decimalSeparator, labelPlace, labelRow } from '../core/label';
import { _textRow, _valueRow, belowLabel, infoLine, optionsOf, rebuilds } from '../core/panel/rows';
import { _fmtLocal, _local } from '../core/times';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { fmtDur, parseDur } from '../core/panel/durations';
import { addBeeps } from './beeps';
import { countdownDefaults, readCountdown, zeroAt, type Countdown } from './time';

const fields = recordFields('widget', countdownDefaults);

/**
 * Apart from "auto" these are the formats of `countdownText`, where "hh:mm:ss" is the default
 * branch. A new one needs a case there and a text of its own.
 */
const FORMATS = ['auto', 'ss', 'mm:ss', 'hh:mm:ss', 'ss.d', 'mm:ss.cc'];
const LOOK_ICO = { text: '🔢', ring: '⭕', leader: '🎞️' };

const DAY = 86_400;

function length(section: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const set = fields.write(clip, 'secs');
  // Answers undefined for what can't be a length: unreadable text, zero, or more than a day.
  // "1:30" becomes 90.
  const read = (typed: string): number | undefined => {
    const seconds = parseDur(typed);
    return seconds !== undefined && seconds > 0 && seconds <= DAY ? seconds : undefined;
  };
  const get = (): number => readCountdown(w).secs;
  const options = { placeholder: '10 · 1:30', maxLength: 10 };
  rebuilds(_valueRow(section, t('widget.cdSecs'), get, set, { read, show: fmtDur }, options));

  const startAt = (seconds: number) => step(() => Object.assign(w, { startAt: seconds }));
  // Zero comes `secs` after the start, so the start is put that much earlier. It may lie before
  // the clip: zero at 4 s with a length of 10 s gives -6, and the clip opens with 4 s left.
  const zeroHere = (): void => startAt(toMilliseconds(_local(clip) - get()));
  _btnRow(section, [
    [`⏵ ${t('widget.startHere')}`, () => startAt(_local(clip))],
    [`🎯 ${t('widget.cdZeroHere')}`, zeroHere, 'ghost', t('widget.cdZeroTip')],
    ['↺', () => startAt(0), 'ghost narrow', t('widget.cdReset')],
  ]);
  infoLine(section, () => {
    // Reads the settings anew whenever the line is written, so that it follows a changed start.
    const now = readCountdown(w);
    const zero = zeroAt(clip, now);
    // The tolerance keeps a zero exactly at the clip's end from being marked. 10 s from the start
    // of a clip of 8 s are marked, since zero would come 2 s after its end.
    const warning = zero > clip.duration + 1e-6 ? ` ⚠ ${t('widget.cdZeroOut')}` : '';
    return t('widget.cdInfo', { a: _fmtLocal(now.startAt), z: _fmtLocal(zero) }) + warning;
  });
}

function counting(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  // Read once, while the section is built. Rows whose value decides which others appear, such as
  // mode, format and `warnLast`, therefore go through `rebuilds`.
  const now = readCountdown(w);
  const section = _section(box, `⏳ ${t('widget.countdown')}`, 'Odliczanie');
  const modes = optionsOf('widget.cdMode', ['from', 'end']);
  const mode = fields.choice(section, clip, 'widget.cdMode', modes, 'mode');
  rebuilds(mode);
  belowLabel(mode);
  // In "end" mode `total` and `zeroAt` take the clip's duration and ignore `secs` and `startAt`,
  // so there is nothing to set here.
  if (now.mode !== 'end') length(section, clip, w);
  // The ids of the texts have no colons or dots: "mm:ss.cc" looks for `widget.cdFmt.mmsscc`.
  const formats = FORMATS.map((format): Option => [format, t(`widget.cdFmt.${format.replace(/[:.]/g, '')}`)]);
  rebuilds(fields.choice(section, clip, 'widget.format', formats, 'format'));
  // `countdownText` writes the separator only in the two formats with a dot.
  if (now.format.includes('.')) decimalSeparator(section, w, () => fields.valueOf(clip, 'decSep'));
  _textRow(section, t('widget.cdEndText'), () => w.endText, fields.write(clip, 'endText'), {
    placeholder: t('widget.cdEndTextPh'),
    maxLength: 24,
  });
  // 0 reads as off because `isWarning` is then false for every rest, so no second is coloured or
  // pops. The spring at zero depends on `pulse` alone.
  const seconds = (n: number): string => (n > 0 ? `${n} s` : t('widget.off'));
  const warn = fields.number(section, clip, 'widget.cdWarn', [0, 10, 1], 'warnLast', seconds);
  rebuilds(warn);
  if (now.warnLast > 0) fields.colour(section, clip, 'widget.cdWarnColor', 'warnColor');
  fields.toggle(section, clip, 'widget.cdPulse', 'pulse');
  labelRow(section, w, 'widget.cdLabelPh');
  // Only `drawNumber` looks at `labelPos`; the ring and the old film put their label below the
  // figure.
  if (now.look === 'text') labelPlace(section, w, () => fields.valueOf(clip, 'labelPos'));
  // Takes its count from `warnLast`, or 3 where that is 0, so sounds can be added with the colour
  // switched off.
  _btnRow(section, [[`🔊 ${t('widget.cdBeeps')}`, () => addBeeps(clip)]]);
  _hint(section, t('widget.cdHint'));
}

function looks(box: HTMLElement, clip: WidgetClip, { look }: Countdown): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd widżetu');
  const styles = iconOptions(LOOK_ICO, (id) => t(`widget.cdLook.${id}`));
  rebuilds(fields.choice(section, clip, 'widget.lookStyle', styles, 'look'));
  if (look === 'ring') {
    fields.colour(section, clip, 'widget.progColor', 'accent');
    fields.colour(section, clip, 'widget.progTrack', 'track');
    fields.number(section, clip, 'widget.progTrackAlpha', [0, 1, 0.01], 'trackAlpha', percent);
    // Keeps within the 0.04 to 0.5 that `sizesOf` allows, so each value that can be chosen here is
    // drawn as it is.
    fields.number(section, clip, 'widget.progThick', [0.04, 0.4, 0.01], 'thick', percent);
    fields.toggle(section, clip, 'widget.cdDisc', 'disc');
    fields.toggle(section, clip, 'widget.progGlow', 'glow');
  }
  if (look === 'leader') {
    fields.colour(section, clip, 'widget.cdFace', 'face');
    fields.toggle(section, clip, 'widget.cdGrain', 'grain');
  }
  _hint(section, t('widget.cdLookHint'));
}

export function countdownPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  counting(box, clip, w);
  looks(box, clip, readCountdown(w));
}
