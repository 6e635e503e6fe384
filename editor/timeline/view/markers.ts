// The marks on a clip's block for its keyframes and the events of widgets.
import { fmtTime } from '../../base/values/time-texts';
import { el } from '../../base/window/elements';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { _deleteKf } from '../edits/commands';
import { blockKindOf, type Moment } from '../kinds';
import { timeToX } from './scale';

interface Mark extends Moment {
  className: string;
}

const keyframes = (clip: Clip): Mark[] =>
  KF.times(clip)
    .filter((t) => t >= 0 && t <= clip.duration)
    .map((t) => ({
      className: 'clip-key',
      t,
      title: `${I18N.t('tl.kfMarker')}${fmtTime(t)}${I18N.t('tl.kfMarkerTitle')}`,
      remove: () => _deleteKf(clip, t),
    }));

function eventMark(clip: Clip, { t, title, isArea, remove }: Moment): Mark {
  const time = clamp(t, 0, clip.duration);
  if (isArea) return { className: 'clip-event region', t: time, title, remove };
  const tip = `${title && `${title} — `}${fmtTime(time)}${I18N.t('widget.eventMarkerTip')}`;
  return { className: 'clip-event', t: time, title: tip, remove };
}

function marksOf(clip: Clip): Mark[] {
  const events = blockKindOf(clip)?.moments(clip) ?? [];
  return [...keyframes(clip), ...events.map((moment) => eventMark(clip, moment))];
}

export const markers = (clip: Clip): HTMLElement[] =>
  marksOf(clip).map(({ className, t, title }) => {
    const element = el('div', className);
    element.style.left = `${timeToX(t)}px`;
    element.title = title;
    return element;
  });

/** The moment that a part of the clip's block marks, read anew: a block outlives changes that it doesn't show. */
export function momentOf(clip: Clip, block: HTMLElement, part: HTMLElement): Moment | undefined {
  const shown = [...block.querySelectorAll('.clip-key, .clip-event')];
  return marksOf(clip)[shown.indexOf(part)];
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
