// Decides whether a set of files is a usable plugin, and says what it holds.
import { sprawdzManifest } from '../../../common/plugins/checks/manifest';
import { sprawdzTlumaczenie } from '../../../common/plugins/checks/translation';
import { unreadFields, unreadSettings } from '../../../common/plugins/checks/unread';
import { sprawdzWidget } from '../../../common/plugins/checks/widget';
import type { PluginDescriptor, PluginManifest, PluginSignature } from '../../../common/bridge';
import { isAsset, rodzajPliku } from '../../../common/plugins/entries';
import { API_VERSION, czysteDane, LANGUAGES, LIM, porownajWersje } from '../../../common/plugins/format';
import { jsonFault } from './json-fault';
import { sprawdzPodpis } from './signature';
import type { Files } from './zip';

export interface CheckOptions {
  /** The gallery's, to verify the signature. */
  kluczPubliczny?: string | null;
  wersjaProgramu?: string;
  /** What was found when the package was installed; counts instead of the signature. */
  podpisZapisany?: PluginSignature;
  /** For the author: warns of fields that nothing reads. */
  unread?: boolean;
}

export interface CheckReport extends Pick<
  PluginDescriptor,
  'ok' | 'bledy' | 'ostrzezenia' | 'widgets' | 'tlumaczenia' | 'logika' | 'podpis'
> {
  manifest?: PluginManifest;
  /** Bytes, and how many files. */
  rozmiar: number;
  plikow: number;
  /** Pictures, sounds and fonts. */
  assets: string[];
}

type Parsed = { dane: unknown } | { blad: string };

/** Of a JSON file from a stranger: a safe copy. */
function parsujJson(bytes: Uint8Array | undefined, most: number): Parsed {
  // A missing file gets the same message as one over the limit. The callers look with `files.has`
  // first and report absence in their own words. The length is compared before decoding, so an
  // oversized file is never parsed.
  if (!bytes || bytes.length > most) return { blad: 'za duży' };
  // The decoder drops a mark of the byte order.
  const text = new TextDecoder().decode(bytes);
  try {
    return { dane: czysteDane(JSON.parse(text)) };
  } catch {
    const { line, column } = jsonFault(text);
    return { blad: `błąd składni JSON (wiersz ${line}, kolumna ${column})` };
  }
}

/** Of one widget: a small one can have hundreds of thousands. */
const ERRORS_MAX = 100;

const unknown = (file: string, fields: string[]): string[] =>
  fields.slice(0, ERRORS_MAX).map((field) => `${file}: nieznane pole ${field}`);

/**
 * A stored result wins even when a key is given, and then nothing is verified. With neither, a
 * `signature.json` that can't be checked counts as `zly`, which makes the package fail, while its
 * absence is `brak` and no error.
 */
function packageSignature(files: Files, { kluczPubliczny, podpisZapisany }: CheckOptions): PluginSignature {
  if (podpisZapisany) return podpisZapisany;
  if (kluczPubliczny) return sprawdzPodpis(files, kluczPubliczny);
  return { stan: files.has('signature.json') ? 'zly' : 'brak' };
}

/** Never throws. What has errors is described as far as it can be. */
export function sprawdzPaczke(files: Files, options: CheckOptions = {}): CheckReport {
  const names = [...files.keys()];
  const report: CheckReport = {
    ok: false,
    bledy: [],
    ostrzezenia: [],
    widgets: {},
    tlumaczenia: {},
    logika: {},
    rozmiar: [...files.values()].reduce((size, bytes) => size + bytes.length, 0),
    plikow: files.size,
    podpis: { stan: 'brak' },
    assets: names.filter(isAsset).sort(),
  };
  // These are the very arrays that the report holds, so what is pushed here or in the helpers
  // shows up in it.
  const { bledy, ostrzezenia } = report;
  if (names.some((name) => rodzajPliku(name) === 'przyszle')) ostrzezenia.push('przyszle');
  // Both early returns leave `ok` false and the signature at `brak`, but keep the size, the assets
  // and the warnings found so far.
  if (!files.has('manifest.json')) return { ...report, bledy: ['brak manifest.json'] };
  const read = parsujJson(files.get('manifest.json'), LIM.manifest);
  if ('blad' in read) return { ...report, bledy: [`manifest.json: ${read.blad}`] };

  // A name of the kind `przyszle` passes here, as it has a kind; it has only caused the warning
  // above.
  for (const name of names) if (!rodzajPliku(name)) bledy.push(`niedozwolony plik: ${name}`);
  const checked = sprawdzManifest(read.dane);
  const { manifest } = checked;
  bledy.push(...checked.bledy);
  if (options.unread) {
    const fields = unreadFields(read.dane, (value) => sprawdzManifest(value).manifest);
    ostrzezenia.push(...unknown('manifest.json', fields));
  }
  if (manifest) {
    // Must be set before the helpers run: they take the manifest from the report, and without it
    // `checkWidgets` returns at once.
    report.manifest = manifest;
    if (manifest.apiVersion > API_VERSION) bledy.push('api');
    const { minApp } = manifest;
    // When the caller doesn't give the program's version, this demand isn't checked.
    if (minApp && options.wersjaProgramu && porownajWersje(minApp, options.wersjaProgramu) > 0)
      bledy.push('minApp');
  }
  // The sum is taken before any of these files is parsed. Widgets go before logic, because
  // `checkLogic` looks in `report.widgets` for those that use it.
  if (sizeOfTexts(files) <= LIM.texts) {
    checkWidgets(files, report, options);
    checkLogic(files, report);
    checkTranslations(files, report);
  } else bledy.push('widżety, logika i tłumaczenia za duże razem (do 32 MB)');

  report.podpis = packageSignature(files, options);
  if (report.podpis.stan === 'zly') bledy.push(`podpis: ${report.podpis.powod ?? 'nieprawidłowy'}`);
  // Stands last, since errors from every step above count. Warnings don't.
  report.ok = bledy.length === 0;
  return report;
}

