// Tells the editor when another program has changed the plugins that the user makes.
import { watch, type FSWatcher } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { whileAnswering } from '../../../desktop/silent-drives';
import { push } from '../../state';
import { creatorFolder } from '../places';

/** One saved file is several changes. */
const QUIET_MS = 400;

let isOn = false;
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
  isOn = on;
  close();
  if (!on) return true;
  try {
    // The whole host would wait with `watch` for a drive that doesn't answer.
    await whileAnswering(creatorFolder(), () => mkdir(creatorFolder(), { recursive: true }));
    if (isOn) begin();
    return true;
  } catch (error) {
    report(error);
    return false;
  }
}

function begin(): void {
  close();
  watcher = watch(creatorFolder(), { recursive: true }, tellSoon);
  watcher.on('error', report);
}

/** Plugins may have changed, or have come back with their drive. */
export function tellSoon(): void {
  clearTimeout(timer);
  timer = setTimeout(() => void tell(), QUIET_MS);
}

async function tell(): Promise<void> {
  // On Linux a file that was replaced by a new one of its name is no longer watched.
  await obserwuj(isOn);
  push('pluginsChanged');
}
