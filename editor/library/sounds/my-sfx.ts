// The sound files that the user keeps at hand in the sound panel.
import { zx } from '../../base/bridge';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { fileName, withoutEnding } from '../../base/values/paths';
import { Media } from '../../media/media';
import { isRecord } from '../../model/coerce';
import { S } from '../../model/s';

export interface MySfxEntry {
  path: string;
  name: string;
  /** Seconds; 0 until it is known. */
  dur: number;
}

export const MY_KEY = 'zx-my-sfx';
const MY_MAX = 60;

const EMPTY: MySfxEntry = { path: '', name: '', dur: 0 };

/** Newest first. */
export function myList(): MySfxEntry[] {
  const list = storedJson(MY_KEY);
  if (!Array.isArray(list)) return [];
  return list
    .filter((entry) => isRecord(entry) && typeof entry.path === 'string')
    .map((entry) => S._coerce(EMPTY, entry));
}

export const _saveMy = (list: MySfxEntry[]): void =>
  settings.setItem(MY_KEY, JSON.stringify(list.slice(0, MY_MAX)));

async function entryOf(path: string): Promise<MySfxEntry> {
  const info = await zx.probe(path).catch(() => null);
  return { path, name: withoutEnding(fileName(path)), dur: info?.duration ?? 0 };
}

/** Takes sounds into the list, the last one to its top; answers how many, and how many files are no sounds. */
export async function keepFiles(paths: string[]): Promise<{ added: number; skipped: number }> {
  const sounds = paths.filter((path) => Media.typeOf(path) === 'audio');
  const known = new Set(myList().map(({ path }) => path));
  const fresh: MySfxEntry[] = [];
  for (const path of new Set(sounds)) if (!known.has(path)) fresh.unshift(await entryOf(path));
  if (fresh.length > 0) _saveMy([...fresh, ...myList()]);
  return { added: fresh.length, skipped: paths.length - sounds.length };
}