/**
 * A name of no known kind gives nothing to look for in the list, so it adds no bytes; nor do the
 * manifest and the assets.
 */
const sizeOfTexts = (files: Files): number =>
  [...files]
    .filter(([name]) => ['widzet', 'logika', 'tlumaczenie'].includes(rodzajPliku(name)!))
    .reduce((size, [, bytes]) => size + bytes.length, 0);

function checkWidgets(
  files: Files,
  { bledy, manifest, ostrzezenia, widgets, assets }: CheckReport,
  { unread }: CheckOptions,
): void {
  if (!manifest) return;
  // What the package really contains, for checking a widget's references to its files.
  const context = {
    assets: new Set(assets),
    logika: new Set([...files.keys()].filter((name) => rodzajPliku(name) === 'logika')),
  };
  for (const id of manifest.widgets) {
    const name = `widgets/${id}.json`;
    if (!files.has(name)) {
      bledy.push(`brak pliku ${name}`);
      continue;
    }
    const read = parsujJson(files.get(name), LIM.widgetJson);
    if ('blad' in read) {
      bledy.push(`${name}: ${read.blad}`);
      continue;
    }
    const { widget, bledy: found } = sprawdzWidget(read.dane, context, id);
    // The cap is for each widget, so one bad file can't crowd out the errors of the next.
    bledy.push(...found.slice(0, ERRORS_MAX).map((message) => `${name}: ${message}`));
    // A widget can be kept although it has errors: the report then describes it, but `ok` stays
    // false.
    if (widget) widgets[id] = widget;
    // Errors leave out more than what they name.
    if (!unread || !widget || found.length > 0) continue;
    const fields = unreadFields(read.dane, (value) => sprawdzWidget(value, context, id).widget);
    ostrzezenia.push(...unknown(name, [...fields, ...unreadSettings(widget)]));
  }
  // For `widgets/a.json` the id is `a`. Names of another form give no id and are passed over. A
  // widget file that the manifest doesn't list is a warning, not an error.
  for (const name of files.keys()) {
    const [, id] = /^widgets\/(.+)\.json$/.exec(name) ?? [];
    if (id && !manifest.widgets.includes(id)) ostrzezenia.push(`nieużyty plik ${name}`);
  }
}

function checkLogic(files: Files, { bledy, logika, manifest, widgets }: CheckReport): void {
  for (const [name, bytes] of files) {
    if (rodzajPliku(name) !== 'logika') continue;
    // A file over the limit is left out of the report, but the others are still loaded, even
    // without a manifest.
    if (bytes.length > LIM.logikaJs) bledy.push(`${name}: logika za duża (do 256 KB)`);
    else logika[name] = new TextDecoder().decode(bytes);
  }
  if (!manifest) return;
  const hasLogic = Object.values(widgets).some(({ logic }) => logic);
  if (hasLogic && !manifest.logic) bledy.push('manifest.logic: paczka zawiera logikę — ustaw "logic": true');
  // Can turn true into false, when no widget in the report has logic, but never false into true:
  // that case is the error above. It changes the manifest that the report already holds.
  manifest.logic &&= hasLogic;
}

function checkTranslations(files: Files, { bledy, tlumaczenia }: CheckReport): void {
  for (const language of LANGUAGES) {
    const name = `locales/${language}.json`;
    if (!files.has(name)) continue;
    const read = parsujJson(files.get(name), LIM.locale);
    if ('blad' in read) {
      bledy.push(`${name}: ${read.blad}`);
      continue;
    }
    // With no translation from the check the language still gets an entry, an empty one. A file
    // that can't be parsed gets none.
    const { tlumaczenie = {}, bledy: found } = sprawdzTlumaczenie(read.dane);
    bledy.push(...found.map((message) => `${name}: ${message}`));
    tlumaczenia[language] = tlumaczenie;
  }
}
