// Draws the project at any time, for the preview and the export alike.
import { _icoLabel, animGroupedOptions, animName, animOptions, easeOptions } from './animations/animations';
import { censorBox } from './masks/censor';
import { _drawClip, _drawClipOrCompound } from './clip/draw-clip';
import { _drawTrack, forEachVisual, renderFrame } from './frame';
import { setFast } from './view/fast';
import { _rnd } from './effects/random';
import { renderOverFilm } from './over-film';
import { hasTrColors, trColors, trDefaultColors } from './transitions/colours';
import { _drawClapper } from './transitions/drawings/clapper';
import { _drawWheel } from './transitions/drawings/wheel';
import { _drawTransition } from './transitions/frame';
import { TEASE } from './transitions/tools/easing';
import { _rotY } from './transitions/tools/rotate';
import { _drawMaskShape, maskAt } from './masks/masks';
import { _fxState } from './motion/motion';
import { _drawWithFx } from './motion/motion-draw';
import { _drawParticles } from './particles/particles';
import { state } from './state';
import { _toCanvasPx, displaySize, dpr, init, resize, targetSize, watchSize } from './view/surface';
import { transformAt } from './clip/transform';
import { _applyZoom, setZoom } from './view/zoom';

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
  renderOverFilm,
  forEachVisual,
  transformAt,
  _drawTrack,
  _drawClip,
  _drawClipOrCompound,
  _fxState,
  _drawWithFx,
  _drawParticles,

  _drawTransition,
  _rotY,
  _drawWheel,
  _drawClapper,
  _rnd,
  TEASE,
  hasTrColors,
  trColors,
  trDefaultColors,

  animName,
  animOptions,
  animGroupedOptions,
  easeOptions,
  _icoLabel,
  censorBox,
  maskAt,
  _drawMaskShape,
});
