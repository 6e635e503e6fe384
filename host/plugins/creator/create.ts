// Makes a new plugin for the user to fill.
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { NewPlugin, PluginApi } from '../../../common/bridge';
import { shortened } from '../../../common/file-names';
import { fold, withoutAccents } from '../../../common/fold';
import { API_VERSION, FORMAT } from '../../../common/plugins/format';
import { fits, RE_ID_PLUGIN } from '../../../common/plugins/patterns';
import { isRecord } from '../../../common/records';
import { hasCode } from '../../files/user-file';
import { creatorFolder, foldersIn } from '../places';
import { czytajManifest, folderDev, writeManifest } from './folder';

const trimmed = (text: unknown, most: number): string =>
  typeof text === 'string' ? shortened(text.trim(), most) : '';

/** Ids of the plugins that the user has made so far. */
async function knownIds(): Promise<Set<unknown>> {
  const manifests = (await foldersIn(creatorFolder())).map((name) =>
    czytajManifest(join(creatorFolder(), name)).then(
      ({ id }) => id,
      () => null,
    ),
  );
  return new Set(await Promise.all(manifests));
}

/** From the name, and unlike all others: of two packed plugins with one id, one would replace the other. */
async function newId(name: string): Promise<string> {
  const words =
    fold(name)
      .match(/[a-z\d]+/g)
      ?.join('-') ?? 'plugin';
  const id = `moje.${words.slice(0, 40).replace(/-$/, '')}`;
  const known = await knownIds();
  let free = id;
  for (let n = 2; known.has(free); n++) free = `${id}-${n}`;
  return free;
}

/** Answers the name of the new folder. */
async function makeFolder(name: string): Promise<string> {
  await mkdir(creatorFolder(), { recursive: true });
  for (let n = 1; ; n++) {
    const free = n === 1 ? name : `${name} ${n}`;
    try {
      await mkdir(join(creatorFolder(), free));
      return free;
    } catch (error) {
      if (!hasCode(error, 'EEXIST')) throw error;
    }
  }
}

/** The name in every language that the page knows it in. */
const namesOf = (name: string, names: unknown): Record<string, string> =>
  Object.fromEntries(
    [['pl', name], ...Object.entries(isRecord(names) ? names : {})]
      .map(([language, text]) => [language, trimmed(text, 60)])
      .filter(([language, text]) => /^[a-z]{2}$/.test(language) && text),
  );

export async function nowyRoboczy(o: NewPlugin): ReturnType<PluginApi['create']> {
  const name = trimmed(o.name, 60) || 'Mój plugin';
  const wanted = trimmed(o.id, 64).toLowerCase();
  const simple = withoutAccents(name).replace(/[^A-Za-z\d _-]/g, '');
  const folderName = simple.trim().slice(0, 50).trim() || 'Plugin';
  if (!folderDev(folderName)) return { ok: false, blad: 'nazwa' };

  const id = fits(wanted, RE_ID_PLUGIN) ? wanted : await newId(name);
  const folder = await makeFolder(folderName);
  const path = join(creatorFolder(), folder);
  for (const inside of ['widgets', 'assets', 'locales']) await mkdir(join(path, inside));
  await writeManifest(path, {
    format: FORMAT,
    id,
    name: namesOf(name, o.names),
    version: '1.0.0',
    apiVersion: API_VERSION,
    author: trimmed(o.author, 80) || 'Autor',
    license: 'Wszelkie prawa zastrzeżone',
    widgets: [],
    logic: false,
    embeddable: true,
  });
  return { ok: true, folder, id };
}
