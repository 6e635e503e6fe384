import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { WidgetDefinition } from '../../../common/bridge';
import { SILENCE_MS } from '../../../desktop/silent-drives';
import type { LocalServer, Shell } from '../../../desktop/types';
import { scriptedDialogs } from '../../../tests/scripted-dialogs';
import { state } from '../../state';
import { sprawdzPlik } from '../install';
import { pluginRequests as requests, startPlugins } from '../requests';
import { obserwuj } from './watch';

const drive = vi.hoisted(() => ({ awake: Promise.resolve(), wakeUp: () => {} }));
vi.mock('node:fs/promises', async (load) => {
  const real = await load<typeof import('node:fs/promises')>();
  const asked = <A extends unknown[], R>(ask: (...args: A) => Promise<R>) =>
    (async (...args: A) => {
      if (String(args[0]).startsWith(plugins)) await drive.awake;
      return ask(...args);
    }) as never;
  return { ...real, lstat: asked(real.lstat), mkdir: asked(real.mkdir), readdir: asked(real.readdir) };
});

let folder = '';
let plugins = '';
let hasBin = true;
const saved: (string | null)[] = [];

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'tavelo-creator-'));
  state.dataFolder = join(folder, 'data');
  state.documentsFolder = join(folder, 'documents');
  plugins = join(state.documentsFolder, 'Tavelo/Plugins');
  mkdirSync(state.dataFolder);
  mkdirSync(join(folder, 'bin'));
  hasBin = true;
  state.dialogs = scriptedDialogs({ open: [], save: saved, folder: [] });
  state.shell = {
    showItem: vi.fn(),
    async trash(path: string) {
      if (!hasBin) throw new Error('There is no bin');
      renameSync(path, join(folder, 'bin', path.split('/').at(-1)!));
    },
  } as Partial<Shell> as Shell;
  await requests['plugins.setCreatorMode'](true);
});
afterEach(async () => {
  vi.useRealTimers();
  drive.wakeUp();
  await requests['plugins.setCreatorMode'](false);
  rmSync(folder, { recursive: true });
});

const create = (name: string, more = {}) => requests['plugins.create']({ name, author: 'A', ...more });
const list = async () => (await requests['plugins.list'](null)).pluginy;
const manifestOf = (name: string) => JSON.parse(readFileSync(join(plugins, name, 'manifest.json'), 'utf8'));

const widget = (fields = {}) =>
  ({ id: 'w', layers: [{ id: 'a', clip: { type: 'shape' } }], ...fields }) as unknown as WidgetDefinition;
const save = (name: string, fields = {}, assets: { src: string; as: string }[] = []) =>
  requests['plugins.saveWidget']({ folder: name, widget: widget(fields), assets });

test('each new plugin has a folder and an id of its own', async () => {
  expect(await create('Mój plugin')).toEqual({ ok: true, folder: 'Moj plugin', id: 'moje.moj-plugin' });
  expect(await create('Mój plugin')).toEqual({ ok: true, folder: 'Moj plugin 2', id: 'moje.moj-plugin-2' });
  expect(await create('???')).toEqual({ ok: true, folder: 'Plugin', id: 'moje.plugin' });
  expect(await create('../Łódź/..')).toMatchObject({ folder: 'Lodz', id: 'moje.lodz' });
  expect(await create('x', { id: 'PL.Me' })).toMatchObject({ id: 'pl.me' });
  expect(await create('con')).toEqual({ ok: false, blad: 'nazwa' });
  expect(await create(`${'a'.repeat(49)} b`)).toMatchObject({ folder: 'a'.repeat(49) });
  expect((await list()).every(({ ok, pusty }) => ok && pusty)).toBe(true);
});

test('a widget is saved with its files, and only when it is right', async () => {
  await create('P');
  const picture = join(folder, 'a.png');
  const sound = join(folder, 'a.wav');
  writeFileSync(picture, 'picture');
  writeFileSync(sound, 'sound');
  const image = { layers: [{ id: 'a', clip: { type: 'image' }, asset: 'assets/img/a.png' }], custom: 5 };

  expect(await save('P', image)).toMatchObject({ ok: false, bledy: [expect.stringContaining('layers[0]')] });
  const refused = [
    { src: sound, as: 'assets/a.mp3' },
    { src: picture, as: 'assets/../../a.png' },
    { src: join(folder, 'none.png'), as: 'assets/a.png' },
  ].map(async (asset) => (await save('P', {}, [asset])) as { bledy: string[] });
  expect((await Promise.all(refused)).map(({ bledy }) => bledy[0])).toEqual([
    `rozszerzenie: ${sound}`,
    'zły plik zasobu: assets/../../a.png',
    `brak pliku: ${join(folder, 'none.png')}`,
  ]);
  expect(await save('../P')).toEqual({ ok: false, bledy: ['brak pluginu roboczego'] });
  expect(manifestOf('P').widgets).toEqual([]);

  expect(await save('P', image, [{ src: picture, as: 'assets/img/a.png' }])).toEqual({ ok: true });
  const copy = join(plugins, 'P/assets/img/a.png');
  expect(await save('P', image, [{ src: copy, as: 'assets/img/a.png' }])).toEqual({ ok: true });
  expect(readFileSync(copy, 'utf8')).toBe('picture');
  expect(JSON.parse(readFileSync(join(plugins, 'P/widgets/w.json'), 'utf8'))).toEqual(widget(image));
  expect(await list()).toMatchObject([{ klucz: 'moje.p@dev:P', ok: true, widgets: { w: { id: 'w' } } }]);
});

