// The tracks and clips under their time ruler.
import { _clipEl } from './blocks';
import { init } from './init';
import { _clipNode, clipLabel, renameClip } from './rename';
import { showMenu } from './menu';
import { followPlayhead, scrollToPlayhead, updatePlayhead } from './playhead';
import { contentWidth, timeToX, xToTime, xToTimeRaw } from './scale';
import { state } from './state';
import { moveTrack } from './track-place';
import { addTrack } from './tracks';
import { _compoundWaveFn, _compoundWaveParts, _ensureWave, _waveSrc, _waveVal } from './wave-source';
import { _drawWave, _redrawWindowWaves } from './waves';
import { refreshSelection, render, updateSelInfo } from './view';
import { setZoom } from './zoom';

export const Timeline = Object.assign(state, {
  init,
  render,
  refreshSelection,
  updateSelInfo,
  updatePlayhead,
  followPlayhead,
  scrollToPlayhead,
  setZoom,
  timeToX,
  xToTime,
  xToTimeRaw,
  contentWidth,
  showMenu,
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
  moveTrack,
});
