// Checks the manifest of a package.
import { isRecord } from '../../records';
import { FORMAT, LIM } from '../format';
import { fits, isNumber, isText, RE_ID, RE_ID_PLUGIN, RE_WERSJA, shown } from '../patterns';
import type { PluginManifest } from '../records';
import { nazwaWJezykach } from '../texts';

export const NO_WIDGETS = 'manifest.widgets: lista identyfikatorów widżetów (co najmniej jeden)';

/**
 * Besides the scheme, whitespace, angle brackets and quotes are ruled out; one of them anywhere
 * makes the whole address fail.
 */
const WEBSITE = /^https:\/\/[^\s<>"']{3,200}$/;

// The rest of the program counts on the types, also where the manifest has errors.
const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');
const numberOf = (value: unknown): number => (isNumber(value) ? value : 0);

/**
 * Returns the distinct, well-formed ids in the order of their first appearance. Bad and repeated
 * ones are reported and skipped.
 */
function checkWidgetIds(ids: unknown, bledy: string[]): string[] {
  if (!Array.isArray(ids) || ids.length === 0) {
    bledy.push(NO_WIDGETS);
    return [];
  }
  const known = new Set<string>();
  for (const id of ids) {
    if (!fits(id, RE_ID))
      bledy.push(`manifest.widgets: zły identyfikator ${JSON.stringify(id).slice(0, 50)}`);
    else if (known.has(id)) bledy.push(`manifest.widgets: powtórzony ${id}`);
    else known.add(id);
  }
  // Counts what is left after that, so repeated ids don't use up the limit. Too many are reported
  // but not cut.
  if (known.size > LIM.widgetow) bledy.push(`manifest.widgets: najwyżej ${LIM.widgetow}`);
  return [...known];
}

/** Complete also when it has errors; only what is no record gives none. */
export function sprawdzManifest(value: unknown): { manifest?: PluginManifest; bledy: string[] } {
  if (!isRecord(value)) return { bledy: ['manifest: to nie jest obiekt'] };
  const bledy: string[] = [];
  // Only collects and never stops, so one run finds the errors of all fields, in the order of the
  // calls below.
  const check = (isRight: boolean, message: string) => {
    if (!isRight) bledy.push(`manifest.${message}`);
  };
  const { id, version, author, license, website, gallery } = value;
  // `??` treats null like a missing field. An `apiVersion` of 0 isn't replaced and fails its
  // check.
  const format = value.format ?? FORMAT;
  const apiVersion = value.apiVersion ?? 1;
  const minApp = value.minApp ?? null;
  const name = nazwaWJezykach(value.name, 60);

  check(format === FORMAT, `format: nieznana wersja formatu (${shown(format)})`);
  // fits comes first because it narrows `id` to a string, whose length can then be read.
  check(
    fits(id, RE_ID_PLUGIN) && id.length <= 64,
    'id: wymagany identyfikator w odwróconej domenie, np. pl.drumo.moje-widzety',
  );
  check(name !== null, 'name: wymagana nazwa (do 60 znaków)');
  check(fits(version, RE_WERSJA), 'version: wymagana wersja w formacie 1.0.0');
  // Number() is there for the type checker: isInteger has already refused texts such as "1".
  check(Number.isInteger(apiVersion) && Number(apiVersion) >= 1, 'apiVersion: liczba całkowita ≥ 1');
  check(minApp === null || fits(minApp, RE_WERSJA), 'minApp: wersja w formacie 0.26.0');
  check(isText(author, 80) && author.trim() !== '', 'author: wymagany autor (do 80 znaków)');
  const widgets = checkWidgetIds(value.widgets, bledy);

  // Wrong values of the right type are kept: an id of "../x" still stands here, so callers must
  // look at `bledy` before they use the manifest. Description, license, website and gallery fall
  // back silently. `logic` needs an explicit true, while `embeddable` holds unless it is exactly
  // false.
  const manifest = {
    format: numberOf(format),
    id: textOf(id),
    name: name ?? {},
    description: nazwaWJezykach(value.description, 400),
    version: textOf(version),
    apiVersion: numberOf(apiVersion),
    minApp: minApp === null ? null : textOf(minApp),
    author: textOf(author).trim(),
    license: isText(license, 60) ? license : '',
    website: fits(website, WEBSITE) ? website : null,
    widgets,
    logic: value.logic === true,
    embeddable: value.embeddable !== false,
    gallery: fits(gallery, /^[a-z\d-]{1,80}$/) ? gallery : null,
  };
  return { manifest, bledy };
}
