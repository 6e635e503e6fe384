// Magnifies the shown picture for precise work; the film knows nothing of it.
import { clamp } from '../../base/values/numbers';
import { byId } from '../../base/window/elements';
import { state } from '../state';
import { resize } from './surface';

const MAX_ZOOM = 8;

/** The anchor, in screen pixels from the middle of the shown picture, stays where it is. */
export function setZoom(wanted: number, anchorX = 0, anchorY = 0): void {
  const zoom = clamp(wanted, 1, MAX_ZOOM);
  const growth = zoom / state.zoom;
  state.panX = zoom === 1 ? 0 : state.panX + anchorX * (1 - growth);
  state.panY = zoom === 1 ? 0 : state.panY + anchorY * (1 - growth);
  state.zoom = zoom;
  _applyZoom();
}

/** Shows what `zoom`, `panX` and `panY` say, within reach of the pane. */
export function _applyZoom(): void {
  const { canvas, zoom } = state;
  if (!canvas) return;
  const pane = byId('previewWrap');
  const within = (pan: number, length: number) => clamp(pan, (-length * zoom) / 2, (length * zoom) / 2);
  state.panX = within(state.panX, pane.clientWidth);
  state.panY = within(state.panY, pane.clientHeight);
  const { panX, panY } = state;
  canvas.style.transform =
    zoom === 1 && !panX && !panY ? '' : `translate(${panX}px, ${panY}px) scale(${zoom})`;
  byId('pvZoomVal').textContent = `${Math.round(zoom * 100)}%`;
  pane.classList.toggle('zoomed', zoom > 1);
  resize();
}
