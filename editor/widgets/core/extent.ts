// How large clips are in the frame, and where they lie there.
import { _clipBox } from '../../canvas/boxes/clip-box';
import { turnedSize } from '../../canvas/boxes/geometry';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { ClipBox } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import { middleOf } from '../../text/painting/clip';
import { sizeOf } from '../../text/presets/fit';
import { isWidget } from './kinds';
import { box } from './painting';

/** Between a widget and the frame's edges, in project pixels. */
export function frameMargin(): number {
  const { w, h } = S.canvasSize();
  return Math.round(Math.min(w, h) * 0.04);
}

export type Axis = 'x' | 'y';
export const AXES: Axis[] = ['x', 'y'];

const halfFrame = (axis: Axis): number => S.canvasSize()[axis === 'x' ? 'w' : 'h'] / 2;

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

/** Along one axis, in project pixels. */
export interface Extent {
  size: number;
  /** From the frame's middle. */
  middle: number;
  /** Half of the frame. */
  half: number;
}

export function extentOf(clip: Clip, axis: Axis): Extent {
  const { cx, cy, w, h, rot } = boxOf(clip);
  const [width, height] = turnedSize(w, h, rot);
  const half = halfFrame(axis);
  return { size: axis === 'x' ? width : height, middle: (axis === 'x' ? cx : cy) - half, half };
}

export function move({ text, transform }: Clip, axis: Axis, by: number): void {
  // Old records may lack their place, which is then the middle.
  if (text) text[axis] = (text[axis] || 0) + by / halfFrame(axis);
  else transform[axis] += by;
}
