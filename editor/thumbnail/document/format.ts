// The two shapes of a thumbnail.
import { state } from '../state';
import type { FormatId, ThumbElement } from './types';

export const FORMATS: Record<FormatId, { w: number; h: number }> = {
  yt: { w: 1280, h: 720 },
  short: { w: 1080, h: 1920 },
};

export const isVertical = (): boolean => state.H > state.W;

/** The shorter side rules: in the upright picture words don't swell. */
export const unit = (W: number, H: number): number => Math.min(W / FORMATS.yt.w, H / FORMATS.yt.h);

/** A size given for the wide picture. */
export const _u = (size: number): number => Math.round(size * unit(state.W, state.H));

const LENGTHS = ['size', 'r', 'len', 'width', 'lineW', 'strokeW', 'stroke2W', 'radius', 'w', 'h', 'room'];

function enlarge(fields: object, factor: number): void {
  for (const [key, length] of Object.entries(fields))
    if (length && LENGTHS.includes(key)) Object.assign(fields, { [key]: length * factor });
}

/** Gives it the place and the size that it had in a picture of another shape. */
export function fitElement(element: ThumbElement, from: { W: number; H: number }): void {
  const [across, down] = [state.W / from.W, state.H / from.H];
  element.x *= across;
  element.y *= down;
  if (element.type === 'scrim') {
    element.w *= across;
    element.h *= down;
    return;
  }
  const factor = unit(state.W, state.H) / unit(from.W, from.H);
  enlarge(element, factor);
  if (element.type === 'styled') enlarge(element.t, factor);
  if (!element.fit) return;
  // Not the rule that the steps to undo hold too.
  element.fit = { ...element.fit, first: undefined };
  enlarge(element.fit, factor);
}

/** Changes the picture's size and nothing on it. What was copied can be pasted into either. */
export function _takeFormat(format: FormatId): void {
  const { W, H, canvas, _clip } = state;
  const { w, h } = FORMATS[format];
  Object.assign(state, { format, W: w, H: h });
  Object.assign(canvas, { width: w, height: h });
  canvas.classList.toggle('vertical', isVertical());
  if (_clip) fitElement(_clip, { W, H });
}
