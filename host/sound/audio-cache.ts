// The index of sounds that were prepared from the user's files, kept over program starts.
import { readFile, utimes } from 'node:fs/promises';
import { join } from 'node:path';
import { writeFileSafely } from '../../desktop/safe-write';
import { inUse } from '../files/in-use';
import { fileStats } from '../files/paths';
import { fileExists } from '../files/read-files';
import { state } from '../state';

interface Entry {
  /** The prepared file, in the temporary folder. */
  out: string;
  /** Size and change time of the source when it was made. */
  st: string;
}

const SAVE_DELAY_MS = 400;

let index: { file: string; entries: Promise<Map<string, Entry>> } | undefined;
let saving: ReturnType<typeof setTimeout> | undefined;

async function load(file: string): Promise<Map<string, Entry>> {
  const entries = new Map<string, Entry>();
  try {
    const stored: Record<string, Partial<Entry> | null> = JSON.parse(await readFile(file, 'utf8'));
    for (const [key, entry] of Object.entries(stored)) {
      const { out, st } = entry ?? {};
      if (typeof out === 'string' && typeof st === 'string' && (await fileExists(out)))
        entries.set(key, { out, st });
    }
  } catch {
    // There is none yet, or it is damaged: everything in it can be made again.
  }
  return entries;
}

/** Each host of a process has its own. */
function entriesNow(): Promise<Map<string, Entry>> {
  const file = join(state.dataFolder, 'audio-cache.json');
  if (index?.file !== file) index = { file, entries: load(file) };
  return index.entries;
}

function saveSoon(entries: Map<string, Entry>): void {
  const { file } = index!;
  clearTimeout(saving);
  saving = setTimeout(() => {
    writeFileSafely(file, JSON.stringify(Object.fromEntries(entries))).catch(() => {});
  }, SAVE_DELAY_MS);
  // It isn't worth keeping the program alive for.
  saving.unref();
}

async function stamp(source: string): Promise<string | null> {
  try {
    const { size, mtimeMs } = await fileStats(source);
    return `${size}:${Math.round(mtimeMs)}`;
  } catch {
    return null;
  }
}

/** `job` says what was made of the source, and how. Null when it must be made (again). */
async function get(source: string, job: string): Promise<string | null> {
  const entries = await entriesNow();
  const key = `${source}|${job}`;
  const entry = entries.get(key);
  if (!entry) return null;
  if (entry.st === (await stamp(source)) && (await fileExists(entry.out))) {
    // The clean-up deletes what was last changed long ago.
    const now = new Date();
    await utimes(entry.out, now, now).catch(() => {});
    return entry.out;
  }
  entries.delete(key);
  saveSoon(entries);
  return null;
}

const has = async (source: string, job: string): Promise<boolean> => (await get(source, job)) !== null;

/** `st` is the stamp from before the work began: a source that changed meanwhile makes the output useless. */
async function set(source: string, job: string, out: string, st: string | null): Promise<void> {
  if (st === null) return;
  const entries = await entriesNow();
  entries.set(`${source}|${job}`, { out, st });
  saveSoon(entries);
}

/** Before the temporary folder is cleaned. */
async function clear(): Promise<void> {
  const entries = await entriesNow();
  if (!entries.size) return;
  for (const [key, { out }] of entries) if (!inUse(out)) entries.delete(key);
  saveSoon(entries);
}

const size = async (): Promise<number> => (await entriesNow()).size;

export const audioCache = { get, has, set, clear, size, stamp };
