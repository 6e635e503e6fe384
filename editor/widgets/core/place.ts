// Where widgets stand in the frame, and how they keep that place when their size changes.
import { U } from '../../base/u';
import { S } from '../../model/s';
import { kindOf } from './kinds';
import { box } from './painting';
import type { WidgetClip, WidgetText } from './types';

/** Between a widget and the frame's edges, in project pixels. */
export function frameMargin(): number {
  const { w, h } = S.canvasSize();
  return Math.round(Math.min(w, h) * 0.04);
}

type Axis = 'x' | 'y';
const AXES: Axis[] = ['x', 'y'];

/** On which side the corner of its kind lies: left or top -1, right or bottom 1, the middle 0. */
function sideOf(t: WidgetText, axis: Axis): number {
  const corner = kindOf(t)?.place ?? 'tr';
  if (axis === 'x') return corner.endsWith('l') ? -1 : corner.endsWith('r') ? 1 : 0;
  return corner === 'c' ? 0 : corner.startsWith('b') ? 1 : -1;
}

const halfFrame = (axis: Axis): number => S.canvasSize()[axis === 'x' ? 'w' : 'h'] / 2;

/** Moves the widget into the corner of its kind. */
export function _placeDefault({ text }: WidgetClip): void {
  const { w, h } = box(text);
  for (const axis of AXES) {
    const room = halfFrame(axis) - frameMargin() - (axis === 'x' ? w : h) / 2;
    text[axis] = U.clamp((sideOf(text, axis) * room) / halfFrame(axis), -1, 1);
  }
}

interface Extent {
  /** Project pixels. */
  size: number;
  /** From the frame's middle. */
  middle: number;
  /** Between the widget's outer side and the frame's edge. */
  gap: number;
}

function extentOf({ text, transform }: WidgetClip, axis: Axis): Extent {
  const { w, h } = box(text);
  const size = transform.scale * (axis === 'x' ? w * transform.scaleX : h * transform.scaleY);
  const middle = text[axis] * halfFrame(axis) + transform[axis];
  return { size, middle, gap: halfFrame(axis) - Math.abs(middle) - size / 2 };
}

/**
 * Call the answer after a change that may make the widget larger or smaller: its corner stays where it is, and if it
 * stood inside the frame it doesn't leave it.
 */
export function holdPlace(clip: WidgetClip): () => void {
  const before = AXES.map((axis) => extentOf(clip, axis));
  return () =>
    AXES.forEach((axis, i) => {
      const { size, gap } = before[i];
      const move = (by: number): void => void (clip.text[axis] += by / halfFrame(axis));
      const grown = extentOf(clip, axis).size - size;
      if (grown === 0) return;
      move((-sideOf(clip.text, axis) * grown) / 2);
      const now = extentOf(clip, axis);
      const missing = Math.min(gap, frameMargin()) - now.gap;
      if (gap >= 0 && missing > 0) move(-Math.sign(now.middle) * Math.min(missing, Math.abs(now.middle)));
    });
}
