// Puts a sound on the timeline for each of the last seconds of a countdown, and one for zero.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { addSounds, type Sound } from '../core/sounds';
import type { WidgetClip } from '../core/types';
import { readCountdown, total, zeroAt } from './time';

const SLACK = 1e-6;

/** The moments of the film that need one. */
function beepsOf(clip: WidgetClip): Sound[] {
  const w = readCountdown(clip.text.widget);
  const zero = zeroAt(clip, w);
  const wanted = Math.max(1, Math.round(w.warnLast || 3));
  const n = Math.min(wanted, Math.floor(total(clip, w) - SLACK));
  const beeps = Array.from({ length: Math.max(0, n) }, (_, i) => ({ id: 'beep', time: zero - n + i }));
  return [...beeps, { id: 'beepGo', time: zero }]
    .filter(({ time }) => time >= -SLACK && time <= clip.duration + SLACK)
    .map(({ id, time }) => ({ id, time: clip.start + time }));
}

export function addBeeps(clip: WidgetClip): void {
  const beeps = beepsOf(clip);
  if (beeps.length === 0) U.toast(I18N.t('widget.cdNoBeeps'), true);
  else void addSounds(beeps, 'widget.cdBeepsAdded');
}
