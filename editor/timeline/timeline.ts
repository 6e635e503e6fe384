// The tracks and clips under their time ruler.
import { isFree } from '../model/tracks/no-overlap';
import { copySelected, cutSelected, duplicateSelected, pasteAtPlayhead } from './edits/clipboard';
import { deleteSelected, syncSelected } from './edits/commands';
import { freezeFrame } from './cutting/freeze';
import { removeGaps } from './cutting/gaps';
import { glueSelected } from './cutting/glue';
import { groupSelected, ungroupSelected } from './edits/groups';
import { init } from './init';
import { moveLayer } from './edits/layers';
import {
  appendMedia,
  dblclickMedia,
  insertMedia,
  insertMediaAt,
  insertOverlayAt,
  tracksFor,
} from './placing/place';
import { scrollToPlayhead } from './view/playhead';
import { splitAtPlayhead, trimToPlayhead } from './cutting/at-playhead';
import { state } from './state';
import { addTrack, removeEmptyTracks } from './edits/tracks';
import { render } from './view/view';
import { zoomIn, zoomOut } from './view/zoom';

/**
 * Object.assign writes the functions into state itself and returns that same object, so Timeline
 * and state are one thing: a test that sets Timeline.pxPerSec = 40 changes the scale that the zoom
 * display reads from state. A function listed here replaces a field of the same name in state, so
 * the names must differ. Modules that import state directly share its values without having to
 * import this one.
 */
export const Timeline = Object.assign(state, {
  init,
  render,
  scrollToPlayhead,
  zoomIn,
  zoomOut,
  addTrack,
  removeEmptyTracks,
  removeGaps,
  splitAtPlayhead,
  trimToPlayhead,
  glueSelected,
  freezeFrame,
  deleteSelected,
  copySelected,
  cutSelected,
  pasteAtPlayhead,
  duplicateSelected,
  syncSelected,
  moveLayer,
  tracksFor,
  isFree,
  insertMedia,
  insertMediaAt,
  insertOverlayAt,
  appendMedia,
  dblclickMedia,
  groupSelected,
  ungroupSelected,
});
