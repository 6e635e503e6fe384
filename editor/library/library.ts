// The media panel: the library's tiles, and what the user does with them.
import { byId } from '../base/window/elements';
import { onRedraw, redraw } from '../base/redraw';
import { debounce } from '../base/debounce';
import { Media } from '../media/media';
import { S } from '../model/s';
import { followSelection } from './looks/applied-looks';
import { initFileDrop } from './drops/drops';
import { closePreview, isPreviewOpen, previewKey, wirePreviewWindow } from './media/media-viewer';
import { renderLibrary } from './media/panel';
import { searchText } from './search';
import { state } from './state';
import { refreshUsage, removedMedia, restoreUsed } from './media/usage';
import { TextsPane } from './texts/texts-pane';
import { UserFolders } from './folders/user-folders';

const SEARCH_DELAY_MS = 200;

/**
 * Opening comes before the drawing, and clearing the search does not close the sections again.
 */
function search(): void {
  // Results must not be hidden; the sections are closed again at the next start.
  if (searchText())
    for (const section of byId('pane-media').querySelectorAll('.sec.closed'))
      section.classList.remove('closed');
  redraw('library');
}

function init(): void {
  // Has to be registered before the `redraw` at the end of `init`, which asks for the first
  // drawing.
  onRedraw('library', () => {
    renderLibrary();
    UserFolders.render('media');
    TextsPane.refresh();
  });
  // Together these keep the library in step with the timeline: an undone removal of a clip gets
  // its media back, and tiles in use are marked.
  S.on('change', restoreUsed);
  S.on('change', refreshUsage);
  followSelection();
  byId('btnImport').addEventListener('click', () => void Media.importDialog());
  // Several letters typed less than 200 ms apart lead to one search.
  byId('mediaSearch').addEventListener('input', debounce(search, SEARCH_DELAY_MS));
  TextsPane.init();
  wirePreviewWindow();
  initFileDrop();
  UserFolders.init();
  redraw('library');
}

/**
 * Built on `state` itself, so fields written there, such as `_audEl`, can be read here too.
 */
export const Library = Object.assign(state, { init, removedMedia, closePreview, isPreviewOpen, previewKey });
