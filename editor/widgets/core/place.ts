// Where widgets stand in the frame, and how they keep that place when their size changes; titles when the frame's does.
import { clamp } from '../../base/values/numbers';
import { turnedSize } from '../../canvas/boxes/geometry';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, TextData } from '../../model/types';
import { Preview } from '../../preview/preview';
import { middleOf } from '../../text/painting/clip';
import { sizeOf } from '../../text/presets/fit';
import { settleLook } from '../looks/remember';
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
    return clamp((sideOf(t, axis) * room) / halfFrame(axis), -1, 1);
  };
  return { x: at('x', w), y: at('y', h) };
}

/** Moves the widget into the corner of its kind. */
export function _placeDefault({ text }: WidgetClip): void {
  Object.assign(text, homeOf(text));
}

/** A widget or a title. */
type TextClip = Clip & { text: TextData };

interface Extent {
  /** Project pixels. */
  size: number;
  /** From the frame's middle. */
  middle: number;
  /** Between the widget's outer side and the frame's edge. */
  gap: number;
}

function extentOf(clip: TextClip, axis: Axis): Extent {
  const { text, transform } = clip;
  const { scale, scaleX, scaleY, rotation } = transform;
  const { w, h } = isWidget(clip) ? box(text) : sizeOf(text);
  const [width, height] = turnedSize(scale * scaleX * w, scale * scaleY * h, rotation);
  const size = axis === 'x' ? width : height;
  const frame = S.canvasSize();
  const { cx, cy } = middleOf(Preview.ctx, text, frame.w, frame.h, transform);
  const middle = (axis === 'x' ? cx : cy) - halfFrame(axis);
  return { size, middle, gap: halfFrame(axis) - Math.abs(middle) - size / 2 };
}

/** Old records may lack their place, which is then the middle. */
function move({ text }: TextClip, axis: Axis, by: number): void {
  text[axis] = (text[axis] || 0) + by / halfFrame(axis);
}

/** One that stood inside the frame, `before` from its edge, doesn't leave it. */
function keepInside(clip: TextClip, axis: Axis, before: number): void {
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
const lengthen = (clip: TextClip, factor: number): boolean =>
  isWidget(clip) && (kindOf(clip.text)?.lengthen?.(clip, factor) ?? false);

/** Makes one that is wider, or higher, than the frame as large as there is room. */
export function fitFrame(clip: TextClip, axis: Axis = 'x'): void {
  const { size } = extentOf(clip, axis);
  const length = 2 * halfFrame(axis);
  const factor = (length - 2 * frameMargin()) / size;
  if (size > length && !lengthen(clip, factor)) clip.transform.scale *= factor;
}

/** Nobody has moved it out of the corner of its kind. */
function isAtHome(clip: WidgetClip): boolean {
  const home = homeOf(clip.text);
  return AXES.every(
    (axis) =>
      Math.abs(home[axis] - clip.text[axis]) < 1e-6 && clip.transform[axis] === 0 && !KF.has(clip, axis),
  );
}

/** Call the answer after the frame has got another shape: the clip keeps its place in relation to it, and stays inside. */
function holdShare(clip: TextClip): () => void {
  const before = AXES.map((axis) => ({ ...extentOf(clip, axis), half: halfFrame(axis) }));
  return () =>
    AXES.forEach((axis, i) => {
      const { middle, half, gap } = before[i];
      const place = (middle / half) * halfFrame(axis);
      if (!KF.has(clip, axis)) move(clip, axis, place - extentOf(clip, axis).middle);
      keepInside(clip, axis, gap);
    });
}

/** Of the frame's width, from which a bar runs across it. */
const ACROSS = 0.9;

function holdWidget(clip: WidgetClip): () => void {
  const width = halfFrame('x');
  const wasAtHome = isAtHome(clip);
  const isAcross = extentOf(clip, 'x').size > 2 * ACROSS * width;
  const settle = holdShare(clip);
  return () => {
    if (!isAcross || !lengthen(clip, halfFrame('x') / width)) fitFrame(clip);
    if (wasAtHome) _placeDefault(clip);
    else settle();
  };
}

const MOVES = ['x', 'y', 'scale', 'scaleX', 'scaleY'] as const;

/** With keys for its place or size it stays as it is. */
const isStillTitle = (clip: Clip): clip is TextClip =>
  clip.type === 'text' &&
  clip.text !== null &&
  !isWidget(clip) &&
  !MOVES.some((field) => KF.has(clip, field));

/** One that the frame has cut off before may be meant so. */
function holdTitle(clip: TextClip): () => void {
  if (AXES.some((axis) => extentOf(clip, axis).gap < 0)) return () => {};
  const settle = holdShare(clip);
  return () => {
    for (const axis of AXES) fitFrame(clip, axis);
    settle();
  };
}

/** What fitting a clip into a frame changes. */
const placeOf = ({ text, transform: { scale } }: TextClip) => ({
  x: text.x,
  y: text.y,
  scale,
  len: text.widget?.len,
});

function putBack({ text, transform }: TextClip, { x, y, scale, len }: ReturnType<typeof placeOf>): void {
  Object.assign(text, { x, y });
  transform.scale = scale;
  if (text.widget) text.widget.len = len;
}

/** By their clips' ids: where they stood in frames of other shapes, and how they were left in the last one. */
const stoodAt = new Map<string, { left: string; places: Map<string, ReturnType<typeof placeOf>> }>();

const lies = (clip: TextClip): string => JSON.stringify(AXES.map((axis) => extentOf(clip, axis)));

/** Back in a frame of an earlier shape the clip stands as it did there, unless it was changed in between. */
function holdShape(clip: TextClip): () => void {
  const settle = isWidget(clip) ? holdWidget(clip) : holdTitle(clip);
  const known = stoodAt.get(clip.id);
  const places = new Map(known?.left === lies(clip) ? known.places : []);
  places.set(S.project.ratio, placeOf(clip));
  return () => {
    const before = places.get(S.project.ratio);
    if (before) putBack(clip, before);
    else settle();
    stoodAt.set(clip.id, { left: lies(clip), places });
  };
}

/** Call the answer after the frame has got another shape, within the edit: no widget and no title is cut off by it. */
export function holdFrame(): () => void {
  const clips = [...S.everyClip()];
  const settled = [...clips.filter(isWidget), ...clips.filter(isStillTitle)].map(holdShape);
  return () => {
    for (const settle of settled) settle();
    for (const { clip } of S.selectedClips()) if (isWidget(clip)) settleLook(clip);
  };
}
