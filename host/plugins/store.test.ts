import { generateKeyPairSync } from 'node:crypto';
import {
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { PluginReport } from '../../common/bridge';
import { ID, pluginFiles, pluginPackage } from '../../tests/plugins/package';
import { writeFileSafely } from '../../desktop/safe-write';
import { whileAnswering } from '../../desktop/silent-drives';
import * as keepMedia from '../projects/keep-media';
import { state } from '../state';
import { osadz, plikDzwieku } from './embed';
import { cancelInstall, setEnabled, sprawdzPlik, usun, zainstaluj } from './install';
import { lista } from './list';
import { podpisz } from './package/signature';
import { zapisz } from './package/zip';

vi.mock('../projects/keep-media', { spy: true });
vi.mock('../../desktop/safe-write', { spy: true });
vi.mock('../../desktop/silent-drives', { spy: true });

let folder = '';
let store = '';
let project = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'tavelo-plugins-'));
  state.dataFolder = join(folder, 'data');
  state.documentsFolder = join(folder, 'documents');
  store = join(state.dataFolder, 'plugins');
  project = join(folder, 'film.ludra');
  mkdirSync(state.dataFolder);
  writeFileSync(project, '{}');
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true });
});

const inspect = async (...changes: Parameters<typeof pluginPackage>): Promise<PluginReport> => {
  const path = join(folder, 'a.tvlplugin');
  writeFileSync(path, pluginPackage(...changes));
  return (await sprawdzPlik(path)) as PluginReport;
};
const install = async (...changes: Parameters<typeof pluginPackage>) =>
  zainstaluj((await inspect(...changes)).token);

const keys = async (path: string | null = null) => (await lista(path)).pluginy.map(({ klucz }) => klucz);
const versions = () => readdirSync(join(store, ID));

test('a package is shown, installed once, replaced and removed', async () => {
  const report = await inspect();
  expect(report).toMatchObject({
    ok: true,
    widgets: [{ id: 'name', icon: '🪪' }],
    plikow: 4,
    podpis: { stan: 'brak' },
    obecnaWersja: null,
    starsza: false,
  });
  expect(await zainstaluj(report.token)).toEqual({ ok: true, id: ID, version: '1.0.0' });
  const refused = { ok: false, blad: 'paczka nie przeszła sprawdzenia' };
  expect(await zainstaluj(report.token)).toEqual(refused);
  const cancelled = await inspect();
  cancelInstall(cancelled.token);
  expect(await zainstaluj(cancelled.token)).toEqual(refused);

  expect(await setEnabled({ id: ID, on: false })).toBe(true);
  expect((await lista(null)).pluginy).toMatchObject([{ klucz: ID, ok: true, wlaczony: false }]);
  await install({ version: '1.10.0' });
  expect(versions()).toEqual(['1.10.0']);
  expect((await lista(null)).pluginy).toMatchObject([{ wlaczony: true }]);
  expect(await inspect({ version: '1.9.0' })).toMatchObject({ obecnaWersja: '1.10.0', starsza: true });

  expect(await usun(ID)).toBe(true);
  expect(await usun('../plugins.json')).toBe(false);
  expect(readdirSync(store)).toEqual([]);
});

test('a package that fails its check is shown, and never installed', async () => {
  const report = await inspect({ id: '../../x' }, { 'run.exe': '' });
  expect(report).toMatchObject({ ok: false, bledy: ['niedozwolony plik: run.exe', expect.any(String)] });
  expect(await zainstaluj(report.token)).toMatchObject({ ok: false });
  expect(existsSync(store)).toBe(false);
});

test('who signed a package is remembered; without the key of the gallery nobody did', async () => {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const signed = podpisz(
    pluginFiles(),
    privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    'Gallery',
  );
  const path = join(folder, 'signed.tvlplugin');
  writeFileSync(path, zapisz(signed));
  expect(await sprawdzPlik(path)).toMatchObject({ ok: true, podpis: { stan: 'brak' } });

  vi.stubEnv('VITE_GALLERY_KEY', publicKey.export({ type: 'spki', format: 'der' }).toString('base64'));
  const { token } = await sprawdzPlik(path);
  await zainstaluj(token!);
  expect((await lista(null)).pluginy).toMatchObject([
    { ok: true, podpis: { stan: 'ok', signer: 'Gallery' } },
  ]);
  // An unsigned version must not get the badge of this one.
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.mocked(writeFileSafely).mockRejectedValueOnce(new Error('disk full'));
  state.currentLang = 'en';
  const refused = { ok: false, blad: "plugins.json can't be written" };
  expect([await install({ version: '2.0.0' }), versions()]).toEqual([refused, ['1.0.0']]);
  state.currentLang = 'pl';
  writeFileSync(path, zapisz(signed.set('README.md', Buffer.from('new'))));
  expect(await sprawdzPlik(path)).toMatchObject({ ok: false, podpis: { stan: 'zly' } });
  vi.unstubAllEnvs();
});

test('what is no package is refused before it is read', async () => {
  const path = (name: string, content = '') => {
    writeFileSync(join(folder, name), content);
    return join(folder, name);
  };
  mkdirSync(join(folder, 'folder.tvlplugin'));
  const reasons = [
    path('a.zip'),
    join(folder, 'none.tvlplugin'),
    join(folder, 'folder.tvlplugin'),
    path('b.tvlplugin', 'x'),
  ].map(async (one) => (await sprawdzPlik(one)).bledy[0]);
  expect(await Promise.all(reasons)).toEqual([
    'format',
    'brak pliku',
    'brak pliku',
    'zip: format za krótkie na ZIP',
  ]);
});

