// Draws the project at any time, for the preview and the export alike.
import { _icoLabel, animGroupedOptions, animName, animOptions, easeOptions } from './animations';
import { _drawClip, _drawClipOrCompound } from './draw-clip';
import { _drawTrack, forEachVisual, renderFrame } from './frame';
import { setFast } from './fast';
import { _drawMaskShape, maskAt } from './masks';
import { state } from './state';
import { _toCanvasPx, displaySize, dpr, init, resize, targetSize, watchSize } from './surface';
import { transformAt } from './transform';
import { _applyZoom, setZoom } from './zoom';

export const Preview = Object.assign(state, {
  init,
  setFast,
  resize,
  targetSize,
  displaySize,
  dpr,
  watchSize,
  setZoom,
  _applyZoom,
  _toCanvasPx,

  renderFrame,
  forEachVisual,
  transformAt,
  _drawTrack,
  _drawClip,
  _drawClipOrCompound,

  animName,
  animOptions,
  animGroupedOptions,
  easeOptions,
  _icoLabel,
  maskAt,
  _drawMaskShape,
});
