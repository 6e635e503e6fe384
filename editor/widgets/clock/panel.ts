// The sections of a clock in the properties panel.
import { I18N, type TextKey } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _select, type Option } from '../../panels/kit/simple';
import { percent } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { Preview } from '../../preview/preview';
import { _textRow, _valueRow, belowLabel, infoLine, optionsOf, rebuilds } from '../core/panel/rows';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { applyLook, type Clock, clockDefaults, LOOKS, readClock } from './settings';
import { digital, parse, timeAt } from './time';

const fields = recordFields('widget', clockDefaults);

/** The words are kept as they are typed. */
const WRITTEN = {
  read: (typed: string) => (parse(typed) === undefined ? undefined : typed.trim()),
  show: (time: string) => time,
};

type Hour = 'startClock' | 'endClock';

const hourRow = (section: HTMLElement, clip: WidgetClip, label: TextKey, field: Hour, placeholder: string) =>
  _valueRow(section, I18N.t(label), () => fields.valueOf(clip, field), fields.write(clip, field), WRITTEN, {
    placeholder,
    maxLength: 8,
  });

/** When a range is short its seconds count. */
const SHORT = 7200;

const hours = (section: HTMLElement, clip: WidgetClip, w: WidgetSettings): void =>
  infoLine(section, () => {
    const now = readClock(w);
    const [from, to] = [0, clip.duration].map((tl) => timeAt(clip, now, tl));
    const look = { h12: false, digiSec: to - from < SHORT };
    return I18N.t('widget.clInfo', { a: digital(look, from), b: digital(look, to) });
  });

function time(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const now = readClock(w);
  const section = _section(box, `🕰️ ${t('widget.clock')}`, 'Zegar');
  const modes = optionsOf('widget.clMode', ['real', 'film', 'span']);
  const mode = fields.choice(section, clip, 'widget.clMode', modes, 'mode');
  rebuilds(mode);
  belowLabel(mode);
  const isSpan = now.mode === 'span';
  hourRow(section, clip, isSpan ? 'widget.clFrom' : 'widget.clStart', 'startClock', '08:00');
  if (isSpan) hourRow(section, clip, 'widget.clTo', 'endClock', '17:00');
  hours(section, clip, w);
  rebuilds(fields.toggle(section, clip, 'widget.clShowSec', 'showSec'));
  if (now.showSec) fields.toggle(section, clip, 'widget.clSmooth', 'smoothSec');
  rebuilds(fields.toggle(section, clip, 'widget.clDigital', 'showDigital'));
  if (now.showDigital) {
    fields.toggle(section, clip, 'widget.clH12', 'h12');
    fields.toggle(section, clip, 'widget.clDigiSec', 'digiSec');
  }
  _textRow(section, t('widget.label'), () => w.label, fields.write(clip, 'label'), {
    placeholder: t('widget.clLabelPh'),
    maxLength: 24,
  });
  _hint(section, t('widget.clHint'));
}

function looks(box: HTMLElement, clip: WidgetClip, { face }: Clock): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd widżetu');
  const styles = Object.entries(LOOKS).map(([id, { ico }]): Option => [
    id,
    Preview._icoLabel(ico, t(`widget.clLook.${id}`)),
  ]);
  const style = _select(
    section,
    t('widget.lookStyle'),
    styles,
    () => fields.valueOf(clip, 'look'),
    (id) => applyLook(clip, id),
  );
  rebuilds(style);
  const numerals = ['arabic', 'roman', 'quarters', 'none'].map((id): Option => [id, t(`widget.clNum.${id}`)]);
  fields.choice(section, clip, 'widget.clNumerals', numerals, 'numerals');
  const marks = optionsOf('widget.clTicks', ['minute', 'hours', 'bars']);
  fields.choice(section, clip, 'widget.clTicks', marks, 'ticks');
  const shapes: Option[] = [
    ['', t('widget.clHands.auto')],
    ...optionsOf('widget.clHands', ['leaf', 'bar', 'line']),
  ];
  fields.choice(section, clip, 'widget.clHands', shapes, 'handShape');
  const { settings } = LOOKS.classic;
  const dial = fields.colourOpt(section, clip, 'widget.face', 'face', settings.face);
  rebuilds(dial);
  if (face) fields.number(section, clip, 'widget.clFaceAlpha', [0.1, 1, 0.01], 'faceAlpha', percent);
  fields.colourOpt(section, clip, 'widget.clRim', 'rim', settings.rim);
  fields.colour(section, clip, 'widget.clInk', 'ink');
  fields.colour(section, clip, 'widget.clHand', 'hand');
  fields.colour(section, clip, 'widget.clSec', 'sec');
  fields.toggle(section, clip, 'widget.progGlow', 'glow');
  _hint(section, t('widget.clLookHint'));
}

export function clockPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  time(box, clip, w);
  looks(box, clip, readClock(w));
}