test('the installed plugin survives a failed replacement and one that was killed', async () => {
  await install();
  // Stands where the new version would grow.
  const blocked = join(store, `.tmp-new-${ID}`);
  writeFileSync(blocked, '');
  expect(await install({ version: '2.0.0' })).toMatchObject({ ok: false });
  expect(versions()).toEqual(['1.0.0']);
  rmSync(blocked);

  renameSync(join(store, ID), join(store, `.tmp-old-${ID}`));
  mkdirSync(blocked);
  expect(await keys()).toEqual([ID]);
  expect(readdirSync(store)).toEqual([ID]);
});

test('what could not be stored is no success', async () => {
  await install();
  vi.spyOn(console, 'warn').mockReturnValue();
  rmSync(join(state.dataFolder, 'plugins.json'));
  mkdirSync(join(state.dataFolder, 'plugins.json'));
  expect(await setEnabled({ id: ID, on: false })).toBe(false);
});

test('a folder keeps its own name, whatever its manifest says, and shows no links', async () => {
  await install();
  const other = join(store, 'com.example.other');
  cpSync(join(store, ID), other, { recursive: true });
  mkdirSync(join(other, '1.0.0/assets'));
  symlinkSync('/etc/hostname', join(other, '1.0.0/assets/a.png'));
  writeFileSync(join(other, '1.0.0/assets/b.png'), '');
  const { pluginy } = await lista(null);
  expect(pluginy.find(({ klucz }) => klucz === 'com.example.other')).toMatchObject({
    ok: false,
    bledy: ['folder nie zgadza się z manifestem'],
    sciezki: { 'assets/b.png': join(other, '1.0.0/assets/b.png') },
  });
  expect(pluginy.find(({ klucz }) => klucz === ID)).toMatchObject({ ok: true });
});

test('projects carry the plugins that they use, once', async () => {
  await install();
  await keys();
  const embed = () => osadz({ projectPath: project, lista: [{ klucz: ID }, { klucz: 'unknown' }] });
  expect(await embed()).toEqual({ ok: true, osadzone: [ID] });
  const copy = join(folder, 'film_media/plugins', ID, '1.0.0');
  expect(existsSync(join(copy, 'widgets/name.json'))).toBe(true);
  writeFileSync(join(copy, 'README.txt'), 'mine');
  expect(await embed()).toEqual({ ok: true, osadzone: [ID] });
  expect(readFileSync(join(copy, 'README.txt'), 'utf8')).toBe('mine');

  // The installed one has all of it.
  expect(await keys(project)).toEqual([ID]);
  await install(
    { version: '1.3.0', widgets: ['other'] },
    {
      'widgets/name.json': null,
      'widgets/other.json': '{ "id": "other", "layers": [{ "id": "a", "clip": { "type": "shape" } }] }',
    },
  );
  expect(await keys(project)).toEqual([ID, `${ID}@proj:1.0.0`]);
  vi.mocked(whileAnswering).mockRejectedValueOnce(new Error('The drive is silent'));
  expect(await keys(project)).toEqual([ID]);
  await install({ version: '1.4.0' });
  await setEnabled({ id: ID, on: false });
  expect(await keys(project)).toEqual([ID]);
  await install({ version: '2.0.0' });
  expect(await keys(project)).toEqual([ID, `${ID}@proj:1.0.0`]);

  await install({ version: '3.0.0', embeddable: false });
  await keys();
  expect(await embed()).toEqual({ ok: true, osadzone: [] });
  expect(await osadz({ projectPath: join(folder, 'none.ludra'), lista: [] })).toEqual({ ok: false });
});

test('projects also carry a plugin whose manifest begins with a mark of the byte order', async () => {
  await install({}, { 'manifest.json': `\ufeff${pluginFiles().get('manifest.json')}` });
  await keys();
  expect(await osadz({ projectPath: project, lista: [{ klucz: ID }] })).toEqual({ ok: true, osadzone: [ID] });
});

test('half a copy is none', async () => {
  await install();
  await keys();
  vi.spyOn(console, 'warn').mockReturnValue();
  const { copyWhole: copy } = await vi.importActual<typeof keepMedia>('../projects/keep-media');
  vi.mocked(keepMedia.copyWhole).mockImplementation(async (from, to) => {
    if (from.endsWith('name.json')) throw new Error('The disk is full');
    await copy(from, to);
  });
  const embed = () => osadz({ projectPath: project, lista: [{ klucz: ID }] });
  expect(await embed()).toEqual({ ok: true, osadzone: [] });
  expect(readdirSync(join(folder, 'film_media/plugins', ID))).toEqual([]);
  vi.mocked(keepMedia.copyWhole).mockReset();
  expect(await embed()).toEqual({ ok: true, osadzone: [ID] });
});

test('a sound becomes one file beside the project', async () => {
  await install({}, { 'assets/a/b.mp3': 'sound', 'assets/c.png': '' });
  await keys();
  const sound = (rel: string, projectPath: string | null = project, klucz = ID) =>
    plikDzwieku({ klucz, rel, projectPath });
  const path = await sound('assets/a/b.mp3');
  expect(path).toMatch(/film_media\/plugin-[\da-f]{8}-b\.mp3$/);
  expect(readFileSync(path!, 'utf8')).toBe('sound');
  expect(await sound('assets/a/b.mp3')).toBe(path);
  expect(await sound('assets/a/b.mp3', null)).toContain(join(state.dataFolder, 'recordings'));
  for (const rel of ['assets/c.png', 'assets/../assets/a/b.mp3', 'assets/none.mp3'])
    expect(await sound(rel)).toBeNull();
  expect(await sound('assets/a/b.mp3', project, 'unknown')).toBeNull();
});
