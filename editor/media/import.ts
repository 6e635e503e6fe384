// Turns files on the disk into entries of the project's media library.
import type { MediaInfo } from '../../common/bridge';
import { shownSize } from '../../common/shown-size';
import { zx } from '../base/bridge';
import { DEFAULT_FPS } from '../base/numbers';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import type { MediaItem, MediaType, Project } from '../model/types';
import { hasSound } from '../sound/clip-sound';
import { convertFile, playIndexed, ripDvd, type Tell } from './conversion';
import { _decodeGif } from './gif';
import { isDvd, typeOf } from './kinds';
import { hasForeignSound, _needsTranscode } from './playable';
import { state } from './state';
import { captureFrame, NoPicture, pictureThumb } from './thumbnails';
import { loadWaveform } from './waves';

/** Seconds that a clip lasts when its file doesn't say. */
const DEFAULT_SECONDS = 4;
/** Pixels of a picture that doesn't say, like some drawings. */
const DEFAULT_SIZE = { width: 1024, height: 576 };
/** Seconds; the very first frame of many films is black. */
const THUMB_AT = 0.5;

/** Sounds without anything around them that tells where each second lies. */
const BARE_SOUND = /\.(mp3|aac)$/i;

const newItem = (path: string, type: MediaType, id: string): MediaItem => ({
  id,
  path,
  name: U.fileName(path),
  type,
  duration: DEFAULT_SECONDS,
  width: 0,
  height: 0,
  fps: DEFAULT_FPS,
  hasAudio: false,
  url: U.toFileURL(path),
  thumb: null,
  waveform: null,
});

function loadPicture(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const picture = new Image();
    picture.addEventListener('load', () => resolve(picture));
    picture.addEventListener('error', () => reject(new Error(`no picture: ${url}`)));
    picture.src = url;
  });
}

async function readPicture(item: MediaItem): Promise<void> {
  const picture = await loadPicture(item.url);
  item.width = picture.naturalWidth || DEFAULT_SIZE.width;
  item.height = picture.naturalHeight || DEFAULT_SIZE.height;
  // Fails for drawings with HTML inside, and must: no frame that shows one can be read for an export.
  item.thumb = await pictureThumb(picture, item.width, item.height);
  if (/\.gif$/i.test(item.path))
    await _decodeGif(item).catch((error: unknown) => console.warn(`GIF ${item.path}:`, error));
}

function takeFacts(item: MediaItem, info: MediaInfo): void {
  item.duration = info.duration || DEFAULT_SECONDS;
  Object.assign(item, shownSize(info));
  item.fps = info.fps || DEFAULT_FPS;
  item.hasAudio = info.hasAudio;
  item.audioLayout = info.audioLayout;
  if (!info.hasVideo) item.type = 'audio';
}

const firstPicture = ({ url, duration }: MediaItem): Promise<string> =>
  captureFrame(url, Math.min(THUMB_AT, duration / 2));

/** False when the file is refused; the user knows why. */
async function readFilmOrSound(item: MediaItem, isNew: boolean, tell: Tell): Promise<boolean> {
  const info = await zx.probe(item.path);
  if (info) takeFacts(item, info);
  else if (isNew) tell(I18N.t('media.importError', { name: item.name }), true);

  const isFilm = item.type === 'video';
  const isForeign = info !== null && ((isFilm && _needsTranscode(info)) || hasForeignSound(info));
  if (isForeign && (await convertFile(item, info, isNew, tell)) === 'refused') return false;
  if (!isFilm && info && !isForeign && BARE_SOUND.test(item.path)) await playIndexed(item);
  // Nobody can read it. The clips of a project being opened keep it all the same.
  if (!isFilm) return info !== null || !isNew;
  try {
    item.thumb = await firstPicture(item);
  } catch (error) {
    if (!info || isForeign || !(error instanceof NoPicture)) {
      console.warn(`thumbnail of ${item.path}:`, error);
      return info !== null || !isNew || !(error instanceof NoPicture);
    }
    // The codec looked playable, but the window can't open such a file, an AVI for example.
    const outcome = await convertFile(item, info, isNew, tell);
    if (outcome === 'done') item.thumb = await firstPicture(item).catch(() => null);
    return outcome !== 'refused';
  }
  return true;
}

async function read(item: MediaItem, isNew: boolean, tell: Tell): Promise<boolean> {
  if (item.type === 'image') {
    await readPicture(item);
    return true;
  }
  if (isDvd(item.path) && !(await ripDvd(item, isNew, tell))) return false;
  return readFilmOrSound(item, isNew, tell);
}

