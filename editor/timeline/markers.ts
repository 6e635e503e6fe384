// The marks on a clip's block for its keyframes and the events of widgets.
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { KF } from '../model/keyframes';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { Playback } from '../playback/playback';
import { _deleteKf } from './commands';
import { blockKinds, type Moment } from './kinds';
import { timeToX } from './scale';

const shown = new WeakMap<Element, Moment>();

/** The moment that an element of a block marks, if it is a mark. */
export const momentOf = (element: Element): Moment | undefined => shown.get(element);

function mark(className: string, moment: Moment): HTMLElement {
  const element = U.el('div', className);
  element.style.left = `${timeToX(moment.t)}px`;
  element.title = moment.title;
  shown.set(element, moment);
  return element;
}

const keyframes = (clip: Clip): Moment[] =>
  KF.times(clip)
    .filter((t) => t >= 0 && t <= clip.duration)
    .map((t) => ({
      t,
      title: `${I18N.t('tl.kfMarker')}${U.fmtTime(t)}${I18N.t('tl.kfMarkerTitle')}`,
      remove: () => _deleteKf(clip, t),
    }));

function event(clip: Clip, { t, title, remove }: Moment): Moment {
  const time = U.clamp(t, 0, clip.duration);
  const tip = `${title && `${title} — `}${U.fmtTime(time)}${I18N.t('widget.eventMarkerTip')}`;
  return { t: time, title: tip, remove };
}

export function markers(clip: Clip): HTMLElement[] {
  const marks = keyframes(clip).map((moment) => mark('clip-key', moment));
  // not built yet: the reading areas and events of widgets
  const events = blockKinds.get(clip.type)?.moments(clip) ?? [];
  return marks.concat(events.map((moment) => mark('clip-event', event(clip, moment))));
}

export function pressMarker(press: PointerEvent, clip: Clip, moment: Moment): void {
  // The right button removes by the menu event that follows.
  if (press.button !== 0) return;
  if (press.altKey) {
    moment.remove();
    return;
  }
  S.select([clip.id]);
  Playback.seek(clip.start + moment.t);
}
