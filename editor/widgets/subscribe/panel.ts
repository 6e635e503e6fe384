// The sections of a subscribe button in the properties panel.
import { I18N, type TextKey } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _btnRow } from '../../panels/kit/simple';
import { percent } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { _textRow, rebuilds } from '../core/panel/rows';
import { addSounds, type Sound } from '../core/sounds';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { clicks, readSubscribe, subscribeDefaults } from './settings';

const fields = recordFields('widget', subscribeDefaults);

/** The bell rings just after its click. */
const RING_AFTER = 0.04;

export function soundsOf(clip: WidgetClip): Sound[] {
  const w = readSubscribe(clip.text.widget);
  // Clicks are timed in the widget's own seconds and become film seconds here. With the defaults
  // and speed 2, the bell's click at 2.6 comes 1.3 s after the clip's start.
  const all = clicks(w).map(({ k, t }) => ({ k, time: clip.start + t / w.speed }));
  // A click exactly at the end still counts. Rings are made from this list, so a bell whose click
  // is cut off stays silent, while a ring itself may fall up to 0.04 s past the end.
  const heard = all.filter(({ time }) => time <= endOf(clip));
  const rings = heard
    .filter(({ k }) => k === 'bell')
    .map(({ time }) => ({ id: 'ding', time: time + RING_AFTER }));
  return [...heard.map(({ time }) => ({ id: 'click', time })), ...rings];
}

export function subscribePanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `🔔 ${t('widget.subscribe')}`, 'Subskrybuj');
  // Shows the stored text rather than that of readSubscribe, which puts default words in an empty
  // field and would hide the placeholder.
  const words = (
    label: TextKey,
    field: 'text' | 'doneText' | 'channel',
    example: TextKey,
    maxLength: number,
  ): HTMLElement =>
    _textRow(section, t(label), () => w[field], fields.write(clip, field), {
      placeholder: t(example),
      maxLength,
    });
  words('widget.subTextL', 'text', 'widget.subText', 24);
  words('widget.subDoneL', 'doneText', 'widget.subDone', 24);
  // The avatar's colour further down has a row just when there is a channel, so a change here has
  // to rebuild the panel.
  rebuilds(words('widget.subChannel', 'channel', 'widget.subChannelPh', 30));
  fields.toggle(section, clip, 'widget.subLike', 'showLike');
  fields.toggle(section, clip, 'widget.subBell', 'showBell');
  fields.toggle(section, clip, 'widget.subCursor', 'showCursor');
  const seconds = (s: number): string => `${s.toFixed(1)} s`;
  // This range and the next lie inside the limits of readSubscribe (at least 0.3 s, speed 0.25 to
  // 4), so a picked value is used as it is.
  fields.number(section, clip, 'widget.subClickAt', [0.4, 5, 0.1], 'clickAt', seconds);
  fields.number(section, clip, 'widget.subSpeed', [0.5, 2, 0.05], 'speed', percent);
  fields.toggle(section, clip, 'widget.subPopIn', 'popIn');
  fields.toggle(section, clip, 'widget.subPopOut', 'popOut');
  // Worked out at the press, not when the panel is built, so the sounds follow the clip as it is
  // then.
  const add = (): void => void addSounds(soundsOf(clip), 'widget.subSoundsAdded');
  _btnRow(section, [[`🔊 ${t('widget.subSounds')}`, add]]);
  _hint(section, t('widget.subHint'));

  const look = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd widżetu');
  const { channel, card } = readSubscribe(w);
  fields.colour(look, clip, 'widget.subColor', 'color');
  fields.colour(look, clip, 'widget.subDoneColor', 'doneColor');
  if (channel) fields.colour(look, clip, 'widget.subAvatar', 'avatarColor');
  rebuilds(fields.toggle(look, clip, 'widget.subCard', 'card'));
  if (card) {
    fields.colour(look, clip, 'widget.tripPanelColor', 'cardColor');
    fields.number(look, clip, 'widget.progTrackAlpha', [0, 1, 0.01], 'cardAlpha', percent);
  }
}
