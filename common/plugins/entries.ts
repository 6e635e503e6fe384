// What may lie in a package, and under which names.
import { FORBIDDEN } from '../file-names';
import { LIMITY } from './format';
import { isText } from './patterns';

export const ROZSZERZENIA = {
  obraz: ['.png', '.jpg', '.jpeg', '.webp'],
  dzwiek: ['.ogg', '.mp3', '.wav'],
  czcionka: ['.woff2'],
};

type AssetKind = keyof typeof ROZSZERZENIA;

const NAMED = {
  manifest: /^manifest\.json$/,
  podpis: /^signature\.json$/,
  ikona: /^icon\.png$/,
  /** Texts about the plugin. */
  opis: /^(?:readme|license|licencja)\.(?:md|txt)$/i,
  widzet: /^widgets\/[a-z\d][a-z\d_-]{0,39}\.json$/,
  logika: /^logic\/[\w-]{1,40}\.js$/,
  tlumaczenie: /^locales\/(?:pl|en|es)\.json$/,
  /** The picture of a widget's tile. */
  miniatura: /^previews\/[a-z\d][a-z\d_-]{0,39}\.(?:png|jpe?g|webp)$/,
};

/** For later versions of the program: accepted, never read. */
const FOLDERY_PRZYSZLE = ['transitions/', 'effects/', 'titles/', 'sfx/'];

export type EntryKind = keyof typeof NAMED | AssetKind | 'przyszle';

/** With its dot, in lower case. */
export const ext = (name: string): string => /\.[^./]+$/.exec(name.toLowerCase())?.[0] ?? '';

const assetKind = (name: string): AssetKind | null =>
  (Object.keys(ROZSZERZENIA) as AssetKind[]).find((kind) => ROZSZERZENIA[kind].includes(ext(name))) ?? null;

export const isPicture = (name: string): boolean => assetKind(name) === 'obraz';
export const isSound = (name: string): boolean => assetKind(name) === 'dzwiek';

/** Null for a name that no package may hold. Hidden files would be lost: no folder of a plugin shows them. */
export function rodzajPliku(name: string): EntryKind | null {
  if (/(?:^|\/)\./.test(name)) return null;
  const named = (Object.keys(NAMED) as (keyof typeof NAMED)[]).find((kind) => NAMED[kind].test(name));
  if (named) return named;
  if (name.startsWith('assets/')) return assetKind(name);
  const isForLater = FOLDERY_PRZYSZLE.some((folder) => name.startsWith(folder));
  return isForLater && (ext(name) === '.json' || isPicture(name) || isSound(name)) ? 'przyszle' : null;
}

export const isAsset = (name: string): boolean => {
  const kind = rodzajPliku(name);
  return kind !== null && Object.hasOwn(ROZSZERZENIA, kind);
};

/** Windows takes these for devices, whatever their ending. */
const DEVICE = /^(?:con|prn|aux|nul|com\d|lpt\d)(?:\.|$)/i;

/** The path below a package's folder, the same on every system, without the "/" of a folder; null for one that is unsafe. */
export function bezpiecznaSciezka(value: unknown, most = LIMITY.sciezka): string | null {
  if (!isText(value, most)) return null;
  const path = value.replace(/\/$/, '');
  const isSafe = path
    .split('/')
    // Windows drops a dot or blank at the end. That refuses "", "." and ".." too.
    .every((part) => part !== '' && !/[. ]$/.test(part) && part.search(FORBIDDEN) < 0 && !DEVICE.test(part));
  return isSafe ? path : null;
}
