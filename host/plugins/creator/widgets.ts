// Saves and deletes single widgets of a plugin that the user makes.
import { mkdir, rm } from 'node:fs/promises';
import { dirname, join, resolve } from 'node:path';
import type { PluginApi, WidgetToSave } from '../../../common/bridge';
import { sprawdzWidget } from '../../../common/plugins/checks/widget';
import { bezpiecznaSciezka, ext, isAsset, rodzajPliku } from '../../../common/plugins/entries';
import { czysteDane, LIMITY } from '../../../common/plugins/format';
import { fits, RE_ID, shown } from '../../../common/plugins/patterns';
import { own } from '../../../common/records';
import { writeFileSafely } from '../../../desktop/safe-write';
import { exists, fileSize } from '../../files/paths';
import { reasonFor } from '../../files/user-file';
import { copyWhole } from '../../projects/keep-media';
import { listaPlikow } from '../read-folder';
import { czytajManifest, doKosza, existingDev, widgetsOf, writeManifest } from './folder';

const ASSETS_MAX = 200;

/** What the widget editor was told is wrong with the user's widget. */
class Refusal extends Error {}

interface Copy {
  from: string;
  /** Name in the package. */
  as: string;
}

/** Rejects for a file that no plugin may have. */
async function checkAsset({ src, as }: WidgetToSave['assets'][number]): Promise<Copy> {
  if (!bezpiecznaSciezka(as) || !isAsset(as)) throw new Refusal(`zły plik zasobu: ${shown(as)}`);
  const from = resolve(String(src));
  const size = await fileSize(from).catch(() => {
    throw new Refusal(`brak pliku: ${from}`);
  });
  if (size > LIMITY.plik) throw new Refusal(`plik za duży: ${from}`);
  if (ext(from) !== ext(as)) throw new Refusal(`rozszerzenie: ${from}`);
  return { from, as };
}

async function saveWidget({ folder: name, widget, assets }: WidgetToSave): Promise<string[]> {
  const folder = await existingDev(name);
  if (!folder) return ['brak pluginu roboczego'];
  const clean = czysteDane(widget);
  const id = own(clean, 'id');
  if (!fits(id, RE_ID)) return ['id widżetu'];
  const copies: Copy[] = [];
  for (const asset of assets.slice(0, ASSETS_MAX)) copies.push(await checkAsset(asset));

  const files = [...(await listaPlikow(folder)), ...copies.map(({ as }) => as)];
  const logika = new Set(files.filter((file) => rodzajPliku(file) === 'logika'));
  const { bledy } = sprawdzWidget(clean, { assets: new Set(files.filter(isAsset)), logika }, id);
  if (bledy.length > 0) return bledy;
  const manifest = await czytajManifest(folder);

  for (const { from, as } of copies) {
    const path = join(folder, as);
    if (from === path) continue;
    await mkdir(dirname(path), { recursive: true });
    await copyWhole(from, path);
  }
  await mkdir(join(folder, 'widgets'), { recursive: true });
  // As the author made it: it is completed whenever it is read.
  await writeFileSafely(join(folder, `widgets/${id}.json`), JSON.stringify(clean, null, 1));
  const widgets = widgetsOf(manifest);
  await writeManifest(folder, {
    ...manifest,
    widgets: widgets.includes(id) ? widgets : [...widgets, id],
    logic: manifest.logic === true || Boolean(own(clean, 'logic')),
  });
  return [];
}

export async function zapiszWidzet(o: WidgetToSave): ReturnType<PluginApi['saveWidget']> {
  const bledy = await saveWidget(o).catch((error: unknown) => [reasonFor(error)]);
  return bledy.length > 0 ? { ok: false, bledy } : { ok: true };
}

export async function usunWidzet(o: { folder: string; id: string }): ReturnType<PluginApi['deleteWidget']> {
  const { id } = o;
  const folder = await existingDev(o.folder);
  if (!folder || !fits(id, RE_ID)) return { ok: false, blad: 'brak pluginu' };
  try {
    await czytajManifest(folder);
  } catch (error) {
    return { ok: false, blad: `manifest.json: ${reasonFor(error)}` };
  }
  let kosz = true;
  for (const file of [`widgets/${id}.json`, `previews/${id}.png`]) {
    const path = join(folder, file);
    if (!(await exists(path)) || (await doKosza(path))) continue;
    kosz = false;
    try {
      await rm(path);
    } catch (error) {
      return { ok: false, blad: reasonFor(error) };
    }
  }
  const manifest = await czytajManifest(folder);
  await writeManifest(folder, { ...manifest, widgets: widgetsOf(manifest).filter((one) => one !== id) });
  return { ok: true, kosz };
}
