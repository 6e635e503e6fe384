// The tracks and clips under their time ruler.
import { _clipNode } from './view/block-place';
import { enforceNoOverlap, isFree } from '../model/tracks/no-overlap';
import { _clipEl } from './view/blocks';
import { _clipContextMenu } from './menus/clip-menu';
import { copySelected, cutSelected, duplicateSelected, pasteAtPlayhead } from './edits/clipboard';
import { _deleteKf, deleteSelected, snapToPrevious, syncSelected } from './edits/commands';
import { _splitClipAt } from './cutting/cut';
import { detachAudio } from './edits/detach';
import { _onClipMouseDown } from './gestures/drag';
import { _liveUpdate } from './gestures/drag-blocks';
import { _groupDeltaRange } from './gestures/drag-group';
import { _edgeScrollStep, _startEdgeScroll, EDGE_MAX_STEP, EDGE_PX } from './gestures/edge-scroll';
import { freezeFrame } from './cutting/freeze';
import { removeGaps } from './cutting/gaps';
import { glueSelected } from './cutting/glue';
import { canGlue } from './cutting/glue-plan';
import { _trackDragStart } from './gestures/header-drag';
import { renderHeaders } from './view/headers';
import { _groupMembers, _targets, groupSelected, ungroupSelected } from './edits/groups';
import { init } from './init';
import { _miejsceWstawienia, WSTAW_MIN_DY, WSTAW_PAS_PX } from './gestures/insert-spot';
import { moveLayer } from './edits/layers';
import { _wrappable } from './edits/nest';
import { showMenu } from './menus/menu';
import { _splitLabel } from './menus/menu-label';
import {
  _compatible,
  _nowaSciezka,
  _resolvedStart,
  _roboczy,
  resolveOverlap,
  resolveOverlapRipple,
  srcLen,
  trimBounds,
} from './placing/overlap';
import {
  _defaultTrackFor,
  appendMedia,
  dblclickMedia,
  insertMedia,
  insertMediaAt,
  insertOverlayAt,
  placeInFreeSpace,
  tracksFor,
} from './placing/place';
import { followPlayhead, scrollToPlayhead, updatePlayhead } from './view/playhead';
import { clipLabel, renameClip } from './menus/rename';
import { _splitStraddlingAt, rippleShiftAll } from './placing/ripple';
import { renderTracks } from './view/rows';
import { renderRuler } from './view/ruler';
import { contentWidth, timeToX, xToTime, xToTimeRaw } from './view/scale';
import { _snapClip, _snapPlayhead, _snapPoints, _snapVal } from './gestures/snap';
import { splitAtPlayhead, trimToPlayhead } from './cutting/at-playhead';
import { state } from './state';
import { _trackMenu } from './menus/track-menu';
import { _trackRange, moveTrack } from './edits/track-place';
import { addTrack, removeEmptyTracks } from './edits/tracks';
import { refreshSelection, render, updateSelInfo } from './view/view';
import { _compoundWaveFn, _compoundWaveParts, _ensureWave, _waveSrc, _waveVal } from './view/wave-source';
import { _drawWave } from './view/waves';
import { setZoom } from './view/zoom';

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
