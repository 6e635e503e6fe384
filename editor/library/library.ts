// The media panel: the library's tiles, and what the user does with them.
import { byId } from '../base/elements';
import { onRedraw, redraw } from '../base/redraw';
import { U } from '../base/u';
import { Media } from '../media/media';
import { S } from '../model/s';
import { audition, _auditionReset, auditionStop } from './audition';
import {
  closePreview,
  isPreviewOpen,
  previewKey,
  _previewList,
  previewStep,
  _renderPreviewPos,
  showPreview,
  wirePreviewWindow,
} from './media-viewer';
import { renderLibrary } from './panel';
import { searchText } from './search';
import { state } from './state';
import { _mediaTile } from './tiles';
import { isUsed, refreshUsage, remove } from './usage';

const SEARCH_DELAY_MS = 200;

function search(): void {
  // Results must not be hidden; the sections are closed again at the next start.
  if (searchText())
    for (const section of byId('pane-media').querySelectorAll('.sec.closed'))
      section.classList.remove('closed');
  redraw('library');
  // not built yet: the user's folders are searched too
}

function init(): void {
  onRedraw('library', renderLibrary);
  S.on('change', refreshUsage);
  byId('btnImport').addEventListener('click', () => void Media.importDialog());
  byId('mediaSearch').addEventListener('input', U.debounce(search, SEARCH_DELAY_MS));
  wirePreviewWindow();
  redraw('library');
}

export const Library = Object.assign(state, {
  init,
  renderLibrary,
  _mediaTile,
  isUsed,
  refreshUsage,
  remove,

  audition,
  auditionStop,
  _auditionReset,

  showPreview,
  closePreview,
  isPreviewOpen,
  previewStep,
  _previewList,
  _renderPreviewPos,
  wirePreviewWindow,
  previewKey,
});