async function importFile(path: string, forcedId: string | undefined, tell: Tell): Promise<MediaItem | null> {
  const type = typeOf(path);
  if (!type) {
    tell(I18N.t('media.unsupportedFormat', { name: U.fileName(path) }), true);
    return null;
  }
  const isNew = !forcedId;
  if (isNew && S.media.some((item) => item.path === path)) {
    tell(I18N.t('media.alreadyInLibrary'));
    return null;
  }
  const { project } = S;
  const item = newItem(path, type, forcedId || U.uid());
  if (!(await zx.fileExists(path))) {
    console.warn(`missing: ${path}`);
    item.missing = true;
  } else if (!(await read(item, isNew, tell))) return null;
  // Another project was opened meanwhile.
  if (S.project !== project) return null;

  S.media.push(item);
  redraw('library');
  if (item.missing) return item;
  if (isNew) for (const listener of state.onImport) listener(item);
  if (hasSound(item))
    void loadWaveform(item).then(
      () => redraw('library', 'timeline'),
      () => {},
    );
  return item;
}

/** Running imports by path: whoever asks for the same file once more gets the same entry. */
const running = new Map<string, { project: Project; job: Promise<MediaItem | null> }>();

function importOnce(path: string, tell: Tell): Promise<MediaItem | null> {
  const { project } = S;
  const known = running.get(path);
  if (known?.project === project) return known.job;
  const job = importFile(path, undefined, tell).finally(() => {
    if (running.get(path)?.job === job) running.delete(path);
  });
  running.set(path, { project, job });
  return job;
}

/**
 * Null when the file was refused; the user has been told why. Rejects for a picture that can't be read. With an id the
 * file comes under it even when the library has it already: for the entries of a project being opened.
 */
export const importPath = (path: string, forcedId?: string): Promise<MediaItem | null> =>
  forcedId ? importFile(path, forcedId, U.toast) : importOnce(path, U.toast);

export interface ImportResult {
  /** Files that came in without trouble. */
  imported: number;
  skipped: number;
  /** What went wrong, each text naming its file. */
  errors: string[];
}

/** Fewer files are in before the user has read how far they are. */
export const FEW_FILES = 3;

/** One file after another; a bad one doesn't stop the others. */
export async function importFiles(paths: string[]): Promise<ImportResult> {
  const result: ImportResult = { imported: 0, skipped: 0, errors: [] };
  const tell: Tell = (text, isError) => {
    if (isError) result.errors.push(text);
    U.toast(text, isError);
  };
  const { project } = S;
  const n = paths.length;
  let isCancelled = false;
  const cancel = (): void => void (isCancelled = true);
  for (const [i, path] of paths.entries()) {
    // The others were meant for a project that is closed by now.
    if (S.project !== project) break;
    if (isCancelled) {
      result.skipped += n - i;
      break;
    }
    const name = U.fileName(path);
    if (n > FEW_FILES) {
      // The conversion of a film may have taken the panel over.
      if (!U.progress._shown) U.progress.start(I18N.t('progress.import'), cancel);
      U.progress.set((100 * i) / n, I18N.t('progress.loadProjectFile', { i: i + 1, n, name }));
    }
    const errorsBefore = result.errors.length;
    let item: MediaItem | null = null;
    try {
      item = await importOnce(path, tell);
      if (item?.missing) tell(I18N.t('media.fileEmpty', { name }), true);
    } catch (error) {
      console.warn(`import ${path}:`, error);
      tell(I18N.t('media.importError', { name }), true);
    }
    if (item && result.errors.length === errorsBefore) result.imported++;
    else result.skipped++;
  }
  if (n > FEW_FILES) U.progress.done();
  return result;
}

const ERRORS_SHOWN = 5;

/** The one notice after several files: the errors stay readable, which would else have replaced each other. */
export function tellResult(summary: string, errors: string[]): void {
  const more = errors.length > ERRORS_SHOWN ? ['…'] : [];
  U.toast([summary, ...errors.slice(0, ERRORS_SHOWN), ...more].join('\n'), errors.length > 0);
}

export async function importDialog(): Promise<void> {
  const paths = await zx.openMedia();
  const { imported, errors } = await importFiles(paths);
  // Nothing new and nothing wrong: the notice that the library has it already stays.
  if (imported || errors.length) tellResult(I18N.t('media.importedCount', { n: imported }), errors);
}
