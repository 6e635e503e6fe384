// The media library in a project file: its entries, and bringing their files back into the library.
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import type { LongTurn } from '../../media/turns';
import { isRecord } from '../../model/coerce';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { SFX } from '../../sound/sfx/sfx';
import { mediaFolder } from './project-paths';

const FACTS = ['type', 'duration', 'width', 'height', 'fps', 'hasAudio'] as const;

type MediaEntry = Pick<MediaItem, 'id' | 'path' | 'name' | (typeof FACTS)[number] | 'sfxId' | 'dvd'>;

export const entryOf = (item: MediaItem): MediaEntry => ({
  id: item.id,
  path: item.path,
  name: item.name,
  type: item.type,
  duration: item.duration,
  width: item.width,
  height: item.height,
  fps: item.fps,
  hasAudio: item.hasAudio,
  sfxId: item.sfxId || undefined,
  dvd: item.dvd && { files: [...item.dvd.files], title: item.dvd.title },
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
    entry.id ||= U.uid();
    entry.name ||= U.fileName(entry.path) || entry.id;
    if (!['video', 'audio', 'image'].includes(entry.type)) entry.type = 'video';
    const files = Array.isArray(entry.dvd?.files) ? entry.dvd.files.filter(isText) : [];
    const title = isText(entry.dvd?.title) ? entry.dvd.title : null;
    return { ...entry, dvd: files.length > 0 ? { files, title } : undefined };
  });
}

/** The stored path, or that of the same file beside the project when they were moved together. */
async function findFile({ path }: MediaEntry, projectPath: string | null): Promise<string> {
  if (!projectPath || !path || (await zx.fileExists(path))) return path;
  const moved = mediaFolder(projectPath) + U.fileName(path);
  return (await zx.fileExists(moved)) ? moved : path;
}

const missingItem = (entry: MediaEntry): MediaItem => ({
  ...entry,
  url: U.toFileURL(entry.path),
  thumb: null,
  waveform: null,
  missing: true,
});

/** The working film of a DVD title is gone, but its disc or folder may still be there. */
async function ripAgain(item: MediaItem, { id, dvd }: MediaEntry, turn: LongTurn): Promise<MediaItem> {
  const [first] = dvd?.files ?? [];
  if (!item.missing || !first || !(await zx.fileExists(first))) return item;
  const ripped = await turn(() => Media.importPath(first, id));
  if (!ripped) return item;
  S.media = S.media.filter((other) => other !== item);
  return ripped;
}

async function importEntry(entry: MediaEntry, projectPath: string | null, turn: LongTurn): Promise<void> {
  if (entry.sfxId) {
    await SFX.restore(entry);
    return;
  }
  entry.path = await findFile(entry, projectPath);
  const imported = await Media.importPath(entry.path, entry.id, turn);
  if (!imported) throw new Error(`refused: ${entry.path}`);
  const item = await ripAgain(imported, entry, turn);
  item.name = entry.name;
  item.dvd ??= entry.dvd;
  if (item.missing)
    for (const fact of FACTS)
      if (entry[fact] || fact === 'hasAudio') Object.assign(item, { [fact]: entry[fact] });
}

/** Never rejects: a file that can't be opened stays in the library as a missing one, so that the next save keeps it. */
export async function restoreMedia(entries: MediaEntry[], projectPath: string | null): Promise<void> {
  const places = new Map(entries.map(({ id }, i) => [id, i]));
  await Media.quickFirst(entries, async (entry, i, turn) => {
    const tell = (): void => S.emit('loadProgress', { i, n: entries.length, name: entry.name });
    tell();
    try {
      await importEntry(entry, projectPath, (work) =>
        turn(() => {
          tell();
          return work();
        }),
      );
    } catch (error) {
      console.warn(`load ${entry.path}:`, error);
      U.toast(`${I18N.t('state.cantLoad')} ${entry.name}`, true);
      if (!S.mediaById(entry.id)) S.media.push(missingItem(entry));
    }
    Media.arrange(places);
  });
  const missing = S.media.filter((item) => item.missing);
  if (missing.length === 0) return;
  console.warn(
    'missing files:',
    missing.map((item) => item.path),
  );
  // One notice for all: the window shows only the latest.
  U.toast(I18N.t('state.missingFiles', { n: missing.length, first: missing[0].name }), true);
}
