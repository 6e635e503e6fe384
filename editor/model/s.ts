// The open project and all that can be done to it.
import {
  findClip,
  isCensor,
  isCompound,
  makeClip,
  mediaById,
  pictureEnd,
  totalDuration,
} from './clips/clips';
import { bringBack, film, openProjects, setAside } from './aside';
import { _coerce } from './coerce';
import { canvasSize, projectRes, RES_LIST, saveDefaults } from './defaults';
import { emit, on } from './events';
import {
  amend,
  beginGesture,
  cancelGesture,
  edit,
  endGesture,
  noOverlap,
  redo,
  replaceInHistory,
  undo,
} from './history';
import { mediaUsers, usedMedia } from './clips/media-use';
import { newProject } from './new-project';
import { isFree, overlaps } from './tracks/no-overlap';
import { sanitizeClip, sanitizeProject } from './sanitise';
import { select, selectedClips } from './selection';
import { state } from './state';
import { _trkGrupa, ensureBaseTracks, knowAllTracks, knowTrack, reorderTracks } from './tracks/track-order';
import {
  defaultTrackName,
  isBgTrack,
  isLogoTrack,
  makeTrack,
  nextTrack,
  retranslateTrackNames,
  sortTrack,
  takesClips,
} from './tracks/tracks';
import { contentSig, isDirty, keepSaved, markSaved } from './unsaved';
import { everyClip } from './clips/walk';

export const S = Object.assign(state, {
  RES_LIST,

  on,
  emit,

  newProject,
  film,
  openProjects,
  setAside,
  bringBack,
  saveDefaults,
  canvasSize,
  projectRes,
  totalDuration,
  pictureEnd,

  makeTrack,
  nextTrack,
  defaultTrackName,
  isBgTrack,
  isLogoTrack,
  takesClips,
  sortTrack,
  makeClip,
  isCompound,
  isCensor,
  overlaps,
  isFree,
  everyClip,
  findClip,
  mediaById,
  mediaUsers,
  usedMedia,
  select,
  selectedClips,
  retranslateTrackNames,

  edit,
  amend,
  beginGesture,
  cancelGesture,
  endGesture,
  undo,
  redo,
  replaceInHistory,

  _trkGrupa,
  knowTrack,
  knowAllTracks,
  reorderTracks,
  ensureBaseTracks,
  noOverlap,

  sanitizeProject,
  sanitizeClip,
  _coerce,

  contentSig,
  markSaved,
  isDirty,
  keepSaved,
});
