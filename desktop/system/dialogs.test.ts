import { chmodSync, existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { chosenPaths, dialogCommands, systemDialogs, withEnding, type DialogRequest } from './dialogs';
import { openSettings } from '../settings-file';

/** The path on a drive that doesn't answer. */
const silent = vi.hoisted(() => ({ path: '' }));
vi.mock('../silent-drives', async (load) => {
  const real = await load<typeof import('../silent-drives')>();
  const givenUp = Object.assign(new Error(), { code: 'ETIMEDOUT' });
  return {
    ...real,
    folderInTime: (path: string) => (path === silent.path ? new Promise(() => {}) : real.folderInTime(path)),
    statInTime: (path: string) => (path === silent.path ? Promise.reject(givenUp) : real.statInTime(path)),
  };
});

const film = { name: 'Film | "MP4"', extensions: ['mp4', 'MOV'] };
const all = { name: 'Wszystkie', extensions: ['*'] };

test('titles and names stay what they are in every helper', () => {
  const title = '--help "$(x)" \'; exit';
  const save: DialogRequest = {
    kind: 'save',
    title,
    folder: '/f',
    defaultName: '-film.mp4',
    filters: [film, all],
  };
  const [zenity, kdialog] = dialogCommands(save, 'linux');
  expect(zenity.args).toEqual([
    '--file-selection',
    `--title=${title}`,
    '--filename=/f/-film.mp4',
    '--save',
    '--confirm-overwrite',
    '--file-filter=Film / "MP4" | *.mp4 *.MP4 *.mov *.MOV',
    '--file-filter=Wszystkie | *',
  ]);
  expect(kdialog.args.slice(0, 4)).toEqual([`--title=${title}`, '--getsavefilename', '--', '/f/-film.mp4']);

  const [powershell] = dialogCommands(save, 'win32');
  const [other] = dialogCommands({ ...save, title: 'x', defaultName: 'y' }, 'win32');
  expect(powershell.args).toEqual(other.args);
  expect(powershell.env).toMatchObject({
    DIALOG_TITLE: title,
    DIALOG_FILTER: 'Film / "MP4"|*.mp4;*.MOV|Wszystkie|*.*',
  });

  const [osascript] = dialogCommands(
    { kind: 'open', title, folder: '/f', multiple: true, filters: [film] },
    'darwin',
  );
  expect(osascript.args).toEqual(['-', 'open', title, '', 'yes', 'mp4', 'MOV']);
});

test.each([
  ['/a/film', '/a/film.mp4'],
  ['/a/film.Mp4', '/a/film.Mp4'],
  ['/a/film.mov', '/a/film.mov'],
  ['/a/wakacje v1.2', '/a/wakacje v1.2.mp4'],
  ['/a.b/film', '/a.b/film.mp4'],
])('ending of %s', (typed, path) => expect(withEnding(typed, [film])).toBe(path));

test('a filter for every file takes any ending', () => {
  expect(withEnding('/a/film', [all])).toBe('/a/film');
  expect(withEnding('/a/film.xyz', [film, all])).toBe('/a/film.xyz');
  expect(withEnding('/a/film', [film, all])).toBe('/a/film.mp4');
});

test('the answer is one path a line', () => {
  expect(chosenPaths('/a/1.mp4\n/a/2\n3.mp4\n')).toEqual(['/a/1.mp4', '/a/2\n3.mp4']);
  expect(chosenPaths('C:\\a\\1.mp4\r\n\\\\nas\\2.mp4\r\n')).toEqual(['C:\\a\\1.mp4', '\\\\nas\\2.mp4']);
  expect(chosenPaths('')).toEqual([]);
});

// A helper program of the test's own stands for zenity.
const onLinux = test.runIf(process.platform === 'linux');
let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'tavelo-dialogs-'));
  vi.stubEnv('PATH', folder);
});
afterEach(() => {
  vi.unstubAllEnvs();
  silent.path = '';
  rmSync(folder, { recursive: true });
});
const settings = () => openSettings(join(folder, 'settings.json'));
const helper = (name: string, script: string) => {
  writeFileSync(join(folder, name), `#!/bin/sh\n${script}\n`);
  chmodSync(join(folder, name), 0o755);
};

onLinux(
  'a cancelled dialog answers nothing; without a helper program the dialogs say what to install',
  async () => {
    const { open, save, folder: pickFolder } = systemDialogs(() => 'install zenity', settings());
    const request = { title: 'x', filters: [film], multiple: true, defaultName: 'film.mp4' };
    await expect(open(request)).rejects.toThrow('install zenity');
    helper('kdialog', 'echo /from/kdialog');
    expect(await pickFolder(request)).toBe('/from/kdialog');
    helper('zenity', 'exit 1');
    expect([await open(request), await save(request), await pickFolder(request)]).toEqual([[], null, null]);
  },
);

onLinux('a dialog that fails is no cancelled one', async () => {
  const { save } = systemDialogs(String, settings());
  helper('zenity', 'exit 255');
  const request = { title: 'x', filters: [film], defaultName: 'film.mp4' };
  await expect(save(request)).rejects.toThrow('zenity (255)');
  helper('kdialog', 'echo /from/kdialog.mp4');
  expect(await save(request)).toBe('/from/kdialog.mp4');
});

onLinux('a file that exists under the completed name is not replaced unasked', async () => {
  const typed = join(folder, 'film');
  const log = join(folder, 'log');
  writeFileSync(`${typed}.mp4`, 'old film');
  // The user types a name without ending; shown the whole name, they choose another one.
  helper('zenity', `echo "$*" >> ${log}; case "$*" in *film.mp4*) echo ${typed}2;; *) echo ${typed};; esac`);
  const save = () => systemDialogs(String, settings()).save({ title: 'x', defaultName: '', filters: [film] });
  expect(await save()).toBe(`${typed}2.mp4`);
  expect(existsSync(`${typed}2.mp4`)).toBe(false);
  expect(readFileSync(log, 'utf8').trim().split('\n')).toHaveLength(2);
  // It may be there.
  rmSync(`${typed}.mp4`);
  silent.path = `${typed}.mp4`;
  expect(await save()).toBe(`${typed}2.mp4`);
});

onLinux('the next start begins in the folder of the last file, if it is still there', async () => {
  const log = join(folder, 'log');
  const films = join(folder, 'films');
  mkdirSync(films);
  helper('zenity', `echo "$*" >> ${log}; echo ${films}/1.mp4`);
  const path = join(folder, 'settings.json');
  const open = async (): Promise<string> => {
    const kept = openSettings(path);
    await systemDialogs(String, kept).open({ title: 'x', filters: [film], multiple: false });
    await kept.flush();
    return readFileSync(log, 'utf8').trim().split('\n').at(-1)!;
  };
  expect(await open()).not.toContain(films);
  expect(await open()).toContain(`${films}/`);
  silent.path = films;
  expect(await open()).not.toContain(films);
  silent.path = '';
  rmSync(films, { recursive: true });
  expect(await open()).not.toContain(films);
});
