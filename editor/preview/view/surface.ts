// The preview's surface and how many pixels it has: those that are exported, but never more than are shown.
import { debounce } from '../../base/debounce';
import { clamp } from '../../base/values/numbers';
import { byId } from '../../base/window/elements';
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import { loadFast } from './fast';
import { state } from '../state';

interface Size {
  w: number;
  h: number;
}

export function init(): void {
  state.canvas = byId<HTMLCanvasElement>('previewCanvas');
  state.ctx = state.canvas.getContext('2d', { alpha: false })!;
  loadFast();
  resize();
  watchSize();
}

const RESIZE_DELAY_MS = 60;
/** Export heights are counted for a picture that is 1080 project pixels high. */
const BASE_LINES = 1080;

/** The export's size in the project's proportions. */
export function targetSize(): Size {
  const { w, h } = S.canvasSize();
  const k = S.projectRes() / BASE_LINES;
  return { w: Math.round(w * k), h: Math.round(h * k) };
}

/** Size of the shown picture in screen pixels; zeros while the pane isn't laid out. */
export function displaySize(): Size {
  const wrap = byId('previewWrap');
  const style = getComputedStyle(wrap);
  const room = (full: number, ...padding: string[]) =>
    full - padding.reduce((sum, px) => sum + parseFloat(px), 0);
  const width = room(wrap.clientWidth, style.paddingLeft, style.paddingRight);
  const height = room(wrap.clientHeight, style.paddingTop, style.paddingBottom);
  const { w, h } = S.canvasSize();
  const f = Math.max(0, Math.min(width / w, height / h));
  return { w: Math.floor(w * f), h: Math.floor(h * f) };
}

const dpr = (): number => window.devicePixelRatio || 1;

export function resize(): void {
  const target = targetSize();
  const shown = displaySize();
  byId('previewWrap').style.setProperty('--film-ratio', String(target.w / target.h));
  // A hidden pane keeps its surface: one without pixels can't be drawn.
  if (shown.w === 0 || shown.h === 0) return;
  const k = Math.min(1, (shown.w * dpr() * state.zoom) / target.w);
  const w = Math.max(2, Math.round(target.w * k));
  const h = Math.max(2, Math.round(target.h * k));
  const { canvas } = state;
  if (canvas.width === w && canvas.height === h) return;
  canvas.width = w;
  canvas.height = h;
  redraw('frame');
}

function watchSize(): void {
  const later = debounce(resize, RESIZE_DELAY_MS);
  new ResizeObserver(later).observe(byId('previewWrap'));
  window.addEventListener('resize', later);
  document.addEventListener('fullscreenchange', resize);
}

/** A point in project pixels as a pixel of the preview's surface, to read its colour. */
export function _toCanvasPx(point: { x: number; y: number }): { x: number; y: number } {
  const { w, h } = S.canvasSize();
  const { width, height } = state.canvas;
  const pixel = (at: number, length: number, pixels: number) =>
    clamp(Math.round((at * pixels) / length), 0, pixels - 1);
  return { x: pixel(point.x, w, width), y: pixel(point.y, h, height) };
}
