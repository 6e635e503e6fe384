// The large preview of one picture or film of the library.
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId } from '../../base/window/elements';
import { openFile } from '../../base/players/open-file';
import { releasePlayer } from '../../base/players/release-player';
import { durShort } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { isDrawing } from '../../media/kinds';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { isFound } from '../search';
import { state } from '../state';

const WINDOW = 'mediaViewModal';

export const isPreviewOpen = (): boolean => byId(WINDOW).classList.contains('open');

/** What the arrows step through: the library as the panel shows it. */
function _previewList(): MediaItem[] {
  const shown = state._viewId && S.mediaById(state._viewId);
  return shown ? S.media.filter((item) => item.type === shown.type && isFound(item)) : [];
}

function _renderPreviewPos(): void {
  const list = _previewList();
  const i = list.findIndex(({ id }) => id === state._viewId);
  byId('mediaViewPos').textContent = list.length > 1 && i >= 0 ? `${i + 1} / ${list.length}` : '';
}

const sizeText = (width: number, height: number): string => (width && height ? `${width}×${height}` : '');

function showInfo(...facts: string[]): void {
  byId('mediaViewInfo').textContent = facts.filter(Boolean).join(' • ');
}

/** What the player's own controls report when they were used. */
const USED = ['play', 'pause', 'seeked', 'volumechange', 'fullscreenchange'];

/** The browser hides keys pressed on the player's controls from the page: Escape wouldn't close the window. */
function takeFocusFromControls({ currentTarget }: Event): void {
  const player = currentTarget as HTMLVideoElement;
  if (document.activeElement === player && !player.matches(':focus')) player.focus();
}

function film(item: MediaItem): HTMLVideoElement {
  const player = document.createElement('video');
  player.controls = true;
  player.ariaLabel = item.name;
  // The browser would offer to save the user's own file.
  player.setAttribute('controlslist', 'nodownload');
  for (const type of USED) player.addEventListener(type, takeFocusFromControls);
  void openFile(player, item.url);
  showInfo(sizeText(item.width, item.height), item.duration ? durShort(item.duration) : '');
  return player;
}

/** As large as there is room, and as sharp as the screen. */
function fill(canvas: HTMLCanvasElement, drawing: HTMLImageElement): void {
  const { naturalWidth, naturalHeight } = drawing;
  const { clientWidth, clientHeight } = byId('mediaViewBody');
  const scale = devicePixelRatio * Math.min(clientWidth / naturalWidth, clientHeight / naturalHeight);
  canvas.width = Math.ceil(naturalWidth * scale);
  canvas.height = Math.ceil(naturalHeight * scale);
  canvas.getContext('2d')!.drawImage(drawing, 0, 0, canvas.width, canvas.height);
}

function picture(item: MediaItem): HTMLElement {
  const image = Object.assign(new Image(), { alt: item.name });
  const canvas = isDrawing(item) ? document.createElement('canvas') : null;
  if (canvas) Object.assign(canvas, { role: 'img', ariaLabel: item.name });
  const shown = canvas ?? image;
  image.addEventListener('load', () => {
    if (state._viewEl !== shown) return;
    if (canvas) fill(canvas, image);
    else showInfo(sizeText(image.naturalWidth, image.naturalHeight));
  });
  image.src = item.url;
  showInfo(sizeText(item.width, item.height));
  return shown;
}

function clear(): void {
  // A player that is only hidden would play on.
  if (state._viewEl instanceof HTMLVideoElement) releasePlayer(state._viewEl);
  state._viewEl = null;
  state._viewId = null;
  byId('mediaViewBody').replaceChildren();
}

export function showPreview(item: MediaItem): void {
  clear();
  // Both would be heard, and no key reaches the one behind.
  if (Playback.playing) Playback.pause();
  state._viewId = item.id;
  byId('mediaViewName').textContent = item.name;
  if (item.missing) {
    showInfo();
    byId('mediaViewBody').textContent = I18N.t('media.fileMissing', { name: item.path });
  } else {
    state._viewEl = item.type === 'video' ? film(item) : picture(item);
    byId('mediaViewBody').append(state._viewEl);
  }
  _renderPreviewPos();
  openDialog(WINDOW);
}

export function closePreview(): void {
  closeDialog(WINDOW);
  clear();
}

/** After the last comes the first. */
export function previewStep(direction: -1 | 1): void {
  if (!isPreviewOpen()) return;
  const list = _previewList();
  const i = list.findIndex(({ id }) => id === state._viewId);
  if (i < 0 || list.length < 2) return;
  showPreview(list[(i + direction + list.length) % list.length]);
}

/** True when the key was used. */
export function previewKey({ key }: KeyboardEvent): boolean {
  if (!isPreviewOpen() || (key !== 'ArrowLeft' && key !== 'ArrowRight')) return false;
  // A film with the focus seeks by itself.
  if (state._viewEl instanceof HTMLVideoElement && document.activeElement === state._viewEl) return false;
  previewStep(key === 'ArrowLeft' ? -1 : 1);
  return true;
}

export function wirePreviewWindow(): void {
  for (const id of ['mediaViewClose', 'mediaViewClose2']) byId(id).addEventListener('click', closePreview);
  byId('mediaViewPrev').addEventListener('click', () => previewStep(-1));
  byId('mediaViewNext').addEventListener('click', () => previewStep(1));
  byId(WINDOW).addEventListener('click', ({ target, currentTarget }) => {
    if (target === currentTarget) closePreview();
  });
}
