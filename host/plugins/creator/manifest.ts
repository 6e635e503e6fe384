// Changes what the user's plugin says about itself.
import type { ManifestFields, PluginApi } from '../../../common/bridge';
import { shortened } from '../../../common/file-names';
import { sprawdzManifest } from '../../../common/plugins/checks/manifest';
import { fits, RE_WERSJA } from '../../../common/plugins/patterns';
import { DEFAULT_NAMES } from '../../../common/plugins/texts';
import { isRecord } from '../../../common/records';
import { czytajManifest, folderDev, widgetsOf, writeManifest } from './folder';

/** The other languages keep their names, unless these are only the program's own. */
function renamed(old: unknown, name: string, lang: string): Record<string, unknown> {
  const names = isRecord(old) ? old : old ? { pl: old } : {};
  const isDefault = (one: unknown) => DEFAULT_NAMES.some((known) => known === String(one).trim());
  if (Object.keys(names).length <= 1 || Object.values(names).every(isDefault)) return { pl: name };
  return { pl: name, ...names, [lang]: name };
}

export async function ustawManifest(o: {
  folder: string;
  dane: ManifestFields;
}): ReturnType<PluginApi['setManifest']> {
  const folder = folderDev(o.folder);
  if (!folder) return { ok: false };
  const { name, author, version, description, license, embeddable, lang } = o.dane;
  const manifest = await czytajManifest(folder);
  const text = (value: unknown, most: number) =>
    typeof value === 'string' && value.trim() ? shortened(value.trim(), most) : null;
  const newName = text(name, 60);
  const newAuthor = text(author, 80);
  const changed = {
    ...manifest,
    ...(newName && { name: renamed(manifest.name, newName, fits(lang, /^[a-z]{2}$/) ? lang : 'pl') }),
    ...(newAuthor && { author: newAuthor }),
    ...(fits(version, RE_WERSJA) && { version }),
    ...(typeof description === 'string' && { description: { pl: shortened(description, 400) } }),
    ...(typeof license === 'string' && { license: shortened(license, 60) }),
    ...(typeof embeddable === 'boolean' && { embeddable }),
  };
  // A plugin without a widget is a normal state of work.
  const widgets = widgetsOf(manifest).length > 0 ? manifest.widgets : ['none'];
  const { bledy } = sprawdzManifest({ ...changed, widgets });
  if (bledy.length > 0) return { ok: false, bledy };
  await writeManifest(folder, changed);
  return { ok: true };
}
