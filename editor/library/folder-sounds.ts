// The sounds in the user's own folders: listening to them, and putting them on the timeline.
import type { ListedFile } from '../../common/bridge';
import { listen } from '../base/listen';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { Timeline } from '../timeline/timeline';
import { showPlaying } from './audition';
import { bringIn, fileRow, fileRows } from './folder-files';
import { _files, folderState as state } from './folder-store';

/** Seconds, for a file that doesn't say how long it is. */
const DEFAULT_LENGTH = 1;

function stopPreview(): void {
  state._previewEl?.pause();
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
  const stop = (player: HTMLAudioElement): boolean => {
    const isCurrent = state._previewEl === player;
    if (isCurrent) stopPreview();
    return isCurrent;
  };
  state._previewEl = listen(U.toFileURL(path), stop, I18N.t('folders.cannotPlayFile'));
  state._previewPath = path;
  showPlaying(button, true);
}

function placeAtPlayhead(item: MediaItem): void {
  const { tracks } = S.project;
  const length = item.duration || DEFAULT_LENGTH;
  const free = tracks.find(
    (track) => track.type === 'audio' && !track.locked && Timeline.isFree(track, S.playhead, length),
  );
  S.beginChange();
  const track = free ?? S.makeTrack('audio', 'SFX');
  if (!free) tracks.push(track);
  const clip = S.makeClip(item, S.playhead, length);
  track.clips.push(clip);
  S.sortTrack(track);
  S.commitAfter();
  S.select([clip.id]);
}

export async function _insertAudio(file: ListedFile): Promise<void> {
  try {
    const item = await bringIn(file);
    if (!item) return;
    placeAtPlayhead(item);
    U.toast(I18N.t('folders.audioAdded', { name: file.name }));
  } catch (error) {
    console.warn(`sound ${file.path}:`, error);
    const msg = error instanceof Error ? error.message : String(error);
    U.toast(I18N.t('folders.audioAddError', { msg }), true);
  }
}

function soundRow(file: ListedFile): HTMLElement {
  const row = fileRow(file, I18N.t('folders.sfxRowTooltip'));
  const button = U.el('button', 'icon-btn');
  button.title = I18N.t('folders.listenTooltip');
  showPlaying(button, state._previewPath === file.path);
  button.addEventListener('click', (event) => {
    event.stopPropagation();
    preview(file.path, button);
  });
  row.prepend(button);
  row.addEventListener('click', () => void _insertAudio(file));
  return row;
}

export const _renderSfxFiles = (box: HTMLElement): void =>
  box.replaceChildren(
    ...fileRows(_files('sfx', state._sfxFilter), soundRow, I18N.t('folders.noMatchingAudio')),
  );
