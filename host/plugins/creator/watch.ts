// Tells the editor when another program has changed the plugins that the user makes.
import { watch, type FSWatcher } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { push } from '../../state';
import { creatorFolder } from '../places';

/** One saved file is several changes. */
const QUIET_MS = 400;

let watcher: FSWatcher | null = null;
let timer: NodeJS.Timeout | undefined;

const report = (error: unknown) => console.warn('fs.watch pluginów:', error);

function close(): void {
  watcher?.close();
  watcher = null;
  clearTimeout(timer);
}

/** False when watching could not begin. */
export async function obserwuj(on: boolean): Promise<boolean> {
  close();
  if (!on) return true;
  try {
    await mkdir(creatorFolder(), { recursive: true });
    begin();
    return true;
  } catch (error) {
    report(error);
    return false;
  }
}

function begin(): void {
  close();
  watcher = watch(creatorFolder(), { recursive: true }, () => {
    clearTimeout(timer);
    timer = setTimeout(tell, QUIET_MS);
  });
  watcher.on('error', report);
}

function tell(): void {
  try {
    // On Linux a file that was replaced by a new one of its name is no longer watched.
    begin();
  } catch (error) {
    report(error);
  }
  push('pluginsChanged');
}
