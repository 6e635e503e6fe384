// Writes the thumbnail to a file, no larger than sites take it.
import { reason } from '../../base/failure';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { fileName } from '../../base/values/paths';
import { MEGABYTE } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { TextClips } from '../../text/text-clips';
import { isVertical } from '../document/format';
import { draw } from '../drawing/draw';
import { state } from '../state';

const LARGEST = 2 * MEGABYTE;
const JPEG_QUALITIES = [0.94, 0.9, 0.85, 0.8];

/** Of the file that the address stands for. */
export function _dataUrlBytes(dataURL: string): number {
  const data = dataURL.slice(dataURL.indexOf(',') + 1);
  const fill = /=*$/.exec(data)![0].length;
  return Math.floor((data.length * 3) / 4) - fill;
}

/** The best that is small enough. */
function encode(canvas: HTMLCanvasElement): string {
  let dataURL = canvas.toDataURL('image/png');
  for (const quality of JPEG_QUALITIES) {
    if (_dataUrlBytes(dataURL) <= LARGEST) break;
    dataURL = canvas.toDataURL('image/jpeg', quality);
  }
  return dataURL;
}

/** Without the marks that only the window shows. */
function picture(): string {
  state._exporting = true;
  try {
    draw();
    return encode(state.canvas);
  } finally {
    state._exporting = false;
    draw();
  }
}

export async function save(): Promise<void> {
  await TextClips.loadBundledFonts();
  const { W, H } = state;
  try {
    const dataURL = picture();
    const ending = dataURL.startsWith('data:image/png') ? '.png' : '.jpg';
    const defaultName = `${isVertical() ? 'okladka-short-' : 'miniaturka-yt-'}${W}x${H}${ending}`;
    const used = S.media.map(({ path }) => path);
    const path = await zx.saveThumb({ dataURL, defaultName, used });
    if (!path) return;
    const kb = Math.round(_dataUrlBytes(dataURL) / 1024);
    U.toast(I18N.t('thumb.savedAs', { name: fileName(path), kb }));
    await zx.showInFolder(path);
  } catch (error) {
    U.toast(reason(error), true);
  }
}
