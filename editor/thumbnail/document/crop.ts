// Which part of the background is shown.
import { clamp } from '../../base/values/numbers';
import { state } from '../state';

const MAX_ZOOM = 4;

/** Pixels that don't show. */
export const LITTLE = 0.5;

/** How large the source is drawn, and by how much it then hangs over. */
export function _bgSlack(): { fit: number; ex: number; ey: number } {
  const { bgSource: source, bgOff, W, H } = state;
  if (!source?.width || !source.height) return { fit: 1, ex: 0, ey: 0 };
  const fit = Math.max(W / source.width, H / source.height) * bgOff.zoom;
  return { fit, ex: Math.max(0, source.width * fit - W), ey: Math.max(0, source.height * fit - H) };
}

export function _recropBg(): void {
  const { bgSource: source, bgOff, W, H } = state;
  if (!source) state.bg = null;
  if (!source?.width || !source.height) return;
  const { fit, ex, ey } = _bgSlack();
  const [w, h] = [source.width * fit, source.height * fit];
  state.bg = Object.assign(document.createElement('canvas'), { width: W, height: H });
  const g = state.bg.getContext('2d')!;
  g.fillRect(0, 0, W, H);
  g.drawImage(source, (W - w - bgOff.x * ex) / 2, (H - h - bgOff.y * ey) / 2, w, h);
}

/** Moves the picture with the pointer, by pixels. */
export function panBg(dx: number, dy: number): void {
  const { bgOff } = state;
  const { ex, ey } = _bgSlack();
  if (ex > LITTLE) bgOff.x = clamp(bgOff.x - (2 * dx) / ex, -1, 1);
  if (ey > LITTLE) bgOff.y = clamp(bgOff.y - (2 * dy) / ey, -1, 1);
  _recropBg();
}

export function setBgZoom(zoom: number): void {
  state.bgOff.zoom = clamp(zoom, 1, MAX_ZOOM);
  _recropBg();
}

export function resetBg(): void {
  Object.assign(state.bgOff, { x: 0, y: 0, zoom: 1 });
  _recropBg();
}
