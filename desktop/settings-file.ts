// The settings store: texts by key in one JSON file of the data folder.
import { readFileSync, renameSync } from 'node:fs';
import { writeFileSafely } from './safe-write';

const SAVE_DELAY_MS = 300;

export interface SettingsFile {
  /** All settings, for the page's start. */
  all(): Record<string, string>;
  get(key: string): string | null;
  /** The arguments of the page's notice "settingsSet": a key, and its text or null to remove it. */
  set(key: unknown, value: unknown): void;
  /** Writes what isn't written yet; never rejects. To be awaited before the host ends. */
  flush(): Promise<void>;
}

function read(path: string): Map<string, string> {
  try {
    const content: unknown = JSON.parse(readFileSync(path, 'utf8'));
    if (typeof content !== 'object' || content === null || Array.isArray(content))
      throw new Error('not a record');
    return new Map(Object.entries(content).filter(([, value]) => typeof value === 'string'));
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return new Map();
    const aside = `${path}.broken-${Date.now()}`;
    console.error(`The settings can't be read and are kept as ${aside}:`, error);
    try {
      renameSync(path, aside);
    } catch (failure) {
      console.error(failure);
    }
    return new Map();
  }
}

export function openSettings(path: string): SettingsFile {
  const values = read(path);
  let timer: NodeJS.Timeout | undefined;
  let unsaved = false;
  let saving = Promise.resolve();

  async function save(): Promise<void> {
    if (!unsaved) return;
    unsaved = false;
    try {
      await writeFileSafely(path, JSON.stringify(Object.fromEntries(values), null, 1));
    } catch (error) {
      unsaved = true;
      console.error('The settings could not be saved:', error);
    }
  }

  function flush(): Promise<void> {
    clearTimeout(timer);
    // One after another, so that an older state never replaces a newer one.
    saving = saving.then(save);
    return saving;
  }

  return {
    all: () => Object.fromEntries(values),
    get: (key) => values.get(key) ?? null,
    set(key, value) {
      if (typeof key !== 'string') return;
      if (typeof value === 'string') values.set(key, value);
      else if (value === null) values.delete(key);
      else return;
      unsaved = true;
      clearTimeout(timer);
      timer = setTimeout(() => void flush(), SAVE_DELAY_MS);
    },
    flush,
  };
}
