// What a subscribe button can be set to, and when it is clicked.
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { readSettings } from '../core/kinds';
import type { WidgetSettings } from '../core/types';

export const subscribeDefaults = () => ({
  /** Empty: in the words of the interface. */
  text: '',
  doneText: '',
  channel: '',
  showLike: true,
  showBell: true,
  showCursor: true,
  /** Seconds until the first click. */
  clickAt: 1,
  speed: 1,
  popIn: true,
  popOut: true,
  color: '#e5202e',
  doneColor: '#3d3d3d',
  avatarColor: '#7b2ff7',
  card: true,
  cardColor: '#0f0f0f',
  cardAlpha: 0.88,
});
export type Subscribe = ReturnType<typeof subscribeDefaults>;

export function readSubscribe(w: WidgetSettings): Subscribe {
  const read = readSettings(subscribeDefaults(), w);
  return {
    ...read,
    text: read.text.trim() || I18N.t('widget.subText'),
    doneText: read.doneText.trim() || I18N.t('widget.subDone'),
    channel: read.channel.trim(),
    clickAt: Math.max(0.3, read.clickAt || 1),
    speed: clamp(read.speed || 1, 0.25, 4),
  };
}

export type Clicked = 'like' | 'sub' | 'bell';

const BETWEEN = 0.8;

/** In seconds of the widget, which run `speed` times as fast as those of the film. */
export function clicks({ showLike, showBell, clickAt }: Subscribe): { k: Clicked; t: number }[] {
  const all = [showLike && 'like', 'sub', showBell && 'bell'].filter((k): k is Clicked => k !== false);
  return all.map((k, i) => ({ k, t: clickAt + BETWEEN * i }));
}
