// The tracks and clips under their time ruler.
import { enforceNoOverlap } from '../model/no-overlap';
import { _clipEl } from './blocks';
import { copySelected, cutSelected, duplicateSelected, pasteAtPlayhead } from './clipboard';
import { _deleteKf, deleteSelected, snapToPrevious } from './commands';
import { _splitClipAt } from './cut';
import { detachAudio } from './detach';
import { _onClipMouseDown } from './drag';
import { _liveUpdate } from './drag-blocks';
import { _groupDeltaRange } from './drag-group';
import { freezeFrame } from './freeze';
import { removeGaps } from './gaps';
import { glueSelected } from './glue';
import { canGlue } from './glue-plan';
import { _groupMembers, _targets, groupSelected, ungroupSelected } from './groups';
import { init } from './init';
import { _miejsceWstawienia, WSTAW_MIN_DY, WSTAW_PAS_PX } from './insert-spot';
import { moveLayer } from './layers';
import { showMenu } from './menu';
import {
  _compatible,
  _nowaSciezka,
  _resolvedStart,
  _roboczy,
  resolveOverlap,
  resolveOverlapRipple,
  srcLen,
  trimBounds,
} from './overlap';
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
import { _splitStraddlingAt, rippleShiftAll } from './ripple';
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
  insertMedia,
  insertMediaAt,
  insertOverlayAt,
  appendMedia,
  placeInFreeSpace,
  dblclickMedia,
  groupSelected,
  ungroupSelected,
  _targets,
  enforceNoOverlap,
  resolveOverlap,
  resolveOverlapRipple,
  _resolvedStart,
  rippleShiftAll,
  _splitStraddlingAt,
  trimBounds,
  srcLen,
  _roboczy,
  _compatible,
  _defaultTrackFor,
  _nowaSciezka,
  _groupMembers,
  _groupDeltaRange,
  _onClipMouseDown,
  _liveUpdate,
  _miejsceWstawienia,
  WSTAW_PAS_PX,
  WSTAW_MIN_DY,
  _deleteKf,
  _splitClipAt,
  moveTrack,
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
