// The tracks and clips under their time ruler.
import { _clipEl } from './blocks';
import { init } from './init';
import { _clipNode, clipLabel, renameClip } from './rename';
import { contentWidth, timeToX, xToTimeRaw } from './scale';
import { state } from './state';
import { addTrack } from './tracks';
import { render, updatePlayhead, updateSelInfo } from './view';
import { _compoundWaveFn, _compoundWaveParts, _ensureWave, _waveSrc, _waveVal } from './wave-source';
import { _drawWave, _redrawWindowWaves } from './waves';
import { setZoom } from './zoom';

export const Timeline = Object.assign(state, {
  init,
  render,
  updatePlayhead,
  updateSelInfo,
  setZoom,
  timeToX,
  xToTimeRaw,
  contentWidth,
  addTrack,
  _clipEl,
  _clipNode,
  clipLabel,
  renameClip,
  _ensureWave,
  _waveSrc,
  _waveVal,
  _compoundWaveParts,
  _compoundWaveFn,
  _drawWave,
  _redrawWindowWaves,
});
