// Brings pictures into the library that were dragged out of a web page.
import type { Bytes, FetchedImage } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { MEDIA_DRAG } from '../../timeline/gestures/drop';
import { bytesOf, _doPng, _nazwaObrazu, sniffImage } from './picture-bytes';

const ADDRESS_LENGTH = 50 * 1024 * 1024;
/** A piece of a page may hold many pictures; the dragged one stands first. */
const ADDRESSES_TRIED = 4;

function read(data: DataTransfer, type: string): string {
  try {
    return data.getData(type);
  } catch {
    return '';
  }
}

/** The addresses of the dragged picture, the surest first. Only while the drop is handled: then the data are gone. */
export function browserDropInfo(data: DataTransfer | null): { urls: string[] } {
  if (!data || data.types.includes(MEDIA_DRAG)) return { urls: [] };
  // A document of its own, in which nothing runs or loads.
  const page = new DOMParser().parseFromString(read(data, 'text/html'), 'text/html');
  const pictures = [...page.querySelectorAll('img')].map((img) => img.getAttribute('src') ?? '');
  const links = read(data, 'text/uri-list')
    .split(/\r?\n/)
    .filter((line) => !line.startsWith('#'));
  const text = read(data, 'text/plain').trim();
  const found = [...pictures, ...links, ...(/\s/.test(text) ? [] : [text])]
    .map((address) => address.trim().replaceAll('&amp;', '&'))
    .filter((address) => /^(https?:\/\/|data:image\/)/i.test(address) && address.length <= ADDRESS_LENGTH);
  return { urls: [...new Set(found)] };
}

/** Null for what is no picture, and when another project than the given one is open by then. */
async function _zapiszObraz(
  bytes: Bytes,
  type: string,
  name: string,
  project = S.film(),
): Promise<MediaItem | null> {
  const kind = sniffImage(bytes);
  const data = kind ? bytes : await _doPng(bytes, type);
  if (!data) return null;
  const path = await zx.saveRecording({
    data,
    ext: `.${kind || 'png'}`,
    base: _nazwaObrazu(name),
    projectPath: S.projectPath,
  });
  return S.film() === project ? Media.importPath(path) : null;
}

async function download(url: string): Promise<FetchedImage> {
  if (!/^data:/i.test(url)) return zx.fetchImage({ url });
  const response = await fetch(url);
  return { data: await bytesOf(response), type: response.headers.get('content-type') ?? '', name: '' };
}

async function isStored(picture: () => Promise<FetchedImage>): Promise<boolean> {
  const project = S.film();
  try {
    const { data, type, name } = await picture();
    return (await _zapiszObraz(data, type, name, project)) !== null;
  } catch (error) {
    console.warn('picture from a web page:', error);
    return false;
  }
}

async function isOneStored(urls: string[]): Promise<boolean> {
  for (const url of urls.slice(0, ADDRESSES_TRIED)) if (await isStored(() => download(url))) return true;
  return false;
}

function tellResult(ok: number, bad: number): void {
  if (!ok) U.toast(I18N.t('media.webImageFail'), true);
  else if (bad) U.toast(I18N.t('media.importedPartial', { ok, bad }));
  else U.toast(ok > 1 ? I18N.t('media.webImagesAdded', { n: ok }) : I18N.t('media.webImageAdded'));
}

/** The addresses are those of one picture, and count only without files. Answers how many pictures came in. */
export async function importFromBrowser(files: File[], urls: string[]): Promise<number> {
  if (files.length === 0 && urls.length === 0) return 0;
  U.toast(I18N.t('media.webImageLoading'));
  const stored: boolean[] = [];
  for (const file of files)
    stored.push(
      await isStored(async () => ({ data: await bytesOf(file), type: file.type, name: file.name })),
    );
  if (files.length === 0) stored.push(await isOneStored(urls));
  const ok = stored.filter(Boolean).length;
  tellResult(ok, stored.length - ok);
  return ok;
}
