// The folders that the user has at hand in every project, and the files found in them.
import type { DirListing, ListedFile } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { Media } from '../../media/media';

export type FolderKind = 'sfx' | 'media';

export const KEY = 'zx-user-dirs';
const DEPTH = 3;

export const folderState = {
  /** Listings by kind, "|" and folder; none until the folder has been read. */
  _cache: new Map<string, DirListing>(),
  /** What the sounds are searched for, in lower case. */
  _sfxFilter: '',
  /** The sound being listened to. */
  _previewEl: null as HTMLAudioElement | null,
  _previewPath: null as string | null,
  /** Set by the panel: the folders in which this file was found are read again. */
  readAgain: (_path: string): void => {},
};

export function _load(): Record<FolderKind, string[]> {
  const stored = new Map<string, unknown>(Object.entries(storedJson(KEY) ?? {}));
  const folders = (kind: FolderKind): string[] => {
    const list = stored.get(kind);
    return Array.isArray(list) ? list.filter((dir) => typeof dir === 'string') : [];
  };
  return { sfx: folders('sfx'), media: folders('media') };
}

export const _save = (folders: Record<FolderKind, string[]>): void =>
  settings.setItem(KEY, JSON.stringify(folders));

export const get = (kind: FolderKind): string[] => _load()[kind];

const _exts = (kind: FolderKind): string[] =>
  kind === 'sfx' ? Media.AUDIO_EXT : [...Media.VIDEO_EXT, ...Media.IMAGE_EXT, ...Media.AUDIO_EXT];

const cacheKey = (kind: FolderKind, dir: string): string => `${kind}|${dir}`;

export const listing = (kind: FolderKind, dir: string): DirListing | undefined =>
  folderState._cache.get(cacheKey(kind, dir));

export const forgetListing = (kind: FolderKind, dir: string): boolean =>
  folderState._cache.delete(cacheKey(kind, dir));

/** Reads the folder again. */
export async function refresh(kind: FolderKind, dirPath: string): Promise<void> {
  const found = await zx.listDir({ dirPath, exts: _exts(kind), depth: DEPTH }).catch((error: unknown) => {
    console.warn(`folder ${dirPath}:`, error);
    return { files: [], truncated: false, exists: false };
  });
  folderState._cache.set(cacheKey(kind, dirPath), found);
}

/** `filter` is in lower case; an empty one keeps all. */
export const _files = (kind: FolderKind, filter: string): ListedFile[] =>
  get(kind)
    .flatMap((dir) => listing(kind, dir)?.files ?? [])
    .filter(({ name }) => name.toLowerCase().includes(filter));
