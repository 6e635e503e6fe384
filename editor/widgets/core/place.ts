// Where widgets stand in the frame, and how they keep that place when their size changes.
import { U } from '../../base/u';
import { S } from '../../model/s';
import { isWidget, kindOf } from './kinds';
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

/** In the corner of its kind, as a text stores its place. */
function homeOf(t: WidgetText): Record<Axis, number> {
  const { w, h } = box(t);
  const at = (axis: Axis, size: number): number => {
    const room = halfFrame(axis) - frameMargin() - size / 2;
    return U.clamp((sideOf(t, axis) * room) / halfFrame(axis), -1, 1);
  };
  return { x: at('x', w), y: at('y', h) };
}

/** Moves the widget into the corner of its kind. */
export function _placeDefault({ text }: WidgetClip): void {
  Object.assign(text, homeOf(text));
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

const move = ({ text }: WidgetClip, axis: Axis, by: number): void =>
  void (text[axis] += by / halfFrame(axis));

/** One that stood inside the frame, `before` from its edge, doesn't leave it. */
function keepInside(clip: WidgetClip, axis: Axis, before: number): void {
  const { middle, gap } = extentOf(clip, axis);
  const missing = Math.min(before, frameMargin()) - gap;
  if (before >= 0 && missing > 0) move(clip, axis, -Math.sign(middle) * Math.min(missing, Math.abs(middle)));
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
const lengthen = (clip: WidgetClip, factor: number): boolean =>
  kindOf(clip.text)?.lengthen?.(clip, factor) ?? false;

/** Makes one that is wider than the frame as wide as there is room. */
export function fitFrame(clip: WidgetClip): void {
  const { size } = extentOf(clip, 'x');
  const width = 2 * halfFrame('x');
  const factor = (width - 2 * frameMargin()) / size;
  if (size > width && !lengthen(clip, factor)) clip.transform.scale *= factor;
}

/** Of the frame's width, from which a bar runs across it. */
const ACROSS = 0.9;

/** Call the answer after the frame has got another shape, within the edit: no widget is cut off by it. */
export function holdFrame(): () => void {
  const width = halfFrame('x');
  const all = [...S.everyClip()].filter(isWidget).map((clip) => {
    const home = homeOf(clip.text);
    return {
      clip,
      isAtHome: AXES.every((axis) => Math.abs(home[axis] - clip.text[axis]) < 1e-6),
      isAcross: extentOf(clip, 'x').size > 2 * ACROSS * width,
      gaps: AXES.map((axis) => extentOf(clip, axis).gap),
    };
  });
  return () => {
    for (const { clip, isAtHome, isAcross, gaps } of all) {
      if (!isAcross || !lengthen(clip, halfFrame('x') / width)) fitFrame(clip);
      if (isAtHome) _placeDefault(clip);
      else AXES.forEach((axis, i) => keepInside(clip, axis, gaps[i]));
    }
  };
}
