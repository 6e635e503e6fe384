// Keeps the editor's unsaved project in one file, to be offered again after a crash.
import { readdir, readFile, rename, rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import type { RecoveryFile } from '../../common/bridge';
import { turns } from '../../common/turns';
import { freePath, writeFileSafely } from '../../desktop/safe-write';
import { knownContent, rememberContent } from './known-projects';
import { state } from '../state';

interface StoredRecovery extends RecoveryFile {
  /** What the project's own file held; somebody may change it before the work is restored. */
  known?: string;
}

const NAME = 'odzyskiwanie';
const recoveryPath = () => join(state.dataFolder, `${NAME}.json`);
const ASIDE = new RegExp(String.raw`^${NAME}-\d+\.json$`);

/** A save that is still being written must not bring back what a later clear deletes. */
const inTurn = turns(1);

/** False when nothing was written; an earlier file then stays as it was. */
export async function recoverySave(json: string, projectPath: string | null, name: string): Promise<boolean> {
  if (typeof json !== 'string' || json.length < 2) return false;
  const file: StoredRecovery = {
    json,
    projectPath: projectPath || null,
    name: name || '',
    savedAt: Date.now(),
    known: projectPath ? knownContent(projectPath) : undefined,
  };
  try {
    await inTurn(() => writeFileSafely(recoveryPath(), JSON.stringify(file)));
    return true;
  } catch (error) {
    console.warn('[odzyskiwanie] zapis:', error);
    return false;
  }
}

/** Texts of which the page has sent some pieces. */
const coming = new Map<number, string>();
let lastId = 0;

export function recoveryBegin(): number {
  coming.set(++lastId, '');
  return lastId;
}

export function recoveryPiece(id: number, piece: string): void {
  const before = coming.get(id);
  if (before !== undefined) coming.set(id, before + piece);
}

/** As `recoverySave`, with all pieces; null when a clear has come between them. */
export async function recoveryEnd(
  id: number,
  projectPath: string | null,
  name: string,
): Promise<boolean | null> {
  const json = coming.get(id);
  if (json === undefined) return null;
  coming.delete(id);
  return recoverySave(json, projectPath, name);
}

/** `recoveryGet` brings it back once there is nothing newer. */
export async function recoverySetAside(): Promise<true> {
  await inTurn(async () => rename(recoveryPath(), await freePath(state.dataFolder, NAME, '.json')));
  return true;
}

async function read(): Promise<string> {
  const names = await readdir(state.dataFolder);
  const aside = names.find((name) => ASIDE.test(name));
  if (aside && !names.includes(basename(recoveryPath())))
    await rename(join(state.dataFolder, aside), recoveryPath());
  return readFile(recoveryPath(), 'utf8');
}

/** Null when there is none, or none that can be read. */
export async function recoveryGet(): Promise<RecoveryFile | null> {
  try {
    const file = JSON.parse(await inTurn(read)) as StoredRecovery | null;
    if (typeof file?.json !== 'string') return null;
    if (file.projectPath && file.known) rememberContent(file.projectPath, file.known);
    return {
      json: file.json,
      projectPath: file.projectPath || null,
      name: file.name || '',
      savedAt: Number(file.savedAt) || 0,
    };
  } catch {
    return null;
  }
}

export async function recoveryClear(): Promise<true> {
  coming.clear();
  await inTurn(() => rm(recoveryPath(), { force: true })).catch(() => {});
  return true;
}
