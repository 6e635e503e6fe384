// Brings pictures into the thumbnail: the film's frame, files, and what the clipboard holds.
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { fileName, freshAddress } from '../../base/values/paths';
import { drawShownFrame } from '../../canvas/copy-frame';
import { I18N } from '../../i18n/i18n';
import { isDrawing } from '../../media/kinds';
import { loadDrawing } from '../../media/load-picture';
import { Media } from '../../media/media';
import { faultOf } from '../../media/no-access';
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

const readPicture = async (path: string): Promise<ImageBitmap> =>
  createImageBitmap(
    isDrawing({ path })
      ? await loadDrawing(freshAddress(path))
      : await (await fetch(freshAddress(path))).blob(),
  );

const refuse = (text = I18N.t('thumb.cannotLoadImage')): void => U.toast(text, true);

/** Lets the user choose a picture: the new background, or a sticker. */
export async function loadImage(isBackground: boolean): Promise<void> {
  const [path] = await zx.openMedia();
  if (!path) return;
  const type = Media.typeOf(path);
  // A long film would be read for half a minute.
  if (type && type !== 'image') return refuse();
  const img = await readPicture(path).catch(() => null);
  if (!img) return refuse(await faultOf(path, I18N.t('media.damagedPicture', { name: fileName(path) })));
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
  const img = await createImageBitmap(picture).catch(() => null);
  if (!img) return refuse();
  addImage(img, 0.5, 0.4);
  U.toast(I18N.t('thumb.imagePasted'));
}
