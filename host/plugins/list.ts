// Lists all plugins that the editor can use, with what they hold.
import { join } from 'node:path';
import type { PluginDescriptor, PluginList } from '../../common/bridge';
import { NO_WIDGETS } from '../../common/plugins/checks/manifest';
import { isSameMajor } from '../../common/plugins/format';
import { RE_ID_PLUGIN, RE_WERSJA } from '../../common/plugins/patterns';
import { whileAnswering } from '../../desktop/silent-drives';
import { PROJECT_ENDING } from '../projects/media-folder';
import { fileExists } from '../files/read-files';
import { creatorFolder, embeddedFolder, foldersIn, newestIn, storeFolder } from './places';
import { wczytajKatalog, type FolderReport } from './read-folder';
import { endReplacing } from './replace-folder';
import { czytajStan, signatureOf } from './store-state';

/** The folders of all plugins listed so far: the page names a plugin by its key only. */
export const katalogiPluginow = new Map<string, string>();

type Origin = Pick<PluginDescriptor, 'klucz' | 'zrodlo'> & Partial<PluginDescriptor>;

function opis({ katalog, ...report }: FolderReport, origin: Origin): PluginDescriptor {
  katalogiPluginow.set(origin.klucz, katalog);
  const { ok, bledy, ostrzezenia, manifest = {}, widgets, tlumaczenia, logika, sciezki, podpis } = report;
  return {
    folder: null,
    ok,
    bledy,
    ostrzezenia,
    manifest,
    widgets,
    tlumaczenia,
    logika,
    pusty: false,
    sciezki,
    podpis,
    wlaczony: true,
    ...origin,
  };
}

async function zainstalowane(): Promise<PluginDescriptor[]> {
  await endReplacing(storeFolder());
  const remembered = await czytajStan();
  const plugins: PluginDescriptor[] = [];
  for (const id of await foldersIn(storeFolder(), RE_ID_PLUGIN)) {
    const version = await newestIn(join(storeFolder(), id));
    if (!version) continue;
    const report = await wczytajKatalog(join(storeFolder(), id, version), {
      podpisZapisany: signatureOf(remembered, id),
    });
    if (report.manifest?.id !== id || report.manifest.version !== version) {
      report.ok = false;
      report.bledy.push('folder nie zgadza się z manifestem');
    }
    plugins.push(
      // Named by its folder: a damaged manifest can't take over another plugin.
      opis(report, { klucz: id, zrodlo: 'installed', wlaczony: remembered.wlaczone[id] !== false }),
    );
  }
  return plugins;
}

const CREATED_MAX = 200;

async function robocze(): Promise<PluginDescriptor[]> {
  const plugins: PluginDescriptor[] = [];
  for (const folder of (await foldersIn(creatorFolder())).slice(0, CREATED_MAX)) {
    const katalog = join(creatorFolder(), folder);
    if (!(await fileExists(join(katalog, 'manifest.json')))) continue;
    const report = await wczytajKatalog(katalog, { unread: true });
    const klucz = `${report.manifest?.id || folder}@dev:${folder}`;
    // Only packing and installing need a widget.
    const bledy = report.bledy.filter((message) => message !== NO_WIDGETS);
    const pusty = report.manifest?.widgets.length === 0 && bledy.length < report.bledy.length;
    plugins.push(
      opis(report, {
        klucz,
        zrodlo: 'dev',
        folder,
        ...(pusty && { pusty, bledy, ok: bledy.length === 0 }),
      }),
    );
  }
  return plugins;
}

/** None while the project's drive is silent. */
async function osadzone(projectPath: string | null): Promise<PluginDescriptor[]> {
  if (typeof projectPath !== 'string' || !PROJECT_ENDING.test(projectPath)) return [];
  return whileAnswering(projectPath, () => copiesIn(embeddedFolder(projectPath))).catch(() => []);
}

async function copiesIn(root: string): Promise<PluginDescriptor[]> {
  const plugins: PluginDescriptor[] = [];
  for (const id of await foldersIn(root, RE_ID_PLUGIN))
    for (const version of await foldersIn(join(root, id), RE_WERSJA)) {
      const report = await wczytajKatalog(join(root, id, version));
      plugins.push(opis(report, { klucz: `${id}@proj:${version}`, zrodlo: 'embedded' }));
    }
  return plugins;
}

/** Whether all that the copy inside the project brings is installed, too. */
const covers = (installed: PluginDescriptor, embedded: PluginDescriptor): boolean =>
  installed.ok &&
  installed.manifest.id === embedded.manifest.id &&
  isSameMajor(installed.manifest.version, embedded.manifest.version) &&
  Object.keys(embedded.widgets).every((id) => Object.hasOwn(installed.widgets, id));

/** One plugin may come up to three times, each with its own key. */
export async function lista(projectPath: string | null): Promise<PluginList> {
  const { dev } = await czytajStan();
  const installed = await zainstalowane();
  const created = dev ? await whileAnswering(creatorFolder(), robocze).catch(() => []) : [];
  const embedded = (await osadzone(projectPath)).filter(
    (copy) => !installed.some((plugin) => covers(plugin, copy)),
  );
  return { pluginy: [...installed, ...created, ...embedded], dev };
}