test('what text editors leave behind breaks no plugin, but a stray file does', async () => {
  await create('P');
  await save('P');
  for (const name of ['manifest.json~', 'widgets/w.json.bak', '.swp', 'Thumbs.db'])
    writeFileSync(join(plugins, 'P', name), '');
  expect(await list()).toMatchObject([{ ok: true }]);
  writeFileSync(join(plugins, 'P/notes.txt'), '');
  expect(await list()).toMatchObject([{ bledy: ['niedozwolony plik: notes.txt'] }]);
});

test('deleted work goes to the bin', async () => {
  await create('P');
  await save('P');
  expect(await requests['plugins.deleteWidget']({ folder: 'P', id: 'w' })).toEqual({ ok: true, kosz: true });
  expect(readdirSync(join(folder, 'bin'))).toEqual(['w.json']);
  expect(await list()).toMatchObject([{ ok: true, pusty: true }]);

  hasBin = false;
  await save('P');
  expect(await requests['plugins.deleteWidget']({ folder: 'P', id: 'w' })).toEqual({ ok: true, kosz: false });
  expect(await requests['plugins.removeCreated']('P')).toEqual({ ok: false, blad: 'kosz' });
  expect(existsSync(join(plugins, 'P/manifest.json'))).toBe(true);
  hasBin = true;
  expect(await requests['plugins.removeCreated']('P')).toEqual({ ok: true });
  expect(await requests['plugins.openFolder']('moje.p@dev:P')).toBe(false);
});

test('a new name leaves the translated ones alone', async () => {
  const set = (dane: object) =>
    requests['plugins.setManifest']({ folder: 'P', dane: { lang: 'en', ...dane } });
  await create('P', { names: { en: 'My widgets', pl: 'Moje widżety' } });
  expect(await set({ author: ' B ', version: 'x' })).toEqual({ ok: true });
  expect(manifestOf('P')).toMatchObject({
    author: 'B',
    version: '1.0.0',
    name: { pl: 'Moje widżety', en: 'My widgets' },
  });
  await set({ name: 'Signs', description: '' });
  expect(manifestOf('P')).toMatchObject({ name: { pl: 'Signs' }, description: { pl: '' } });
  writeFileSync(
    join(plugins, 'P/manifest.json'),
    JSON.stringify({ ...manifestOf('P'), name: { pl: 'Znaki', es: 'Señales' }, extra: 1 }),
  );
  await set({ name: 'Signs' });
  expect(manifestOf('P')).toMatchObject({ name: { pl: 'Znaki', en: 'Signs', es: 'Señales' }, extra: 1 });
});

test('a script is made once and only shown', async () => {
  await create('P');
  const make = (file: string) => requests['plugins.createLogic']({ folder: 'P', file });
  const path = join(plugins, 'P/logic/a.js');
  expect(await make('logic/a.js')).toEqual({ ok: true });
  expect(readFileSync(path, 'utf8')).toContain('export default {');
  writeFileSync(path, 'mine');
  expect(await make('logic/a.js')).toEqual({ ok: true });
  expect(readFileSync(path, 'utf8')).toBe('mine');
  expect(state.shell!.showItem).toHaveBeenCalledWith(path);
  expect(await make('logic/../../a.js')).toEqual({ ok: false });
});

test('what was packed can be installed', async () => {
  await create('P');
  const pack = () => requests['plugins.pack']('P');
  expect(await pack()).toMatchObject({ ok: false, bledy: [expect.stringContaining('manifest.widgets')] });
  await save('P');
  writeFileSync(join(plugins, 'P/signature.json'), 'old');
  saved.push(null, join(folder, 'p.tvlplugin'));
  expect(await pack()).toEqual({ ok: false, anulowano: true });
  expect(await pack()).toEqual({ ok: true, plik: join(folder, 'p.tvlplugin') });
  expect(await sprawdzPlik(join(folder, 'p.tvlplugin'))).toMatchObject({
    ok: true,
    podpis: { stan: 'brak' },
  });

  writeFileSync(join(plugins, 'P/assets/a.png'), Buffer.alloc(50 * 1024 ** 2 + 1));
  expect(await pack()).toEqual({ ok: false, bledy: ['plik za duży: assets/a.png'] });
});

test('the editor hears of changes by other programs, also after the next start', async () => {
  await create('P');
  await save('P');
  await obserwuj(false);
  const push = vi.fn();
  state.server = { push } as Partial<LocalServer> as LocalServer;
  const stop = startPlugins();
  const file = join(plugins, 'P/widgets/w.json');
  const hears = async (change: () => void) => {
    push.mockClear();
    change();
    await vi.waitFor(() => expect(push).toHaveBeenCalledWith('pluginsChanged', undefined), 3000);
  };
  const write = () => writeFileSync(file, '{}');
  // Watching begins at some moment after the start. Longer than the pause after which a change is told.
  await vi.waitFor(
    () => {
      write();
      expect(push).toHaveBeenCalled();
    },
    { interval: 600 },
  );
  // As many text editors save.
  await hears(() => {
    writeFileSync(`${file}~`, '{}');
    renameSync(`${file}~`, file);
  });
  await hears(write);
  await hears(write);
  await stop();
  state.server = null;
});

test('where their drive is silent, other plugins and the end of the program do not wait for them', async () => {
  await create('P');
  await obserwuj(false);
  drive.awake = new Promise((answer) => (drive.wakeUp = answer));
  vi.useFakeTimers();
  const answers = Promise.allSettled([create('Q'), list(), startPlugins()()]);
  let answered: Awaited<typeof answers> | undefined;
  void answers.then((all) => (answered = all));
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(SILENCE_MS);
    expect(answered).toBeDefined();
  });
  expect(answered).toMatchObject([{ status: 'rejected' }, { value: [] }, { status: 'fulfilled' }]);
});
