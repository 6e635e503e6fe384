// Reads and checks a plugin that lies in a folder.
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { version } from '../../package.json';
import { bezpiecznaSciezka, rodzajPliku, type EntryKind } from '../../common/plugins/entries';
import { LIMITY } from '../../common/plugins/format';
import { fileSize } from '../files/paths';
import { sprawdzPaczke, type CheckOptions, type CheckReport } from './package/check';
import type { Files } from './package/zip';

/** What text editors and file managers leave behind. */
const LEFTOVER = /~$|\.(?:bak|tmp)$|^(?:Thumbs\.db|desktop\.ini)$/i;

/** Paths of the folder's files, with "/" on every system. Links are left out: they lead anywhere. */
export async function listaPlikow(folder: string, most = LIMITY.plikow): Promise<string[]> {
  const files: string[] = [];
  async function walk(inside: string): Promise<void> {
    const entries = await readdir(join(folder, inside), { withFileTypes: true }).catch(() => []);
    for (const entry of entries) {
      if (files.length >= most) return;
      const path = inside + entry.name;
      if (entry.name.startsWith('.')) continue;
      if (entry.isDirectory()) await walk(`${path}/`);
      else if (entry.isFile() && !LEFTOVER.test(entry.name)) files.push(path);
    }
  }
  await walk('');
  return files;
}

/** More than any of them may have. */
const TOO_LARGE = new Uint8Array(4 * 1024 ** 2);

async function textOf(path: string): Promise<Uint8Array> {
  const size = await fileSize(path).catch(() => 0);
  return size < TOO_LARGE.length ? readFile(path).catch(() => new Uint8Array()) : TOO_LARGE;
}

/** Of all others only the name matters. */
const READ: (EntryKind | null)[] = ['manifest', 'widzet', 'logika', 'tlumaczenie', 'podpis'];
/** The page loads these itself. */
const SHOWN: (EntryKind | null)[] = ['obraz', 'dzwiek', 'czcionka', 'ikona', 'miniatura'];

export interface FolderReport extends CheckReport {
  katalog: string;
  sciezki: Record<string, string>;
}

/** A folder is never verified again: what was found at the installation counts. */
export async function wczytajKatalog(katalog: string, options: CheckOptions = {}): Promise<FolderReport> {
  const files: Files = new Map();
  const sciezki: Record<string, string> = {};
  for (const name of await listaPlikow(katalog)) {
    if (!bezpiecznaSciezka(name)) continue;
    const path = join(katalog, name);
    const kind = rodzajPliku(name);
    if (SHOWN.includes(kind)) sciezki[name] = path;
    files.set(name, READ.includes(kind) ? await textOf(path) : new Uint8Array());
  }
  const report = sprawdzPaczke(files, {
    wersjaProgramu: version,
    podpisZapisany: { stan: 'brak' },
    ...options,
  });
  return { ...report, katalog, sciezki };
}
