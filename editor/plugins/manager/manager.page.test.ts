import { beforeEach, expect, test, vi } from 'vitest';
import { all, find, texts } from '../../../tests/page/panel';
import { widget } from '../../../tests/plugins/widget';
import type { HostApi, PluginApi, PluginDescriptor } from '../../../common/bridge';
import { attachPicture } from '../../library/looks/tile-picture';
import { S } from '../../model/s';
import { Plugins } from '../plugins';
import { PLogic } from '../sandbox/logic';
import { followLog } from './console';
import { newDevPlugin, devSettingsDialog, setDevMode } from './created';
import { _uzyciaRoboczego } from './delete-created';
import installDialog from './install-dialog.html?raw';
import { installFromPath } from './install';
import { openManager } from './manager';
import pluginsDialog from './plugins-dialog.html?raw';

const host = vi.hoisted(() => ({
  confirmLoss: vi.fn<HostApi['confirmLoss']>(),
  plugins: {
    list: vi.fn<PluginApi['list']>(),
    inspect: vi.fn<PluginApi['inspect']>(),
    install: vi.fn<PluginApi['install']>(),
    cancelInstall: vi.fn<PluginApi['cancelInstall']>(),
    create: vi.fn<PluginApi['create']>(),
    setManifest: vi.fn<PluginApi['setManifest']>(),
    setCreatorMode: vi.fn<PluginApi['setCreatorMode']>(),
    setEnabled: vi.fn<PluginApi['setEnabled']>(),
    remove: vi.fn<PluginApi['remove']>(),
  },
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

const MARKUP = '<img src=x onerror=alert(1)>';
const named = { id: 'pl.x', version: '1.0.0', name: { pl: 'Rower', en: 'Bike', es: 'Bici' }, author: 'Ada' };

const made = (changes: Partial<PluginDescriptor> = {}): PluginDescriptor => ({
  klucz: 'pl.x@dev:Bike',
  zrodlo: 'dev',
  folder: 'Bike',
  ok: true,
  bledy: [],
  ostrzezenia: [],
  manifest: { ...named, widgets: ['board'] },
  widgets: { board: widget({ id: 'board' }) },
  tlumaczenia: {},
  logika: {},
  pusty: false,
  sciezki: {},
  podpis: { stan: 'brak' },
  wlaczony: true,
  ...changes,
});

function offerPackages(): void {
  host.plugins.inspect.mockImplementation(async (path) => ({
    token: path,
    ok: true,
    bledy: [],
    ostrzezenia: [],
    manifest: { ...named, name: { en: '@title' }, description: { en: '@title' } },
    podpis: { stan: 'ok', signer: MARKUP },
    widgets: [{ id: 'a', name: { en: '@title' }, icon: '🧩' }],
    tlumaczenia: { en: { title: MARKUP } },
    rozmiar: 1,
    plikow: 1,
    obecnaWersja: null,
    starsza: false,
  }));
  host.plugins.install.mockResolvedValue({ ok: true, id: 'pl.x', version: '1.0.0' });
}

const pressOk = () => find('.modal.open:last-of-type .modal-foot .primary').click();

beforeEach(() => {
  document.body.innerHTML = `${pluginsDialog}${installDialog}<p id="toast"></p>`;
  S.newProject();
  for (const request of Object.values(host.plugins)) request.mockReset();
  host.plugins.list.mockResolvedValue({ pluginy: [], dev: true });
});

test('of two packages each is asked about by itself, and signed by whom only the program says', async () => {
  offerPackages();
  const answers = [installFromPath('first'), installFromPath('second')];
  await vi.waitFor(() => expect(texts('#pluginInstallBody strong')).toEqual([MARKUP]));
  expect(texts('#pluginInstallBody :is(.plugin-head + p, .plugin-widget)')).toEqual([MARKUP, `🧩 ${MARKUP}`]);
  expect([texts('.plugin-note.good'), all('#pluginInstallBody img')]).toEqual([
    ['✔ Signed by: Tavelo. The content has not been changed since signing.'],
    [],
  ]);
  pressOk();
  await answers[0];
  await vi.waitFor(() => expect(find('#pluginInstallModal').className).toContain('open'));
  find('#pluginInstallCancel').click();
  expect(await Promise.all(answers)).toEqual([true, false]);
  expect([host.plugins.install.mock.calls, host.plugins.cancelInstall.mock.calls]).toEqual([
    [['first']],
    [['second']],
  ]);
});

test('after an installation the tiles’ pictures are drawn anew: the same version may look different', async () => {
  const draw = vi.fn<() => void>();
  const drawTile = () =>
    attachPicture(document.body, 'pl.x/a', '1.0.0', { width: 9, height: 9, sharpness: 1, draw });
  drawTile();
  await vi.waitFor(() => expect(draw).toHaveBeenCalledTimes(1));
  offerPackages();
  const answer = installFromPath('again');
  await vi.waitFor(() => expect(find('#pluginInstallModal').className).toContain('open'));
  pressOk();
  await answer;
  drawTile();
  await vi.waitFor(() => expect(draw).toHaveBeenCalledTimes(2));
});

test('what is no package can’t be installed', async () => {
  host.plugins.inspect.mockResolvedValue({ ok: false, bledy: ['format'] });
  const answer = installFromPath('film.txt');
  await vi.waitFor(() => expect(texts('#pluginInstallBody li')).toHaveLength(1));
  expect(find<HTMLButtonElement>('#pluginInstallOk').disabled).toBe(true);
  find('#pluginInstallClose').click();
  expect([await answer, host.plugins.cancelInstall.mock.calls]).toEqual([false, []]);
});

test('the texts of a plugin stand in its row as they are written', () => {
  const broken = {
    ok: false,
    bledy: ['api', MARKUP],
    manifest: { ...named, name: { en: MARKUP }, author: MARKUP },
  };
  Plugins.list = [made({ ...broken, zrodlo: 'installed' })];
  openManager();
  expect([texts('#pluginsList strong'), texts('#pluginsList .error'), all('#pluginsList img')]).toEqual([
    [MARKUP],
    [`The plugin needs a newer Tavelo (newer plugin API). · ${MARKUP}`],
    [],
  ]);
});

test('a damaged plugin is removed itself, and not the one whose name it bears', async () => {
  host.plugins.setEnabled.mockResolvedValue(true);
  host.plugins.remove.mockResolvedValue(true);
  host.confirmLoss.mockResolvedValue(true);
  Plugins.list = [made({ klucz: 'pl.broken', zrodlo: 'installed', ok: false })];
  openManager();
  find('#pluginsList input').click();
  find('#pluginsList .danger').click();
  await vi.waitFor(() => expect(host.plugins.remove).toHaveBeenCalledWith('pl.broken'));
  expect(host.plugins.setEnabled).toHaveBeenCalledWith({ id: 'pl.broken', on: false });
});

test('only clips that would lose their widget count as its uses, and nothing takes it away unasked', async () => {
  const [mine, installed] = [made(), made({ klucz: 'pl.x', zrodlo: 'installed', folder: null })];
  const clip = (version: string) => ({
    ...S.makeClip(null, 0, 1),
    type: 'pwidget' as const,
    pw: { plugin: 'pl.x', version, widget: 'board', params: {} },
  });
  S.project.tracks[0].clips = [clip('1.0.0'), clip('2.0.0')];
  Plugins.list = [mine, installed];
  expect([_uzyciaRoboczego(mine), _uzyciaRoboczego(mine, 'board')]).toEqual([1, 1]);
  Plugins.list = [mine];
  // While a widget is being made, the film waits for it.
  S.setAside({ ...S.project, tracks: [] });
  expect([_uzyciaRoboczego(mine), _uzyciaRoboczego(mine, 'other')]).toEqual([2, 0]);
  S.bringBack();
  host.confirmLoss.mockResolvedValueOnce(false);
  await setDevMode(false);
  expect(host.confirmLoss.mock.lastCall![0]).toContain('uses working widgets (2 ×)');
  expect(host.plugins.setCreatorMode).not.toHaveBeenCalled();
});

test('a new plugin is called as usual in every language; what was typed outlives a refusal', async () => {
  host.plugins.create.mockRejectedValueOnce(new Error('disk full'));
  newDevPlugin();
  const author = all('.modal.open input')[1] as HTMLInputElement;
  author.value = 'Ada';
  pressOk();
  await vi.waitFor(() => expect(find('#toast').textContent).toBe('Could not create the plugin'));
  host.plugins.create.mockResolvedValueOnce({ ok: true, folder: 'Bike', id: 'pl.x' });
  Plugins.devMode = true;
  pressOk();
  await vi.waitFor(() => expect(all('.modal.open')).toEqual([]));
  const names = { pl: 'Moje widżety', en: 'My widgets', es: 'Mis widgets' };
  expect(host.plugins.create.mock.lastCall).toEqual([{ name: 'My widgets', author: 'Ada', names }]);
});

test('a new plugin that can’t be shown is not made twice', async () => {
  host.plugins.create.mockResolvedValueOnce({ ok: true, folder: 'Bike', id: 'pl.x' });
  host.plugins.setCreatorMode.mockRejectedValueOnce(new Error('read-only'));
  host.plugins.list.mockResolvedValue({ pluginy: [], dev: false });
  Plugins.devMode = false;
  newDevPlugin();
  pressOk();
  await vi.waitFor(() => expect(all('.modal.open')).toEqual([]));
  expect(find('#toast').textContent).toBe('Could not save');
});

test('another author leaves the names in all their languages', async () => {
  host.plugins.setManifest.mockResolvedValue({ ok: true });
  devSettingsDialog(made());
  const [name, author] = all('.modal.open input') as HTMLInputElement[];
  expect(name.value).toBe('Bike');
  author.value = 'Eve';
  pressOk();
  await vi.waitFor(() => expect(all('.modal.open')).toEqual([]));
  expect(host.plugins.setManifest.mock.lastCall).toEqual([
    { folder: 'Bike', dane: { author: 'Eve', version: '1.0.0', license: '', lang: 'en' } },
  ]);
});

test('the open window follows what logic writes to its console', async () => {
  Plugins.devMode = true;
  openManager();
  for (const line of ['one', 'two']) {
    PLogic._log('pl.x', line);
    followLog();
  }
  await vi.waitFor(() =>
    expect(texts('#pluginsConsole div')).toEqual([
      expect.stringMatching(/\[pl\.x\] one$/),
      expect.stringMatching(/two$/),
    ]),
  );
});
