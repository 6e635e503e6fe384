// The two shapes of a thumbnail.
import { state } from '../state';
import type { FormatId } from './types';

export const FORMATS: Record<FormatId, { w: number; h: number }> = {
  yt: { w: 1280, h: 720 },
  short: { w: 1080, h: 1920 },
};

export const isVertical = (): boolean => state.H > state.W;

/** The shorter side rules: in the upright picture words don't swell. */
export const unit = (W: number, H: number): number => Math.min(W / FORMATS.yt.w, H / FORMATS.yt.h);

/** A size given for the wide picture. */
export const _u = (size: number): number => Math.round(size * unit(state.W, state.H));

/** Changes the picture's size and nothing on it. */
export function _takeFormat(format: FormatId): void {
  const { w: W, h: H } = FORMATS[format];
  Object.assign(state, { format, W, H });
  Object.assign(state.canvas, { width: W, height: H });
  state.canvas.classList.toggle('vertical', isVertical());
}
