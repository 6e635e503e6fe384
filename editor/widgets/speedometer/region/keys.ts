// The points in time at which the region of a moving display is set.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { endOf } from '../../../model/clips/clip-span';
import { toMilliseconds } from '../../../model/clips/clip-times';
import { S } from '../../../model/s';
import { Playback } from '../../../playback/playback';
import type { WidgetClip } from '../../core/types';
import { readingOf } from '../settings';
import type { SpeedoReading } from '../types';
import { _targetAt, playingClips, secondIn } from '../values/film-clips';
import { _keyIndexAt, _markDirty, _span, isAnimated, markAllDirty, regionAt, setKey } from './region';
import { _scheduleReread } from './reread';

/** Seconds. */
const EDGE = 1e-6;
const NEXT = 0.01;

/** The second of the file that is seen at a moment of the timeline. */
export function secondAt(read: SpeedoReading, time: number): number | null {
  const film = _targetAt(read, time);
  return film && secondIn(read, film, time);
}

/** Within an edit. The region stays where it is at the moment. */
export function setAnimated({ text }: WidgetClip, on: boolean): void {
  const read = readingOf(text.widget);
  if (!read || on === isAnimated(read)) return;
  const t = secondAt(read, Playback.editTime()) ?? read.keys[0]?.t ?? 0;
  const region = regionAt(read, t);
  if (on) read.keys = [{ t, ...region }];
  else {
    Object.assign(read, region, { keys: [] });
    markAllDirty(read);
  }
}

/** Within an edit; false when there is none. Without the last key the region stays where that was. */
function removeKey(read: SpeedoReading, t: number): boolean {
  const i = _keyIndexAt(read, t);
  if (i < 0) return false;
  const region = regionAt(read, t);
  _markDirty(read, ..._span(read, t));
  read.keys = read.keys.filter((_, other) => other !== i);
  if (!isAnimated(read)) Object.assign(read, region);
  return true;
}

function refuse(text: TextKey): false {
  U.toast(I18N.t(text), true);
  return false;
}

/** Adds a key at the playhead, or takes out the one there; answers whether it did. */
export function keyHere(clip: WidgetClip, usun = false): boolean {
  const read = readingOf(clip.text.widget);
  if (!read) return false;
  const t = secondAt(read, Playback.editTime());
  if (t === null) return refuse('widget.err.noVideo');
  if (usun && _keyIndexAt(read, t) < 0) return refuse('widget.regionNoKeyHere');
  S.edit(() => {
    if (usun) removeKey(read, t);
    else setKey(read, { t, ...regionAt(read, t) });
  });
  redraw('panel');
  if (usun) _scheduleReread(clip);
  return true;
}

/** Seconds from the widget's start at which keys of its films lie under it. */
export function regionKeyLocalTimes(clip: WidgetClip): number[] {
  const read = clip.text.widget.source === 'manual' ? null : readingOf(clip.text.widget);
  if (!read) return [];
  const times = playingClips(read)
    .filter(({ clip: film }) => !film.freeze)
    .flatMap(({ clip: film, from, to }) => {
      const [first, last] = [film.start, endOf(film)].map((time) => secondIn(read, film, time));
      return read.keys
        .map((key) => film.start + ((key.t - first) / (last - first)) * film.duration)
        .filter((time) => time >= from - EDGE && time < to);
    })
    .map((time) => time - clip.start)
    .filter((t) => t >= -EDGE && t <= clip.duration + EDGE)
    .map((t) => toMilliseconds(Math.max(0, t)));
  return [...new Set(times)].toSorted((a, b) => a - b);
}

/** Moves the playhead to the key before (`dir` below 0) or after it; false when there is none. */
export function jumpKey(clip: WidgetClip, dir: number): boolean {
  const now = Playback.editTime() - clip.start;
  const times = regionKeyLocalTimes(clip);
  const t = dir < 0 ? times.findLast((time) => time < now - NEXT) : times.find((time) => time > now + NEXT);
  if (t === undefined) return false;
  Playback.seek(clip.start + t);
  return true;
}

/** Within an edit; false when no key lies there. */
export function removeKeyAtLocal(clip: WidgetClip, lt: number): boolean {
  const read = readingOf(clip.text.widget);
  const t = read && secondAt(read, clip.start + lt);
  if (!read || t === null || !removeKey(read, t)) return false;
  U.toast(I18N.t('widget.regionKeyRemoved'));
  _scheduleReread(clip);
  return true;
}
