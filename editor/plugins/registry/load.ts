// Loads ahead what a plugin draws with: no frame can wait for the disk.
import { isPicture } from '../../../common/plugins/entries';
import { freshAddress } from '../../base/values/paths';
import { loadPicture } from '../../media/load-picture';
import { ZA_DLUGO } from '../sandbox/limits';
import { PLogic, type PluginLogic } from '../sandbox/logic';
import type { Loaded, Plugin } from './state';

/** A small file can hold a picture of gigabytes, which would end the window at every start. */
const MOST_PIXELS = 2 ** 26;

async function openPicture(path: string): Promise<HTMLImageElement> {
  const picture = await loadPicture(freshAddress(path));
  if (picture.naturalWidth * picture.naturalHeight > MOST_PIXELS) throw new Error('too many pixels');
  await picture.decode();
  return picture;
}

/** The same for the same text, also in the next version of the program. */
function _hash(text: string): number {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(31, hash) + text.charCodeAt(i)) | 0;
  return hash;
}

const openFont = (key: string, path: string, file: string): Promise<FontFace> =>
  new FontFace(
    `tvlp-${Math.abs(_hash(`${key}|${path}`)).toString(36)}`,
    `url("${freshAddress(file)}")`,
  ).load();

/** What can't be opened is left out, and the plugin's author reads so. */
async function openAll<T>(
  plugin: string,
  files: [path: string, file: string][],
  open: (path: string, file: string) => Promise<T>,
): Promise<Map<string, T>> {
  const opened = await Promise.all(
    files.map(async ([path, file]): Promise<[string, T][]> => {
      try {
        return [[path, await open(path, file)]];
      } catch (error) {
        console.warn(`${path} of a plugin can't be opened:`, error);
        PLogic._log(plugin, `nie można otworzyć pliku ${path}`, true);
        return [];
      }
    }),
  );
  return new Map(opened.flat());
}

/** Logic that never came to an end when it was started, and what its plugin was then. */
const endless = new Map<string, { is: string; logic: PluginLogic }>();

/** Also those are started again at the next reload. */
export const forgiveEndless = (): void => endless.clear();

async function startLogic({ klucz, manifest, logika }: Plugin): Promise<PluginLogic> {
  const is = JSON.stringify([manifest.version, logika]);
  const known = endless.get(klucz);
  if (known?.is === is) return known.logic;
  const logic = await PLogic.load(klucz, logika);
  if ([...logic.values()].some(({ thread, blad }) => !thread && blad === ZA_DLUGO))
    endless.set(klucz, { is, logic });
  return logic;
}

export async function load(plugin: Plugin): Promise<Loaded> {
  const { klucz, sciezki } = plugin;
  const files = Object.entries(sciezki);
  const [images, fonts, logic] = await Promise.all([
    openAll(
      klucz,
      files.filter(([path]) => isPicture(path)),
      (_, file) => openPicture(file),
    ),
    openAll(
      klucz,
      files.filter(([path]) => /\.woff2$/i.test(path)),
      (path, file) => openFont(klucz, path, file),
    ),
    startLogic(plugin),
  ]);
  return { images, fonts, logic };
}

export function release({ fonts, logic }: Loaded): void {
  for (const face of fonts.values()) document.fonts.delete(face);
  PLogic.unload(logic);
}
