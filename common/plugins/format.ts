// The numbers of the package format.
import { _plain } from '../records';

export const FORMAT = 1;
/** Of the contract between plugins and the program. */
export const API_VERSION = 1;

/** Of package files, without its dot. */
export const PACKAGE_ENDING = 'tvlplugin';

export const LANGUAGES = ['pl', 'en', 'es'] as const;

/** Levels of records and lists within each other. */
const DEPTH = 24;

/** The safe copy of data from a package or the page. */
export const czysteDane = (value: unknown): unknown => _plain(value, DEPTH);

const KiB = 1024;

/** The most of everything that a package may hold: counts, then bytes of its entries. */
export const LIM = {
  widgetow: 100,
  warstw: 200,
  parametrow: 80,
  powiazan: 400,
  stanow: 200,
  /** Behaviours of one layer. */
  zachowan: 12,
  dzwiekow: 50,
  pozycjiListy: 200,
  /** Characters of a text parameter. */
  tekst: 4000,
  widgetJson: 2 * KiB * KiB,
  logikaJs: 256 * KiB,
  locale: 512 * KiB,
  /** Of all these together: the page gets them in one message. */
  texts: 32 * KiB * KiB,
  manifest: 64 * KiB,
} as const;

/** The most of an archive, in bytes, files and characters of a name. */
export const LIMITY = {
  archiwum: 100 * KiB * KiB,
  /** One entry, unpacked. */
  plik: 50 * KiB * KiB,
  plikow: 2000,
  /** All entries, unpacked. */
  razem: 300 * KiB * KiB,
  sciezka: 200,
};

/** The first entries of a widget's list, with an error when there are more. */
export function firstOf(list: unknown, name: string, most: number, bledy: string[]): unknown[] {
  const entries = Array.isArray(list) ? list : [];
  if (entries.length > most) bledy.push(`${name}: najwyżej ${most}`);
  return entries.slice(0, most);
}

const majorOf = (version: unknown): string => String(version ?? '').split('.')[0];

/** Whether the settings of one version fit the other. */
export const isSameMajor = (first: unknown, second: unknown): boolean => majorOf(first) === majorOf(second);

/** 1 when the first version is higher, −1 when it is lower. */
export function porownajWersje(first: string | null | undefined, second: string | null | undefined): number {
  const [a, b] = [first, second].map((version) =>
    [0, 1, 2].map((part) => Number.parseInt((version || '0').split('.')[part], 10) || 0),
  );
  const part = a.findIndex((number, i) => number !== b[i]);
  return part < 0 ? 0 : Math.sign(a[part] - b[part]);
}
