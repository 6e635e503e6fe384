// The sounds in the user's own folders: listening to them, and putting them on the timeline.
import type { ListedFile } from '../../../common/bridge';
import { reason } from '../../base/failure';
import { listen } from '../../base/players/listen';
import { releasePlayer } from '../../base/players/release-player';
import { U } from '../../base/u';
import { el, nameAfter } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { SFX } from '../../sound/sfx/sfx';
import { dragOntoTrack } from '../../timeline/gestures/drop';
import { showPlaying } from '../media/audition';
import { bringIn, fileRow, fileRows } from './folder-files';
import { _files, folderState as state } from './folder-store';
import { here } from '../sounds/sfx-insert';

/** Seconds, for a file that doesn't say how long it is. */
const DEFAULT_LENGTH = 1;

function stopPreview(): void {
  if (state._previewEl) releasePlayer(state._previewEl);
  state._previewEl = null;
  state._previewPath = null;
  for (const button of document.querySelectorAll<HTMLElement>('.file-row .icon-btn.playing'))
    showPlaying(button, false);
}

/** A second call for the same file stops it. */
export function preview(path: string, button: HTMLElement): void {
  const isSame = state._previewPath === path;
  stopPreview();
  if (isSame) return;
  const failure = I18N.t('folders.cannotPlayFile');
  state._previewEl = listen(U.toFileURL(path), () => state._previewEl, stopPreview, failure);
  state._previewPath = path;
  showPlaying(button, true);
}

async function _insertAudio(file: ListedFile, spot = here()): Promise<void> {
  try {
    const item = await Media.beforeEdit(bringIn(file));
    if (!item) return;
    SFX._place(item, item.duration || DEFAULT_LENGTH, spot);
    U.toast(I18N.t('folders.audioAdded', { name: file.name }));
  } catch (error) {
    console.warn(`sound ${file.path}:`, error);
    U.toast(I18N.t('folders.audioAddError', { msg: reason(error) }), true);
  }
}

function soundRow(file: ListedFile): HTMLElement {
  const row = fileRow(file, I18N.t('folders.sfxRowTooltip'));
  const button = el('button', 'icon-btn');
  button.title = I18N.t('folders.listenTooltip');
  showPlaying(button, state._previewPath === file.path);
  button.addEventListener('click', (event) => {
    event.stopPropagation();
    preview(file.path, button);
  });
  nameAfter(file.name, [button]);
  row.prepend(button);
  row.addEventListener('click', () => void _insertAudio(file));
  dragOntoTrack(row, (spot) => void _insertAudio(file, spot));
  return row;
}

export const _renderSfxFiles = (box: HTMLElement): void =>
  box.replaceChildren(
    ...fileRows(_files('sfx', state._sfxFilter), soundRow, I18N.t('folders.noMatchingAudio')),
  );
