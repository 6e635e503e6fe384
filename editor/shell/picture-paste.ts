// Pasting a picture, a screenshot for example: it becomes a file of the library and a clip at the playhead.
import { zx } from '../base/bridge';
import { reason } from '../base/failure';
import { openModal } from '../base/window/dialogs/dialogs';
import { Keys } from '../base/keys/keys';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { Media } from '../media/media';
import { nextNumber } from '../media/next-number';
import { S } from '../model/s';
import type { MediaItem, TimelineTrack } from '../model/types';
import { Playback } from '../playback/playback';
import { Thumb } from '../thumbnail/thumbnail';
import { Timeline } from '../timeline/timeline';
import { state } from './state';

/** Some systems paste by themselves after the key has pasted clips, within this time in milliseconds. */
const SAME_PASTE = 600;
/** Seconds that a track must have free. */
const ROOM = 4;
const FILE_NAME = 'zrzut-ekranu';

function targetTrack(item: MediaItem): TimelineTrack | undefined {
  const tracks = Timeline.tracksFor(item);
  return tracks.find((track) => Timeline.isFree(track, Playback.editTime(), ROOM)) ?? tracks[0];
}

/** The library's entry; null when another project was opened meanwhile. */
async function keepPicture(picture: File): Promise<MediaItem | null> {
  const ext = picture.type.includes('png') ? '.png' : '.jpg';
  const { project } = S;
  const data = new Uint8Array(await picture.arrayBuffer());
  // The clipboard forgets, and the temporary folder is emptied.
  const path = await zx.saveRecording({ data, ext, base: FILE_NAME, projectPath: S.projectPath });
  const item = S.project === project ? await Media.importPath(path) : null;
  if (!item) return null;
  const name = I18N.t('app.screenshot');
  item.name = `${name} ${nextNumber(name)}${ext}`;
  redraw('library');
  return item;
}

async function insertPicture(picture: File): Promise<void> {
  try {
    const item = await Media.beforeEdit(keepPicture(picture));
    if (!item) return;
    const track = targetTrack(item);
    if (track) Timeline.insertMedia(item, track, Playback.editTime());
    else Timeline.dblclickMedia(item);
    U.toast(`📋 ${I18N.t('app.screenshotPasted')}`);
  } catch (error) {
    U.toast(`${I18N.t('app.pasteImageError')} ${reason(error)}`, true);
  }
}

function onPaste(event: ClipboardEvent): void {
  if (Date.now() - state._pastedClipsAt < SAME_PASTE) return;
  const items = [...(event.clipboardData?.items ?? [])];
  const picture = items.find(({ type }) => type.startsWith('image/'))?.getAsFile();
  if (!picture) return;
  if (openModal()) {
    if (openModal()!.id !== 'thumbModal' || Date.now() - Thumb._pastedAt < SAME_PASTE) return;
    event.preventDefault();
    void Thumb.pasteImageBlob(picture);
    return;
  }
  // Office programs copy a text together with its picture.
  if (Keys.inField() && items.some(({ type }) => type === 'text/plain')) return;
  event.preventDefault();
  void insertPicture(picture);
}

export const initPaste = (): void => document.addEventListener('paste', onPaste);
