// The tracks and clips under their time ruler.
import { _clipEl } from './blocks';
import { _clipContextMenu, _wrappable } from './clip-menu';
import { copySelected, cutSelected, duplicateSelected, pasteAtPlayhead } from './clipboard';
import { _deleteKf, deleteSelected, snapToPrevious } from './commands';
import { _splitClipAt } from './cut';
import { detachAudio } from './detach';
import { freezeFrame } from './freeze';
import { removeGaps } from './gaps';
import { glueSelected } from './glue';
import { canGlue } from './glue-plan';
import { init } from './init';
import { moveLayer } from './layers';
import { showMenu } from './menu';
import {
  _defaultTrackFor,
  appendMedia,
  dblclickMedia,
  insertMedia,
  insertMediaAt,
  insertOverlayAt,
  placeInFreeSpace,
} from './place';
import { followPlayhead, scrollToPlayhead, updatePlayhead } from './playhead';
import { _clipNode, clipLabel, renameClip } from './rename';
import { contentWidth, timeToX, xToTime, xToTimeRaw } from './scale';
import { splitAtPlayhead, trimToPlayhead } from './split';
import { state } from './state';
import { moveTrack } from './track-place';
import { addTrack, removeEmptyTracks } from './tracks';
import { refreshSelection, render, updateSelInfo } from './view';
import { _compoundWaveFn, _compoundWaveParts, _ensureWave, _waveSrc, _waveVal } from './wave-source';
import { _drawWave, _redrawWindowWaves } from './waves';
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
  removeEmptyTracks,
  removeGaps,
  splitAtPlayhead,
  trimToPlayhead,
  canGlue,
  glueSelected,
  freezeFrame,
  detachAudio,
  deleteSelected,
  copySelected,
  cutSelected,
  pasteAtPlayhead,
  duplicateSelected,
  snapToPrevious,
  moveLayer,
  _deleteKf,
  _splitClipAt,
  moveTrack,
  _clipContextMenu,
  _wrappable,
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
  _defaultTrackFor,
  insertMedia,
  insertMediaAt,
  insertOverlayAt,
  appendMedia,
  dblclickMedia,
  placeInFreeSpace,
});
