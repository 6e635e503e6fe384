// Reads what the library tells of a file: its length and size, and a first picture of it.
import type { MediaInfo } from '../../common/bridge';
import { shownSize, squareWidth } from '../../common/shown-size';
import { zx } from '../base/bridge';
import { DEFAULT_FPS } from '../base/values/numbers';
import { fileName, freshAddress } from '../base/values/paths';
import { I18N } from '../i18n/i18n';
import type { MediaItem, MediaType } from '../model/types';
import { convertFile, endEarly, playIndexed, ripDvd, type ImportWay, type Outcome } from './conversion';
import { _decodeGif } from './gif';
import { isDrawing, isDvd, typeOf } from './kinds';
import { loadDrawing, loadPicture } from './load-picture';
import { faultOf } from './no-access';
import { hasForeignSound, isTransparent, _needsTranscode } from './playable';
import { captureFrame, NoPicture, pictureThumb } from './thumbnails';

/** Seconds that a clip lasts when its file doesn't say. */
const DEFAULT_SECONDS = 4;
/** Pixels of a picture that doesn't say, like some drawings. */
const DEFAULT_SIZE = { width: 1024, height: 576 };
/** Seconds; the very first frame of many films is black. */
const THUMB_AT = 0.5;

/** Seconds; the clock of a piece that was cut out of a film or sound may go on from there. */
const LATE = 1;

/** A player can't jump in it: nothing tells where each second lies, or it takes the length of a piece for its end. */
function lacksIndex({ path, type }: MediaItem, { audioCodec, start }: MediaInfo): boolean {
  if (type === 'video') return start > LATE && /\.(mp4|m4v|mov)$/i.test(path);
  // Browsers record voices as WebM, and write no index. Some MP3 files are named like films.
  const isBare = /\.(mp3|aac|webm)$/i.test(path) || (audioCodec === 'mp3' && typeOf(path) === 'video');
  return isBare || start > LATE;
}

export const newItem = (path: string, type: MediaType, id: string): MediaItem => ({
  id,
  path,
  name: fileName(path),
  type,
  duration: DEFAULT_SECONDS,
  width: 0,
  height: 0,
  fps: DEFAULT_FPS,
  hasAudio: false,
  url: freshAddress(path),
  thumb: null,
  waveform: null,
});

async function readPicture(item: MediaItem): Promise<void> {
  const own = await loadPicture(item.url);
  item.width = own.naturalWidth || DEFAULT_SIZE.width;
  item.height = own.naturalHeight || DEFAULT_SIZE.height;
  const picture = isDrawing(item) ? await loadDrawing(item.url) : own;
  item.url = picture.src;
  // Fails for drawings with HTML inside, and must: no frame that shows one can be read for an export.
  item.thumb = await pictureThumb(picture);
  if (/\.gif$/i.test(item.path))
    await _decodeGif(item).catch((error: unknown) => console.warn(`GIF ${item.path}:`, error));
}

function takeFacts(item: MediaItem, info: MediaInfo): void {
  item.duration = info.duration || DEFAULT_SECONDS;
  item.start = info.start;
  Object.assign(item, shownSize({ ...info, width: Math.round(squareWidth(info)) }));
  item.fps = info.fps || DEFAULT_FPS;
  item.hasAudio = info.hasAudio;
  item.isTransparent = isTransparent(info);
  item.audioLayout = info.audioLayout;
  if (!info.hasVideo || info.isCover) item.type = 'audio';
}

const firstPicture = ({ url, duration, start = 0 }: MediaItem): Promise<string> =>
  captureFrame(url, start + Math.min(THUMB_AT, duration / 2));

async function readFilmOrSound(item: MediaItem, isNew: boolean, way: ImportWay): Promise<boolean> {
  const info = await zx.probe(item.path);
  if (info) takeFacts(item, info);
  /** A project being opened keeps its sounds: the window may play what ffprobe can't read. */
  const isKept = async (): Promise<boolean> => {
    if (isNew) way.tell(await faultOf(item.path, I18N.t('media.damaged', { name: item.name })), true);
    return !isNew && !isFilm;
  };

  const isFilm = item.type === 'video';
  const isForeign = info !== null && ((isFilm && _needsTranscode(info)) || hasForeignSound(info));
  let outcome: Outcome = isForeign ? await convertFile(item, info, isNew, way) : 'done';
  if (outcome === 'refused') return false;
  if (isNew && info && !isForeign) endEarly(item, info, way.tell);
  if (info && !isForeign && lacksIndex(item, info)) await playIndexed(item);
  // A sound that the window doesn't play would stay silent.
  if (!isFilm) return info ? outcome === 'done' || !isNew : isKept();
  try {
    item.thumb = await firstPicture(item);
  } catch (error) {
    if (!(error instanceof NoPicture)) {
      console.warn(`thumbnail of ${item.path}:`, error);
      return true;
    }
    if (!info) return isKept();
    // The codec looked playable, but the window can't open such a file, an AVI for example.
    if (!isForeign) outcome = await convertFile(item, info, isNew, way);
    // It would stay black, and couldn't be tried again.
    if (outcome !== 'done') return !isNew;
    item.thumb = await firstPicture(item).catch(() => null);
  }
  return true;
}

/** False when the file is refused; the user knows why. Rejects with the reason for a picture that can't be read. */
export async function readFile(item: MediaItem, isNew: boolean, way: ImportWay): Promise<boolean> {
  if (item.type === 'image') {
    await readPicture(item).catch(async (cause: unknown) => {
      const text = I18N.t('media.damagedPicture', { name: item.name });
      throw new Error(await faultOf(item.path, text), { cause });
    });
    return true;
  }
  if (isDvd(item.path) && !(await ripDvd(item, isNew, way.tell))) return false;
  return readFilmOrSound(item, isNew, way);
}
