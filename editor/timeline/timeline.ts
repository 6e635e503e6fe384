// The tracks and clips under their time ruler.
import { enforceNoOverlap, isFree } from '../model/no-overlap';
import { _clipEl } from './blocks';
import { _clipContextMenu, _wrappable } from './clip-menu';
import { copySelected, cutSelected, duplicateSelected, pasteAtPlayhead } from './clipboard';
import { _deleteKf, deleteSelected, snapToPrevious, syncSelected } from './commands';
import { _splitClipAt } from './cut';
import { detachAudio } from './detach';
import { _onClipMouseDown } from './drag';
import { _liveUpdate } from './drag-blocks';
import { _groupDeltaRange } from './drag-group';
import { _edgeScrollStep, _startEdgeScroll, EDGE_MAX_STEP, EDGE_PX } from './edge-scroll';
import { freezeFrame } from './freeze';
import { removeGaps } from './gaps';
import { glueSelected } from './glue';
import { canGlue } from './glue-plan';
import { _trackDragStart } from './header-drag';
import { renderHeaders } from './headers';
import { _groupMembers, _targets, groupSelected, ungroupSelected } from './groups';
import { init } from './init';
import { _miejsceWstawienia, WSTAW_MIN_DY, WSTAW_PAS_PX } from './insert-spot';
import { moveLayer } from './layers';
import { showMenu } from './menu';
import { _splitLabel } from './menu-label';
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
  tracksFor,
} from './place';
import { followPlayhead, scrollToPlayhead, updatePlayhead } from './playhead';
import { _clipNode, clipLabel, renameClip } from './rename';
import { _splitStraddlingAt, rippleShiftAll } from './ripple';
import { renderTracks } from './rows';
import { renderRuler } from './ruler';
import { contentWidth, timeToX, xToTime, xToTimeRaw } from './scale';
import { _snapClip, _snapPlayhead, _snapPoints, _snapVal } from './snap';
import { splitAtPlayhead, trimToPlayhead } from './split';
import { state } from './state';
import { _trackMenu } from './track-menu';
import { _trackRange, moveTrack } from './track-place';
import { addTrack, removeEmptyTracks } from './tracks';
import { refreshSelection, render, updateSelInfo } from './view';
import { _compoundWaveFn, _compoundWaveParts, _ensureWave, _waveSrc, _waveVal } from './wave-source';
import { _drawWave } from './waves';
import { setZoom } from './zoom';

export const Timeline = Object.assign(state, {
  init,
  render,
  renderRuler,
  renderTracks,
  renderHeaders,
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
  EDGE_PX,
  EDGE_MAX_STEP,
  _startEdgeScroll,
  _edgeScrollStep,
  _snapPoints,
  _snapVal,
  _snapClip,
  _snapPlayhead,
  showMenu,
  _splitLabel,
  _trackRange,
  _trackMenu,
  _trackDragStart,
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
  syncSelected,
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
  _defaultTrackFor,
  tracksFor,
  isFree,
  insertMedia,
  insertMediaAt,
  insertOverlayAt,
  appendMedia,
  dblclickMedia,
  placeInFreeSpace,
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
  _nowaSciezka,
  groupSelected,
  ungroupSelected,
  _targets,
  _groupMembers,
  _groupDeltaRange,
  _onClipMouseDown,
  _liveUpdate,
  _miejsceWstawienia,
  WSTAW_PAS_PX,
  WSTAW_MIN_DY,
});
