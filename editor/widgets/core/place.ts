// Where clips lie in the frame, where widgets stand in it, and how they keep that place when their size changes.
import { clamp } from '../../base/values/numbers';
import { _clipBox } from '../../canvas/boxes/clip-box';
import { turnedSize } from '../../canvas/boxes/geometry';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { ClipBox } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import { middleOf } from '../../text/painting/clip';
import { sizeOf } from '../../text/presets/fit';
import { isWidget, kindOf } from './kinds';
import { box } from './painting';
import type { WidgetClip, WidgetText } from './types';

/** Between a widget and the frame's edges, in project pixels. */
export function frameMargin(): number {
  const { w, h } = S.canvasSize();
  return Math.round(Math.min(w, h) * 0.04);
}

export type Axis = 'x' | 'y';
export const AXES: Axis[] = ['x', 'y'];

/** On which side the corner of its kind lies: left or top -1, right or bottom 1, the middle 0. */
function sideOf(t: WidgetText, axis: Axis): number {
  const corner = kindOf(t)?.place ?? 'tr';
  if (axis === 'x') return corner.endsWith('l') ? -1 : corner.endsWith('r') ? 1 : 0;
  return corner === 'c' ? 0 : corner.startsWith('b') ? 1 : -1;
}

export const halfFrame = (axis: Axis): number => S.canvasSize()[axis === 'x' ? 'w' : 'h'] / 2;

/** In the corner of its kind, as a text stores its place. */
export function homeOf(t: WidgetText): Record<Axis, number> {
  const { w, h } = box(t);
  const at = (axis: Axis, size: number): number => {
    const room = halfFrame(axis) - frameMargin() - size / 2;
    return clamp((sideOf(t, axis) * room) / halfFrame(axis), -1, 1);
  };
  return { x: at('x', w), y: at('y', h) };
}

/** Moves the widget into the corner of its kind. */
export function _placeDefault({ text }: WidgetClip): void {
  Object.assign(text, homeOf(text));
}

function boxOf(clip: Clip): ClipBox {
  const { text, transform } = clip;
  const { x, y, scale, scaleX, scaleY, rotation } = transform;
  const { w: W, h: H } = S.canvasSize();
  if (text) {
    const { w, h } = isWidget(clip) ? box(text) : sizeOf(text);
    const middle = middleOf(Preview.ctx, text, W, H, transform);
    return { ...middle, w: scale * scaleX * w, h: scale * scaleY * h, rot: rotation };
  }
  // By itself: the clip that it follows is elsewhere by then.
  const found = _clipBox({ ...clip, follow: null }, clip.start + clip.duration / 2, W, H);
  return found ?? { cx: W / 2 + x, cy: H / 2 + y, w: 0, h: 0, rot: 0 };
}

interface Extent {
  /** Project pixels. */
  size: number;
  /** From the frame's middle. */
  middle: number;
  /** Between the clip's outer side and the frame's edge. */
  gap: number;
}

export function extentOf(clip: Clip, axis: Axis): Extent {
  const { cx, cy, w, h, rot } = boxOf(clip);
  const [width, height] = turnedSize(w, h, rot);
  const size = axis === 'x' ? width : height;
  const middle = (axis === 'x' ? cx : cy) - halfFrame(axis);
  return { size, middle, gap: halfFrame(axis) - Math.abs(middle) - size / 2 };
}

export function move({ text, transform }: Clip, axis: Axis, by: number): void {
  // Old records may lack their place, which is then the middle.
  if (text) text[axis] = (text[axis] || 0) + by / halfFrame(axis);
  else transform[axis] += by;
}

/** One that stood inside the frame, `before` from its edge, doesn't leave it; an empty rim may hang over as before. */
export function keepInside(clip: Clip, axis: Axis, before: number): void {
  const { middle, gap } = extentOf(clip, axis);
  const margin = frameMargin();
  const missing = Math.min(before, margin) - gap;
  if (before > -margin && missing > 0)
    move(clip, axis, -Math.sign(middle) * Math.min(missing, Math.abs(middle)));
}

/**
 * Call the answer after a change that may make the widget larger or smaller: its corner stays where it is, as long as
 * there is room.
 */
export function holdPlace(clip: WidgetClip): () => void {
  const before = AXES.map((axis) => extentOf(clip, axis));
  return () =>
    AXES.forEach((axis, i) => {
      const grown = extentOf(clip, axis).size - before[i].size;
      if (grown === 0) return;
      move(clip, axis, (-sideOf(clip.text, axis) * grown) / 2);
      keepInside(clip, axis, before[i].gap);
    });
}

/** False for what has no length of its own. */
export const lengthen = (clip: Clip, factor: number): boolean =>
  isWidget(clip) && (kindOf(clip.text)?.lengthen?.(clip, factor) ?? false);

/** Whether it is no wider, or higher, than the frame, whatever rounding adds. */
export const fits = (clip: Clip, axis: Axis): boolean =>
  Math.round(extentOf(clip, axis).size) <= 2 * halfFrame(axis);

/** Makes one that is wider, or higher, than the frame as large as there is room. */
export function fitFrame(clip: Clip, axis: Axis = 'x'): void {
  if (fits(clip, axis)) return;
  const factor = (2 * (halfFrame(axis) - frameMargin())) / extentOf(clip, axis).size;
  if (!lengthen(clip, factor)) clip.transform.scale *= factor;
}
