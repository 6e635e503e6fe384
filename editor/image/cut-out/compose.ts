// Cuts a frame out with the model's mask.
import { clamp } from '../../base/values/numbers';
import type { Drawable } from '../../preview/types';
import { SIDE } from './model';
import { _boxBlur, refineAlpha, type Refinement } from './refine';
import { type MaskEntry, state, type Subject } from './state';

/** Width of the mask on which all refining is done, at most. */
const WORK_W = 512;
export const DEFAULTS: Refinement = { edge: 1, soft: 1, smooth: true, clean: true };
/** Seconds between two frames whose masks are averaged, at most. */
const SMOOTH_DT = 0.25;
/** Pixels of the model's own picture: without it they show as steps along every slanting edge. */
const ROUNDING = 1.5;
/** Of the settings `edge` and `soft`. */
const MOST = 6;

/** Only what moves is smoothed: a frame that stands still shows its own people, wherever the playhead came from. */
export function _opts({ bgAI }: Pick<Subject, 'bgAI'>): Refinement {
  const { edge, soft, smooth, clean } = { ...DEFAULTS, ...bgAI };
  const number = (value: unknown): number => clamp(Number(value) || 0, 0, MOST);
  const isMoving = state.isPlaying || state.uncut !== null;
  return { edge: Math.round(number(edge)), soft: number(soft), smooth: !!smooth && isMoving, clean: !!clean };
}

function emptied(canvas: HTMLCanvasElement, width: number, height: number): CanvasRenderingContext2D {
  const g = canvas.getContext('2d')!;
  if (canvas.width === width && canvas.height === height) g.reset();
  else Object.assign(canvas, { width, height });
  return g;
}

/** A mask without transparency has its values in red. */
function confidence({ data }: ImageData): Uint8Array {
  const channel = (first: number) =>
    Uint8Array.from({ length: data.length / 4 }, (_, i) => data[i * 4 + first]);
  const alpha = channel(3);
  return alpha.every((value) => value === 255) ? channel(0) : alpha;
}

/** `time` says how long after the frame before this one lies, in the seconds of either timeline or source. */
export function _compose(
  entry: MaskEntry,
  clip: Pick<Subject, 'bgAI'>,
  frame: Drawable,
  mask: Drawable,
  sw: number,
  sh: number,
  time: number,
): HTMLCanvasElement {
  const W = Math.min(WORK_W, sw);
  const H = Math.max(1, Math.round((W * sh) / sw));
  const work = emptied(entry.work, W, H);
  work.imageSmoothingQuality = 'high';
  work.drawImage(mask, 0, 0, W, H);
  const image = work.getImageData(0, 0, W, H);
  const since = Math.abs(time - entry.prevT);
  const isNext = entry.prevW === W && entry.prevH === H && since > 0 && since <= SMOOTH_DT;
  const rounding = Math.round((ROUNDING * Math.max(W, H)) / SIDE);
  const sureness = _boxBlur(confidence(image), W, H, rounding);
  const { alpha, smoothed } = refineAlpha(sureness, W, H, _opts(clip), isNext ? entry.prev : null);
  Object.assign(entry, { prev: smoothed, prevT: time, prevW: W, prevH: H });
  new Uint32Array(image.data.buffer).fill(0xffffffff);
  for (let i = 0; i < alpha.length; i++) image.data[i * 4 + 3] = alpha[i]!;
  work.putImageData(image, 0, 0);

  const g = emptied(entry.canvas, sw, sh);
  g.drawImage(frame, 0, 0, sw, sh);
  g.globalCompositeOperation = 'destination-in';
  g.imageSmoothingQuality = 'high';
  g.drawImage(entry.work, 0, 0, sw, sh);
  g.globalCompositeOperation = 'source-over';
  entry.ready = true;
  return entry.canvas;
}
