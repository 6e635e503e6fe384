// Recognises pictures by their bytes, and makes PNGs of those that not every program reads.
import type { Bytes } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';

const MAX_SIDE = 8192;
const NAME_LENGTH = 50;
const SHORTEST = 12;

const PNG = [0x89, 0x50, 0x4e, 0x47];
const JPG = [0xff, 0xd8, 0xff];
const GIF = [0x47, 0x49, 0x46, 0x38];
const RIFF = [0x52, 0x49, 0x46, 0x46];
const WEBP = [0x57, 0x45, 0x42, 0x50];

export const bytesOf = async (source: Blob | Response): Promise<Bytes> =>
  new Uint8Array(await source.arrayBuffer());

/** "" for every other kind. */
export function sniffImage(bytes: Uint8Array): 'png' | 'jpg' | 'gif' | 'webp' | '' {
  const has = (mark: number[], at = 0): boolean => mark.every((byte, i) => bytes[at + i] === byte);
  if (bytes.length < SHORTEST) return '';
  if (has(PNG)) return 'png';
  if (has(JPG)) return 'jpg';
  if (has(GIF)) return 'gif';
  return has(RIFF) && has(WEBP, 8) ? 'webp' : '';
}

/** Null when it is no picture that the page can read. */
export async function _doPng(bytes: Bytes, type: string): Promise<Bytes | null> {
  // The host refuses files with drawings that would stop the window.
  const url = /svg/i.test(type)
    ? U.toFileURL(await zx.writeTemp('.svg', bytes))
    : URL.createObjectURL(new Blob([bytes], { type }));
  try {
    const picture = new Image();
    picture.src = url;
    await picture.decode();
    const { naturalWidth, naturalHeight } = picture;
    if (!naturalWidth || !naturalHeight) return null;
    const scale = Math.min(1, MAX_SIDE / Math.max(naturalWidth, naturalHeight));
    const [width, height] = [naturalWidth, naturalHeight].map((side) =>
      Math.max(1, Math.round(side * scale)),
    );
    const canvas = new OffscreenCanvas(width, height);
    canvas.getContext('2d')!.drawImage(picture, 0, 0, width, height);
    return await bytesOf(await canvas.convertToBlob({ type: 'image/png' }));
  } catch {
    return null;
  } finally {
    URL.revokeObjectURL(url);
  }
}

/** What a picture from a web page is called on the disk, without its ending. */
export const _nazwaObrazu = (name: string): string =>
  name
    .replace(/\.[a-z\d]{1,5}$/i, '')
    // oxlint-disable-next-line no-control-regex
    .replaceAll(/[\\/:*?"<>|\u0000-\u001f]/g, '_')
    .trim()
    .slice(0, NAME_LENGTH) || I18N.t('media.webImageName');
