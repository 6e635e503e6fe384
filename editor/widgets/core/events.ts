// The moments that a widget keeps in its settings stay in their place of the film when the clip is cut.
import { redraw } from '../../base/redraw';
import { deepClone } from '../../base/values/deep-clone';
import { type ClipTimes, toMilliseconds } from '../../model/clips/clip-times';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { isWidget, kindOf } from './kinds';
import type { EventMarker, WidgetClip } from './types';

/** Seconds; a moment at the clip's very edge is marked. */
const EDGE = 1e-6;

/** Those within the clip. A kind that fails has none: the timeline must be drawn. */
export function eventMarkers(clip: WidgetClip): EventMarker[] {
  try {
    const all = kindOf(clip.text)?.markers?.(clip) ?? [];
    return all.filter(({ t }) => t >= -EDGE && t <= clip.duration + EDGE);
  } catch (error) {
    console.warn('widget markers:', error);
    return [];
  }
}

/** False when nothing is marked there. */
export function removeEventAtLocal(clip: WidgetClip, t: number): boolean {
  const removeAt = kindOf(clip.text)?.removeAt;
  if (!removeAt) return false;
  const isRemoved = S.edit(() => removeAt(clip, t));
  if (isRemoved) redraw('panel');
  return isRemoved;
}

const timeLists = ({ text }: WidgetClip): string[] => kindOf(text)?.timeLists ?? [];

function changeMoments(clip: WidgetClip, change: (t: number) => number): void {
  const items = timeLists(clip).flatMap((list) => clip.text.widget[list] ?? []) as ({ t?: unknown } | null)[];
  for (const item of items) if (typeof item?.t === 'number') item.t = toMilliseconds(change(item.t));
}

/** Moments before the clip's start have happened already. Its own start and end go on counting from the clip's start. */
function shiftTimes(clip: Clip, delta: number): void {
  if (delta !== 0 && isWidget(clip)) changeMoments(clip, (t) => t - delta);
}

const splitTimes = (_left: Clip, right: Clip, cut: number): void => shiftTimes(right, cut);

function moveTimes(clip: Clip, moved: (t: number) => number): void {
  if (!isWidget(clip)) return;
  const w = { ...clip.text.widget };
  for (const list of timeLists(clip)) w[list] = deepClone(w[list]);
  for (const field of ['startAt', 'stopAt']) {
    const t = w[field];
    if (typeof t === 'number') w[field] = toMilliseconds(moved(t));
  }
  clip.text = { ...clip.text, widget: w };
  changeMoments(clip, moved);
}

function isFilmLong(clip: Clip): boolean {
  const kind = isWidget(clip) && kindOf(clip.text);
  return !!kind && kind.dur === undefined;
}

export const widgetTimes: ClipTimes = {
  split: splitTimes,
  shift: shiftTimes,
  move: moveTimes,
  isFilmLong,
};
