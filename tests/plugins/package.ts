// The lower third as a package, with other content where a test needs it.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { zapisz, type Files } from '../../host/plugins/package/zip';

const folder = join(import.meta.dirname, 'lower-third');
const NAMES = ['manifest.json', 'widgets/name.json', 'locales/en.json', 'locales/pl.json'];

export const ID = 'com.example.lower-third';

/** `manifest` are fields to change; null in `more` leaves a file out. */
export function pluginFiles(manifest: object = {}, more: Record<string, string | null> = {}): Files {
  const files = new Map(NAMES.map((name) => [name, readFileSync(join(folder, name))]));
  const usual = JSON.parse(files.get('manifest.json')!.toString()) as object;
  files.set('manifest.json', Buffer.from(JSON.stringify({ ...usual, ...manifest })));
  for (const [name, content] of Object.entries(more))
    if (content === null) files.delete(name);
    else files.set(name, Buffer.from(content));
  return files;
}

export const pluginPackage = (...changes: Parameters<typeof pluginFiles>): Buffer =>
  zapisz(pluginFiles(...changes));
