// Draws the project at any time, for the preview and the export alike.
import { _icoLabel, animGroupedOptions, animOptions, easeOptions } from './animations/lists';
import { censorBox } from './masks/censor';
import { _drawClip } from './clip/draw-clip';
import { forEachVisual, renderFrame } from './frame';
import { setFast } from './view/fast';
import { renderOverFilm } from './over-film/over-film';
import { hasTrColors, trColors } from './transitions/colours';
import { _drawTransition } from './transitions/frame';
import { _fxState } from './motion/motion';
import { _drawWithFx } from './motion/motion-draw';
import { _drawParticles } from './particles/particles';
import { state } from './state';
import { _toCanvasPx, init, resize, targetSize } from './view/surface';
import { transformAt } from './clip/transform';
import { _applyZoom, setZoom } from './view/zoom';

export const Preview = Object.assign(state, {
  init,
  setFast,
  resize,
  targetSize,
  setZoom,
  _applyZoom,
  _toCanvasPx,

  renderFrame,
  renderOverFilm,
  forEachVisual,
  transformAt,
  _drawClip,
  _fxState,
  _drawWithFx,
  _drawParticles,

  _drawTransition,
  hasTrColors,
  trColors,

  animOptions,
  animGroupedOptions,
  easeOptions,
  _icoLabel,
  censorBox,
});
