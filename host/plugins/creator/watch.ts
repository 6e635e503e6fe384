// Tells the editor when another program has changed the plugins that the user makes.
import { watch, type FSWatcher } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { push } from '../../state';
import { creatorFolder } from '../places';

/** One saved file is several changes. */
const QUIET_MS = 400;

let watcher: FSWatcher | null = null;
let timer: NodeJS.Timeout | undefined;

/** False when watching could not begin. */
export async function obserwuj(on: boolean): Promise<boolean> {
  watcher?.close();
  watcher = null;
  clearTimeout(timer);
  if (!on) return true;
  const report = (error: unknown) => console.warn('fs.watch pluginów:', error);
  try {
    await mkdir(creatorFolder(), { recursive: true });
    watcher = watch(creatorFolder(), { recursive: true }, () => {
      clearTimeout(timer);
      timer = setTimeout(() => push('pluginsChanged'), QUIET_MS);
    });
    watcher.on('error', report);
    return true;
  } catch (error) {
    report(error);
    return false;
  }
}
