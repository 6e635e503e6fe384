// Pictures that lie in the plugin: layers show them without their being in the library.
import { redraw } from '../../base/redraw';
import { newItem } from '../../media/read-file';
import type { Clip, MediaItem } from '../../model/types';
import { Plugins } from '../plugins';

const MARK = '__pwa:';

/** By the ids that their clips carry. */
const pictures = new Map<string, MediaItem>();

/** The picture's name in the package; null for others. */
export const packagePath = (mediaId: string | null): string | null =>
  mediaId?.startsWith(MARK) ? mediaId.slice(MARK.length) : null;

function measure(item: MediaItem, { naturalWidth: width, naturalHeight: height }: HTMLImageElement): void {
  Object.assign(item, { width, height });
  redraw('frame');
}

/** The id for a picture of the package, whose file lies at this path. */
export function _tmpObraz(path: string, asset: string, pluginKey: string): string {
  const id = MARK + asset;
  if (pictures.has(id)) return id;
  const item = newItem(path, 'image', id);
  item.thumb = item.url;
  pictures.set(id, item);
  const known = Plugins.image(pluginKey, asset);
  if (known) measure(item, known);
  else {
    const picture = new Image();
    picture.addEventListener('load', () => measure(item, picture));
    picture.src = item.url;
  }
  return id;
}

export const mediaFor = ({ mediaId }: Pick<Clip, 'mediaId'>): MediaItem | null =>
  pictures.get(mediaId ?? '') ?? null;

export const forgetPackagePictures = (): void => pictures.clear();
