// Brings pictures into the thumbnail: the film's frame, files, and what the clipboard holds.
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { drawShownFrame } from '../../canvas/copy-frame';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import { changed } from '../changed';
import { state } from '../state';
import { _recropBg } from './crop';
import { add } from './elements';
import { checkpoint } from './history';
import type { Drawn } from './types';

function takeBackground(source: Drawn): void {
  checkpoint();
  state.bgSource = source;
  _recropBg();
  changed('crop');
}

/** The frame that the preview shows, as large as the film and as good. */
export async function grabFrame(): Promise<void> {
  if (S.totalDuration() <= 0) return U.toast(I18N.t('playback.timelineEmpty'));
  const { w, h } = S.canvasSize();
  const { canvas, warning } = await drawShownFrame(w, h);
  takeBackground(canvas);
  U.toast(I18N.t('thumb.frameGrabbed') + warning, warning !== '');
}

/** Null, and a word to the user, for what is no picture. */
async function decode(data: () => Promise<Blob>): Promise<ImageBitmap | null> {
  try {
    return await createImageBitmap(await data());
  } catch {
    U.toast(I18N.t('thumb.cannotLoadImage'), true);
    return null;
  }
}

/** Lets the user choose a picture: the new background, or a sticker. */
export async function loadImage(isBackground: boolean): Promise<void> {
  const [path] = await zx.openMedia();
  if (!path) return;
  const img = await decode(async () => {
    const type = Media.typeOf(path);
    // A long film would be read for half a minute.
    if (type && type !== 'image') throw new Error(`no picture: ${path}`);
    return (await fetch(U.toFileURL(path))).blob();
  });
  if (!img) return;
  if (isBackground) takeBackground(img);
  else addImage(img, 0.3, 0.35);
}

/** `x` and the largest width are shares of the picture's. */
function addImage(img: ImageBitmap, x: number, widest: number): void {
  const { W, H } = state;
  // Not by its scale: the smallest one would still leave a large photo large.
  const fit = Math.min(1, (widest * W) / img.width);
  const [w, h] = [fit * img.width, fit * img.height];
  add({ type: 'image', img, w, h, x: x * W, y: H / 2, scale: 1, rotate: 0, shadow: true });
}

export async function pasteImageBlob(picture: Blob): Promise<void> {
  const img = await decode(async () => picture);
  if (!img) return;
  addImage(img, 0.5, 0.4);
  U.toast(I18N.t('thumb.imagePasted'));
}
