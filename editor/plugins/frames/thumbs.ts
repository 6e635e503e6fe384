// Small pictures of frames, also of those cut from a sheet.
import { isPicture } from '../../../common/plugins/entries';
import { own } from '../../../common/records';
import { el } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { libraryPictures } from '../panel/options';
import { addressOf, shownAddress } from '../panel/pictures';
import type { FramesContext } from './context';
import { zaladuj } from './pictures';
import { state } from './state';

/**
 * In pixels of the whole picture, as `drawImage` takes them.
 */
type Crop = [x: number, y: number, w: number, h: number];

/** Empty without a picture. */
export const _url = (ctx: FramesContext, value: unknown): string => addressOf(ctx, value) ?? '';

export const cropOf = (value: unknown): Crop | null => {
  const crop = own(value, 'crop');
  return Array.isArray(crop) && crop.length === 4 ? (crop as Crop) : null;
};

/** px; larger cuts become smaller, and tiny ones larger. */
const TALLEST = 120;
/**
 * Cuts lower than this are enlarged: one of 32 px becomes 96 px high.
 */
const TINY = 48;
const ENLARGED = 3;

/**
 * Finished cuts as data addresses, by picture address and crop. An empty string is kept too, for a
 * cut that couldn't be read from the canvas.
 */
const cuts = new Map<string, string>();

/** A part of a picture as a picture of its own; empty when it can't be made. */
export async function wycinek(url: string, crop: Crop): Promise<string> {
  const key = `${url}|${crop.join()}`;
  const known = cuts.get(key);
  // Compared with undefined because an empty string is also an answer, and must not start the work
  // again.
  if (known !== undefined) return known;
  const image = await zaladuj(url);
  if (!image) return '';
  const [x, y, w, h] = crop;
  // A cut of 100×240 gets the scale 0.5 and becomes 50×120; one 60 px high keeps its size. The
  // inner `max` avoids a division by zero for a cut without height.
  const scale = Math.min(1, TALLEST / Math.max(1, h)) * (h < TINY ? ENLARGED : 1);
  const canvas = el('canvas');
  canvas.width = Math.max(1, Math.round(w * scale));
  canvas.height = Math.max(1, Math.round(h * scale));
  const g = canvas.getContext('2d')!;
  // Without smoothing the pixels of enlarged tiny cuts keep their sharp edges.
  g.imageSmoothingEnabled = h >= TINY;
  g.drawImage(image, x, y, w, h, 0, 0, canvas.width, canvas.height);
  let cut = '';
  try {
    // Throws when the canvas holds a picture from another origin that doesn't permit reading. The
    // cut then stays empty, and the caller gets no error.
    cut = canvas.toDataURL('image/png');
  } catch (error) {
    console.warn('PWFrames:', error);
  }
  cuts.set(key, cut);
  return cut;
}

/**
 * Null when the value leads to no address. A whole picture gets its address at once, a cut only
 * later.
 */
function _img2(ctx: FramesContext, value: unknown, isMirrored = false): HTMLImageElement | null {
  const url = _url(ctx, value);
  if (!url) return null;
  const image = Object.assign(el('img', isMirrored ? 'mirrored' : ''), { alt: '', draggable: false });
  const crop = cropOf(value);
  if (crop) {
    image.classList.add('cut');
    // Not waited for: the element is returned without a source and fills itself when the cut is
    // ready, so drawing stays synchronous.
    void wycinek(url, crop).then((cut) => (image.src = cut));
  } else Object.assign(image, { loading: 'lazy', src: shownAddress(ctx, value) ?? '' });
  return image;
}

/** The picture of a frame, as the character shows it. */
export const frameImage = (ctx: FramesContext, item: object): HTMLImageElement | null =>
  _img2(ctx, own(item, ctx.F.image), Boolean(ctx.F.flip && own(item, ctx.F.flip)));

/**
 * A frame without a picture still gets its box, so the row shows that it is there.
 */
export function _mini(ctx: FramesContext, item: object): HTMLElement {
  const image = frameImage(ctx, item);
  const box = el('span', image ? 'pwf-mini' : 'pwf-mini none');
  if (image) box.append(image);
  return box;
}

/**
 * A path gives its last part, "assets/run/1.png" becoming "1.png". A library picture gives its
 * name, with the crop after it if there is one, and a dash when the library doesn't have it.
 */
export function _nazwaObrazu(value: unknown): string {
  if (typeof value === 'string') return value.split('/').at(-1)!;
  const media = S.mediaById((own(value, 'mediaId') as string) ?? null);
  if (!media) return '—';
  // Without a crop the empty array leaves `x` undefined. The test is for that and not for falsy,
  // since a cut may well begin at 0.
  const [x, y, w, h] = cropOf(value) ?? [];
  return x === undefined ? media.name : `${media.name} [${x}, ${y} · ${w}×${h}]`;
}

export interface OfferedPicture {
  /**
   * What is put into a frame: the path within the package, or the id of a library picture.
   */
  value: string | { mediaId: string };
  name: string;
  url: string;
  group: string;
}

/** Those of the package and of the library in which the name has what is looked for. */
export function _obrazy(ctx: FramesContext): OfferedPicture[] {
  const { plugin, F } = ctx;
  const prefix = F.assets ?? 'assets/';
  const packed = Object.keys(plugin.sciezki)
    .filter((path) => path.startsWith(prefix) && isPicture(path))
    .toSorted()
    .map((path): OfferedPicture => {
      const name = path.slice(prefix.length);
      // "assets/run/fast/1.png" belongs to the group "run/fast"; a picture directly under the
      // prefix has no folder and gets a general heading.
      const folder = name.split('/').slice(0, -1).join('/') || I18N.t('pwf.fromPlugin');
      return { value: path, name, url: _url(ctx, path), group: `🧩 ${folder}` };
    });
  const library = libraryPictures().map(({ id, name }): OfferedPicture => {
    const value = { mediaId: id };
    return { value, name, url: shownAddress(ctx, value) ?? '', group: `📁 ${I18N.t('pwf.fromLibrary')}` };
  });
  const wanted = state._filtr.trim().toLowerCase();
  // The names of packed pictures include their folders, so looking for "run" also finds everything
  // in a folder of that name. An empty filter lets all through.
  return [...packed, ...library].filter(({ name }) => name.toLowerCase().includes(wanted));
}
