// Gathers a project's media in the folder beside its file, so that both can be moved together.
import { rm } from 'node:fs/promises';
import { basename, extname, resolve } from 'node:path';
import type { GatheredFile, GatherItem } from '../../common/bridge';
import { AUDIO_EXT, DVD_EXT, IMAGE_EXT, VIDEO_EXT } from '../../common/media-endings';
import { freePath, removeRests } from '../../desktop/safe-write';
import { whileAnswering } from '../../desktop/silent-drives';
import { inUse } from '../files/in-use';
import { copyWhole, isCopyOf, linkWhole } from './keep-media';
import { existingProject, recordingsDir, recordingsPath } from './media-folder';
import { endingOf, exists, isInside } from '../files/paths';
import { fileExists } from '../files/read-files';
import { push } from '../state';
import { wTemp } from '../files/temp-files';

const MATERIALY_EXT = new Set([...VIDEO_EXT, ...DVD_EXT, ...AUDIO_EXT, ...IMAGE_EXT]);

/** The old places of moved files by the new ones, until a project's file names these. */
const moved = new Map<string, string>();

async function move(from: string, to: string): Promise<void> {
  await linkWhole(from, to);
  moved.set(to, from);
}

/**
 * For the text of a project that has just been written. Until then the old places stay: after a crash the project's
 * file and the recovery file still name them.
 */
export async function leaveOldPlaces(json: string): Promise<void> {
  for (const [to, from] of moved) {
    if (!json.includes(JSON.stringify(to)) || inUse(from)) continue;
    moved.delete(to);
    // A file that is held open may stay.
    await rm(from).catch(() => {});
  }
}

/** Files that could not be gathered are missing from the answer and stay where they are. */
export async function gatherMedia(projectPath: string, items: GatherItem[]): Promise<GatheredFile[]> {
  const project = await existingProject(projectPath);
  const gathered: GatheredFile[] = [];
  // What has come when its drive falls silent is kept.
  if (project)
    await whileAnswering(project, (signal) => gather(project, items, gathered, signal)).catch(
      (error: unknown) => console.warn('gathering:', error),
    );
  return gathered;
}

async function gather(
  project: string,
  items: GatherItem[],
  gathered: GatheredFile[],
  signal: AbortSignal,
): Promise<void> {
  const folder = recordingsPath(project);
  const recordings = recordingsPath(null);

  const wanted: GatherItem[] = [];
  for (const item of Array.isArray(items) ? items : []) {
    if (!item?.path) continue;
    const path = resolve(String(item.path));
    const isOurs = isInside(path, recordings) || wTemp(path);
    if (isInside(path, folder) || !(item.copy || isOurs)) continue;
    // A job that reads it would lose it. The next save brings it along.
    if (!item.copy && inUse(path)) continue;
    if (!MATERIALY_EXT.has(endingOf(path)) || !(await fileExists(path))) continue;
    wanted.push({ id: String(item.id ?? ''), path, copy: Boolean(item.copy) });
  }

  // No empty folder beside every project.
  if (wanted.length > 0) await recordingsDir(project);
  await removeRests(folder);
  for (const [i, { id, path, copy }] of wanted.entries()) {
    signal.throwIfAborted();
    push('gatherProgress', { i: i + 1, n: wanted.length, name: basename(path) });
    const ext = extname(path);
    try {
      const isSame = async (other: string) => copy && (await isCopyOf(path, other).catch(() => false));
      const to = await freePath(folder, basename(path, ext), ext.toLowerCase(), isSame);
      // A project that was saved elsewhere finds its media when it comes back.
      if (!(await exists(to))) await (copy ? copyWhole : move)(path, to);
      gathered.push({ id, from: path, to, copied: copy });
    } catch (error) {
      console.warn(`gathering ${path}:`, error);
    }
  }
}
