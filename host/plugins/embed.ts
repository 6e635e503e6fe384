// Copies plugins and their sounds beside a project, so that it opens on other computers.
import { createHash } from 'node:crypto';
import { mkdir } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import type { PluginApi } from '../../common/bridge';
import { rodzajPliku, bezpiecznaSciezka } from '../../common/plugins/entries';
import { fits, RE_ID_PLUGIN, RE_WERSJA } from '../../common/plugins/patterns';
import { own } from '../../common/records';
import { whileAnswering } from '../../desktop/silent-drives';
import { fileExists } from '../files/read-files';
import { copyWhole } from '../projects/keep-media';
import { existingProject, recordingsDir } from '../projects/media-folder';
import { czytajManifest } from './creator/folder';
import { katalogiPluginow } from './list';
import { embeddedFolder } from './places';
import { listaPlikow } from './read-folder';
import { replaceFolder } from './replace-folder';

type EmbedRequest = Parameters<PluginApi['embed']>[0];
type SoundRequest = Parameters<PluginApi['soundFile']>[0];

const EMBEDDED_MAX = 50;

/** Null for what isn't there or may not be copied. */
async function placeOf(source: string): Promise<{ id: string; version: string } | null> {
  const manifest = await czytajManifest(source).catch(() => null);
  const [id, version] = [own(manifest, 'id'), own(manifest, 'version')];
  const isFree = own(manifest, 'embeddable') !== false;
  return isFree && fits(id, RE_ID_PLUGIN) && fits(version, RE_WERSJA) ? { id, version } : null;
}

async function copyPlugin(source: string, target: string, signal: AbortSignal): Promise<void> {
  for (const name of await listaPlikow(source)) {
    if (!bezpiecznaSciezka(name) || !rodzajPliku(name)) continue;
    const path = join(target, name);
    await mkdir(dirname(path), { recursive: true });
    await copyWhole(join(source, name), path);
    signal.throwIfAborted();
  }
}

/** A version that the project has already is never copied again. */
export async function osadz({ projectPath, lista }: EmbedRequest): ReturnType<PluginApi['embed']> {
  const project = await existingProject(projectPath);
  if (!project) return { ok: false };
  return whileAnswering(project, (signal) => embed(project, lista, signal));
}

async function embed(
  project: string,
  lista: EmbedRequest['lista'],
  signal: AbortSignal,
): ReturnType<PluginApi['embed']> {
  const osadzone: string[] = [];
  for (const { klucz } of lista.slice(0, EMBEDDED_MAX)) {
    const source = katalogiPluginow.get(klucz);
    const place = source && (await placeOf(source));
    if (!place) continue;
    const target = join(embeddedFolder(project), place.id, place.version);
    try {
      if (!(await fileExists(join(target, 'manifest.json'))))
        await replaceFolder(target, (folder) => copyPlugin(source, folder, signal));
      osadzone.push(place.id);
    } catch (error) {
      console.warn('osadzanie pluginu:', error);
    }
  }
  return { ok: true, osadzone };
}

/** The same sound of every copy of a plugin has one name, so that a project holds it once. */
const soundName = (klucz: string, rel: string): string => {
  const digest = createHash('sha1')
    .update(`${klucz.split('@')[0]}/${rel}`)
    .digest('hex');
  return `plugin-${digest.slice(0, 8)}-${basename(rel)}`;
};

/** The path of a copy that the library may keep. */
export async function plikDzwieku({ klucz, rel, projectPath }: SoundRequest): Promise<string | null> {
  const source = katalogiPluginow.get(klucz);
  // The list has no links, which could lead out of the folder.
  if (!source || rodzajPliku(String(rel)) !== 'dzwiek' || !(await listaPlikow(source)).includes(rel))
    return null;
  try {
    const path = join(await recordingsDir(await existingProject(projectPath)), soundName(klucz, rel));
    if (!(await fileExists(path))) await copyWhole(join(source, rel), path);
    return path;
  } catch (error) {
    console.warn('dźwięk pluginu:', error);
    return null;
  }
}
