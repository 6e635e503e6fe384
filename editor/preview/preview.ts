// Draws the project at any time, for the preview and the export alike.
import { byId } from '../base/elements';
import { renderFrame } from './frame';
import { state } from './state';
import { displaySize, dpr, resize, targetSize, watchSize } from './surface';

function init(): void {
  state.canvas = byId<HTMLCanvasElement>('previewCanvas');
  state.ctx = state.canvas.getContext('2d')!;
  resize();
  watchSize();
}

// not built yet: fast preview, zoom and pan
export const Preview = Object.assign(state, {
  init,
  renderFrame,
  resize,
  targetSize,
  displaySize,
  dpr,
  watchSize,
});
