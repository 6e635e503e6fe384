// Puts a sound on the timeline for each of the last seconds of a countdown, and one for zero.
import { reason } from '../../base/failure';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { addMissing } from '../core/sounds';
import type { WidgetClip } from '../core/types';
import { readCountdown, total, zeroAt } from './time';

const SLACK = 1e-6;

/** The moments of the film that need one. */
export function beepsOf(clip: WidgetClip): { id: string; time: number }[] {
  const w = readCountdown(clip.text.widget);
  const zero = zeroAt(clip, w);
  const wanted = Math.max(1, Math.round(w.warnLast || 3));
  const n = Math.min(wanted, Math.floor(total(clip, w) - SLACK));
  const beeps = Array.from({ length: Math.max(0, n) }, (_, i) => ({ id: 'beep', time: zero - n + i }));
  return [...beeps, { id: 'beepGo', time: zero }]
    .filter(({ time }) => time >= -SLACK && time <= clip.duration + SLACK)
    .map(({ id, time }) => ({ id, time: clip.start + time }));
}

export async function addBeeps(clip: WidgetClip): Promise<void> {
  const beeps = beepsOf(clip);
  if (beeps.length === 0) return U.toast(I18N.t('widget.cdNoBeeps'), true);
  try {
    const n = await addMissing(beeps);
    redraw('timeline');
    U.toast(I18N.t('widget.cdBeepsAdded', { n }));
  } catch (error) {
    U.toast(`${I18N.t('sfx.addError')} ${reason(error)}`, true);
  }
}
