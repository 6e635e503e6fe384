// The media library in a project file: its entries, and bringing their files back into the library.
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { uid } from '../../base/values/numbers';
import { dirName, fileName, separatorOf } from '../../base/values/paths';
import { I18N } from '../../i18n/i18n';
import { lookLater } from '../../jobs/changed-files';
import { Media } from '../../media/media';
import type { LongTurn } from '../../media/turns';
import { isRecord } from '../../model/coerce';
import { isIn, mediaFolder, projectFolder } from '../../model/project-paths';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { SFX } from '../../sound/sfx/sfx';
import { storedPath } from './foreign-servers';

type MediaEntry = Pick<
  MediaItem,
  'id' | 'path' | 'name' | 'type' | 'duration' | 'width' | 'height' | 'fps' | 'hasAudio' | 'sfxId' | 'dvd'
>;

export const entryOf = (item: MediaItem): MediaEntry => ({
  id: item.id,
  path: storedPath(item.path),
  name: item.name,
  type: item.type,
  duration: item.duration,
  width: item.width,
  height: item.height,
  fps: item.fps,
  hasAudio: item.hasAudio,
  sfxId: item.sfxId || undefined,
  dvd: item.dvd && { files: item.dvd.files.map(storedPath), title: item.dvd.title },
});

const EMPTY: MediaEntry = {
  id: '',
  path: '',
  name: '',
  type: 'video',
  duration: 0,
  width: 0,
  height: 0,
  fps: 0,
  hasAudio: false,
  sfxId: '',
};

const isText = (value: unknown): value is string => typeof value === 'string';

/** The entries of a file that anybody may have written. */
export function readEntries(stored: unknown): MediaEntry[] {
  if (!Array.isArray(stored)) return [];
  return stored.filter(isRecord).map((one) => {
    const entry = S._coerce(EMPTY, one);
    entry.id ||= uid();
    if (!['video', 'audio', 'image'].includes(entry.type)) entry.type = 'video';
    const files = Array.isArray(entry.dvd?.files) ? entry.dvd.files.filter(isText) : [];
    const title = isText(entry.dvd?.title) ? entry.dvd.title : null;
    return { ...entry, dvd: files.length > 0 ? { files, title } : undefined };
  });
}

/** Folders above the file that may have been moved with it. */
const MOVED_FOLDERS = 3;
/** Seconds. */
const LENGTH_TOLERANCE = 0.1;

/** Where a file may lie whose folder was moved with the project in it: in the same folders beside the project. */
async function filesBeside(path: string, projectPath: string): Promise<string[]> {
  const parts = path
    .split(separatorOf(path))
    .slice(1)
    .slice(-1 - MOVED_FOLDERS);
  const separator = separatorOf(projectPath);
  const places = parts.map((_, i) => projectFolder(projectPath) + parts.slice(i).join(separator));
  const areThere = await Promise.all(places.map((place) => zx.fileExists(place)));
  return places.filter((_, i) => areThere[i]);
}

/** Cameras give different films and photos the same names. */
async function isSameFile(place: string, { type, duration, width, height }: MediaEntry): Promise<boolean> {
  const info = await zx.probe(place);
  if (!info) return false;
  if (type !== 'image') return Math.abs(info.duration - duration) < LENGTH_TOLERANCE;
  // A photo may have been taken upright.
  return info.width + info.height === width + height && [width, height].includes(info.width);
}

const wasGathered = (path: string): boolean => dirName(path).endsWith('_media');

/** The stored path, or that in the media folder that was moved with the project; null without a file. */
async function findFile(entry: MediaEntry, projectPath: string | null): Promise<string | null> {
  const { path } = entry;
  if (!path) return null;
  const gathered = projectPath ? mediaFolder(projectPath) + fileName(path) : path;
  const [isThere, isGathered] = await Promise.all([path, gathered].map((place) => zx.fileExists(place)));
  if (isThere) return path;
  // The last episode's film may lie there, under the name that the camera gives to this one.
  return isGathered && (wasGathered(path) || (await isSameFile(gathered, entry))) ? gathered : null;
}

