// The value that a speedometer shows at a moment of the film.
import { KF } from '../../../model/keyframes';
import type { Clip } from '../../../model/types';
import type { WidgetClip } from '../../core/types';
import { readingOf } from '../settings';
import { _targetAt, secondIn } from './film-clips';
import { _smooth, meanAround } from './readings';

/** `local` in seconds from the clip's start. */
export const manualValue = (clip: Clip, local: number): number =>
  KF.value(clip, 'gauge', local, Number(clip.text?.widget?.manual) || 0);

/** Null when the film from which it was read isn't seen there. */
export function valueAt(clip: WidgetClip, time: number): number | null {
  const w = clip.text.widget;
  const seconds = Math.max(0, Number(w.smooth) || 0);
  const read = w.source === 'manual' ? null : readingOf(w);
  if (!read?.segs.length) {
    const local = time - clip.start;
    if (seconds === 0 || !KF.has(clip, 'gauge')) return manualValue(clip, local);
    return meanAround(seconds, (offset) => manualValue(clip, local + offset));
  }
  const film = _targetAt(read, time);
  if (!film) return null;
  const speed = film.freeze ? 1 : film.speed || 1;
  return _smooth(read.segs, secondIn(read, film, time), seconds * speed);
}
