// Keeps widgets inside the frame.
import { U } from '../../base/u';
import { S } from '../../model/s';
import { box } from './painting';
import type { WidgetClip } from './types';

/** Between a widget and the frame's edges, in project pixels. */
export function frameMargin(): number {
  const { w, h } = S.canvasSize();
  return Math.round(Math.min(w, h) * 0.04);
}

interface Place {
  /** From the frame's middle. */
  middle: number;
  /** Between the widget's outer side and the frame's edge. */
  gap: number;
}

function placeOf({ text, transform }: WidgetClip, axis: 'x' | 'y'): Place {
  const frame = S.canvasSize();
  const { w, h } = box(text);
  const [edge, size] =
    axis === 'x' ? [frame.w / 2, w * transform.scaleX] : [frame.h / 2, h * transform.scaleY];
  const middle = text[axis] * edge + transform[axis];
  return { middle, gap: edge - Math.abs(middle) - (size * transform.scale) / 2 };
}

/** Runs a change that may make the widget larger: if it stood inside the frame it doesn't leave it. */
export function keepInFrame(clip: WidgetClip, change: () => void): void {
  const axes = ['x', 'y'] as const;
  const before = axes.map((axis) => placeOf(clip, axis).gap);
  change();
  const frame = S.canvasSize();
  axes.forEach((axis, i) => {
    const { middle, gap } = placeOf(clip, axis);
    const missing = Math.min(before[i], frameMargin()) - gap;
    if (before[i] < 0 || missing <= 0) return;
    const inwards = U.clamp(missing, 0, Math.abs(middle)) * Math.sign(middle);
    clip.text[axis] -= inwards / ((axis === 'x' ? frame.w : frame.h) / 2);
  });
}