async function sameFile(entry: MediaEntry, places: string[]): Promise<string | null> {
  for (const place of places) if (await isSameFile(place, entry)) return place;
  return null;
}

/** When media lie beside the project as they did, what has the name of a missing one there is another file. */
const wasMoved = (entries: MediaEntry[], found: (string | null)[], projectPath: string): boolean =>
  !entries.some(({ path }, i) => path === found[i] && isIn(projectFolder(projectPath), path));

const nameOf = ({ name, path, id }: MediaEntry): string => name || fileName(path) || id;

function missingItem(entry: MediaEntry): MediaItem {
  const known = Object.fromEntries(Object.entries(entry).filter(([, value]) => value));
  return {
    ...Media.newItem(entry.path, entry.type, entry.id),
    ...known,
    name: nameOf(entry),
    missing: true,
  };
}

/** The working film of a DVD title may be gone while its disc or folder is still there. */
async function ripAgain({ id, dvd }: MediaEntry, turn: LongTurn): Promise<MediaItem | null> {
  const [first] = dvd?.files ?? [];
  return first && (await zx.fileExists(first)) ? turn(() => Media.importPath(first, id)) : null;
}

async function importEntry(entry: MediaEntry, path: string | null, turn: LongTurn): Promise<void> {
  if (entry.sfxId) {
    await SFX.restore(entry);
    return;
  }
  const item = path ? await Media.importPath(path, entry.id, turn) : await ripAgain(entry, turn);
  if (item) {
    item.name = entry.name || item.name;
    item.dvd ??= entry.dvd;
    // ffprobe couldn't read it, but the window may play it.
    if (item.type === 'audio' && !item.hasAudio) item.duration = entry.duration || item.duration;
  } else if (path) throw new Error(`refused: ${path}`);
  else S.media.push(missingItem(entry));
}

/** Never rejects: a file that can't be opened stays in the library as a missing one, so that the next save keeps it. */
export async function restoreMedia(entries: MediaEntry[], projectPath: string | null): Promise<void> {
  const places = new Map(entries.map(({ id }, i) => [id, i]));
  // All at once: one after another, hundreds of files would take seconds, and each folder of a silent drive as long as one.
  const [isHere, ...found] = await Promise.all([
    projectPath !== null && zx.fileExists(projectPath),
    ...entries.map((entry) => (entry.sfxId ? null : findFile(entry, projectPath))),
  ]);
  // Unsaved work may come back while the project's own drive is silent: then nothing can be found beside it.
  const movedTo = isHere && projectPath && wasMoved(entries, found, projectPath) ? projectPath : null;
  const beside = await Promise.all(
    entries.map(({ path }, i) => (movedTo && found[i] === null ? filesBeside(path, movedTo) : [])),
  );
  await Media.quickFirst(entries, async (entry, i, turn) => {
    const tell = (): void => S.emit('loadProgress', { i, n: entries.length, name: entry.name });
    tell();
    try {
      const path = found[i] ?? (await sameFile(entry, beside[i]));
      await importEntry(entry, path, (work) =>
        turn(() => {
          tell();
          return work();
        }),
      );
    } catch (error) {
      console.warn(`load ${entry.path}:`, error);
      U.toast(`${I18N.t(entry.sfxId ? 'state.cantRestoreEffect' : 'state.cantLoad')} ${nameOf(entry)}`, true);
      // One that can't be read is tried again once it changes, one whose drive is silent when that is back.
      const [_key] = await zx.fileKeys([entry.path]);
      if (!S.mediaById(entry.id)) S.media.push({ ...missingItem(entry), _key });
    }
    Media.arrange(places);
  });
  redraw('library');
  const missing = S.media.filter((item) => item.missing);
  // Effects have no files that could be missing: their notice stays.
  if (missing.every(({ sfxId }) => sfxId)) return;
  // Their drive may have come back before they were in the library.
  lookLater();
  console.warn(
    'missing files:',
    missing.map((item) => item.path),
  );
  // One notice for all: the window shows only the latest.
  U.toast(I18N.t('state.missingFiles', { n: missing.length, first: missing[0].name }), true);
}
