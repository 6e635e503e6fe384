// Shows what a package from outside is, installs it, and removes it again.
import { randomBytes } from 'node:crypto';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, isAbsolute, join } from 'node:path';
import { version } from '../../package.json';
import type { PluginApi, PluginInspection } from '../../common/bridge';
import { bezpiecznaSciezka } from '../../common/plugins/entries';
import { LIMITY, PACKAGE_ENDING, porownajWersje } from '../../common/plugins/format';
import { fits, RE_ID_PLUGIN } from '../../common/plugins/patterns';
import { endingOf, fileSize } from '../files/paths';
import { fileExists } from '../files/read-files';
import { reasonFor } from '../files/user-file';
import { M } from '../texts';
import { sprawdzPaczke, type CheckReport } from './package/check';
import { czytaj, ZipError, type Files } from './package/zip';
import { newestIn, storeFolder } from './places';
import { removeFolder, replaceFolder } from './replace-folder';
import { changeState, czytajStan, signatureOf } from './store-state';

/** Of the gallery that signs packages; null in a build that doesn't know it. */
function galleryKey(): string | null {
  const lines = import.meta.env.VITE_GALLERY_KEY;
  return lines ? `-----BEGIN PUBLIC KEY-----\n${lines}\n-----END PUBLIC KEY-----\n` : null;
}

/** Installs wait here for the user's consent, by their tokens. */
const oczekujace = new Map<string, { files: Files; report: CheckReport }>();

export async function sprawdzPlik(path: string): Promise<PluginInspection> {
  const refuse = (reason: string) => ({ ok: false as const, bledy: [reason] });
  if (typeof path !== 'string' || endingOf(path) !== PACKAGE_ENDING) return refuse('format');
  if (!isAbsolute(path) || !(await fileExists(path))) return refuse('brak pliku');
  if ((await fileSize(path)) > LIMITY.archiwum) return refuse('za-duzy');
  let files: Files;
  try {
    files = czytaj(await readFile(path));
  } catch (error) {
    if (error instanceof ZipError) return refuse(`zip: ${error.code} ${error.message}`);
    throw error;
  }
  const key = galleryKey();
  const report = sprawdzPaczke(files, {
    wersjaProgramu: version,
    // Without the key nobody can say whether a signature is right: the package counts as unsigned.
    ...(key ? { kluczPubliczny: key } : { podpisZapisany: { stan: 'brak' } }),
  });
  const { ok, bledy, ostrzezenia, manifest, podpis, widgets, tlumaczenia, rozmiar, plikow } = report;
  const token = randomBytes(12).toString('hex');
  if (ok) oczekujace.set(token, { files, report });
  const id = manifest?.id;
  const obecnaWersja = fits(id, RE_ID_PLUGIN) ? await newestIn(join(storeFolder(), id)) : null;
  return {
    token,
    ok,
    bledy,
    ostrzezenia,
    manifest: manifest ?? {},
    podpis,
    widgets: Object.values(widgets).map((widget) => ({
      id: widget.id,
      name: widget.name,
      icon: widget.icon,
    })),
    tlumaczenia,
    rozmiar,
    plikow,
    obecnaWersja,
    starsza: obecnaWersja !== null && porownajWersje(manifest!.version, obecnaWersja) < 0,
  };
}

/** A page that begins asks anew. */
export const cancelInstalls = (): void => oczekujace.clear();

export function cancelInstall(token: string): true {
  oczekujace.delete(token);
  return true;
}

async function zapiszPliki(folder: string, files: Files): Promise<void> {
  for (const [name, bytes] of files) {
    if (bezpiecznaSciezka(name) !== name) throw new Error('ścieżka');
    const path = join(folder, name);
    await mkdir(dirname(path), { recursive: true });
    await writeFile(path, bytes, { flush: true });
  }
}

/** The store keeps one version of a plugin; projects that need another one carry their own copy. */
export async function zainstaluj(token: string): ReturnType<PluginApi['install']> {
  const pending = oczekujace.get(token);
  oczekujace.delete(token);
  if (!pending) return { ok: false, blad: M('errPackageUnchecked') };
  const { files, report } = pending;
  const { id, version: newVersion } = report.manifest!;
  const remember = (): Promise<boolean> =>
    changeState(({ wlaczone, podpisy }) => {
      podpisy[id] = report.podpis;
      delete wlaczone[id];
    });
  const isSigned = report.podpis.stan === 'ok';
  // It must not get the badge of the version before.
  if (!isSigned && !(await remember()) && signatureOf(await czytajStan(), id).stan === 'ok')
    return { ok: false, blad: M('errPluginsJson') };
  try {
    await replaceFolder(join(storeFolder(), id), (folder) => zapiszPliki(join(folder, newVersion), files));
  } catch (error) {
    return { ok: false, blad: reasonFor(error) };
  }
  if (isSigned) await remember();
  return { ok: true, id, version: newVersion };
}

export async function usun(id: string): Promise<boolean> {
  if (!fits(id, RE_ID_PLUGIN)) return false;
  try {
    await removeFolder(join(storeFolder(), id));
  } catch (error) {
    console.warn(`usuwanie pluginu ${id}:`, error);
    return false;
  }
  await changeState(({ wlaczone, podpisy }) => {
    delete wlaczone[id];
    delete podpisy[id];
  });
  return true;
}

export const setEnabled = async ({ id, on }: { id: string; on: boolean }): Promise<boolean> =>
  fits(id, RE_ID_PLUGIN) &&
  changeState(({ wlaczone }) => {
    if (on) delete wlaczone[id];
    else wlaczone[id] = false;
  });
