import { mkdir, mkdtemp, readdir, readFile, rm, stat, symlink, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SILENT, whileAnswering } from '../../desktop/silent-drives';
import type { FileDialogs } from '../../desktop/types';
import { gatherMedia } from './gather-media';
import { projectChanged } from './known-projects';
import { openProject, openProjectPath, saveProject } from './project-files';
import { recoverySave } from './recovery';
import { saveRecording } from './save-recording';
import { state } from '../state';
import { whileUnchanged } from '../files/work-file';

vi.mock('../../desktop/silent-drives', { spy: true });

let folder: string;
const at = (name: string): string => join(folder, name);
const files = (name: string): Promise<string[]> => readdir(at(name));

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'tavelo-projects-'));
  state.dataFolder = at('data');
  state.TEMP_DIR = at('data/temp');
  await mkdir(at('data/recordings'), { recursive: true });
  await mkdir(state.TEMP_DIR);
  await mkdir(at('films'));
});
afterEach(() => rm(folder, { recursive: true, force: true }));

test('a project file is written whole, only under its ending, and read back', async () => {
  const path = at('TRIP.LUDRA');
  expect(await saveProject(path, 'ą')).toBe(path);
  expect(await openProjectPath(path)).toEqual({ filePath: path, json: 'ą' });
  await writeFile(path, '\u{feff}{}');
  expect((await openProjectPath(path))?.json).toBe('{}');
  await saveProject(path, 'ą');
  await expect(saveProject(at('a.json'), 'x')).rejects.toThrow(/tylko pliki \.ludra$/);
  await expect(saveProject('a.ludra', 'x')).rejects.toThrow();
  await expect(saveProject(at('gone/a.ludra'), 'x')).rejects.toThrow('Folder już nie istnieje');
  await expect(saveProject(at('data/temp/a.ludra'), 'x')).rejects.toThrow();
  expect(await openProjectPath(at('gone.ludra'))).toBeNull();
  expect(await openProjectPath(at('films'))).toBeNull();
  expect(await files('.')).toEqual(['TRIP.LUDRA', 'data', 'films']);

  const dialogs = { open: vi.fn<FileDialogs['open']>(), save: vi.fn<FileDialogs['save']>() };
  state.dialogs = dialogs as unknown as FileDialogs;
  dialogs.open.mockResolvedValueOnce([path]).mockResolvedValue([]);
  dialogs.save.mockResolvedValue(null);
  expect((await openProject())?.json).toBe('ą');
  expect([await openProject(), await saveProject(null, 'x')]).toEqual([null, null]);
  expect(dialogs.save).toHaveBeenCalledWith(expect.objectContaining({ defaultName: 'projekt.ludra' }));
});

test('what the program made moves beside the project, other files are copied when asked, nothing is replaced', async () => {
  const project = at('Trip.ludra');
  const put = async (name: string, text = 'film'): Promise<string> => {
    await writeFile(at(name), text);
    return at(name);
  };
  await put('Trip.ludra', '{}');
  await mkdir(at('Trip_media'));
  await put('Trip_media/voice.webm', 'earlier');
  const asked: [id: string, path: string, copy: boolean][] = [
    ['voice', await put('data/recordings/voice.webm'), false],
    ['upper', await put('data/temp/CLIP.WEBM'), false],
    ['own', await put('films/own.mp4'), false],
    ['copied', await put('films/copied.gif'), true],
    ['empty', await put('data/recordings/empty.webm', ''), false],
    ['script', await put('data/temp/run.sh'), true],
    ['there', at('Trip_media/voice.webm'), true],
    ['gone', at('films/gone.mp4'), true],
  ];
  const items = [null as never, ...asked.map(([id, path, copy]) => ({ id, path, copy }))];
  expect(await gatherMedia(at('Other.ludra'), items)).toEqual([]);
  expect((await gatherMedia(project, items)).map(({ id, to, copied }) => [id, basename(to), copied])).toEqual(
    [
      ['voice', 'voice-2.webm', false],
      ['upper', 'CLIP.webm', false],
      ['copied', 'copied.gif', true],
    ],
  );
  expect(await files('Trip_media')).toEqual(['CLIP.webm', 'copied.gif', 'voice-2.webm', 'voice.webm']);
  expect(await readFile(at('Trip_media/voice.webm'), 'utf8')).toBe('earlier');
  expect(await files('films')).toEqual(['copied.gif', 'own.mp4']);
  // A crash before the project's file names the new places would else lose them.
  await saveProject(project, JSON.stringify({ path: at('Trip_media/CLIP.webm') }));
  expect(await files('data/recordings')).toEqual(['empty.webm', 'voice.webm']);
  await saveProject(project, JSON.stringify({ path: at('Trip_media/voice-2.webm') }));
  expect([await files('data/recordings'), await files('data/temp')]).toEqual([['empty.webm'], ['run.sh']]);
});

test('a project file that somebody else has written is told from our own, also after a crash', async () => {
  const project = at('Trip.ludra');
  await saveProject(project, 'ours');
  expect(await projectChanged(project)).toBe(false);
  await writeFile(project, 'theirs');
  expect(await projectChanged(project)).toBe(true);
  await openProjectPath(project);
  expect(await projectChanged(project)).toBe(false);
  await recoverySave('{}', project, 'Trip');
  await rm(project);
  expect(await projectChanged(project)).toBe(false);

  vi.resetModules();
  const next = await import('./recovery');
  const { projectChanged: changedSince } = await import('./known-projects');
  (await import('../state')).state.dataFolder = state.dataFolder;
  await writeFile(project, 'others');
  await next.recoveryGet();
  expect(await changedSince(project)).toBe(true);
});

test('a drive that falls silent holds up neither the other films nor the next save', async () => {
  const [project, far, near] = [at('Trip.ludra'), at('films/far.mp4'), at('films/near.mp4')];
  for (const path of [far, near]) await writeFile(path, 'film');
  await saveProject(project, 'first');
  const { whileAnswering: whileThere } = await vi.importActual<typeof import('../../desktop/silent-drives')>(
    '../../desktop/silent-drives',
  );
  const fallSilent = (path: string, signal: AbortSignal): void =>
    void vi.mocked(whileAnswering).mockImplementation(async (asked, job) => {
      if (asked !== path) return whileThere(asked, job);
      await job(signal).catch(() => {});
      throw Object.assign(new Error('no answer'), { code: SILENT });
    });

  fallSilent(far, AbortSignal.abort());
  const items = [far, near].map((path) => ({ id: path, path, copy: true }));
  expect((await gatherMedia(project, items)).map(({ id }) => id)).toEqual([near]);
  expect(await files('Trip_media')).toEqual(['near.mp4']);

  // Right after the file got its name: what it holds is ours all the same.
  fallSilent(project, new AbortController().signal);
  vi.mocked(whileAnswering).mockImplementationOnce(whileThere);
  await expect(saveProject(project, 'second')).rejects.toThrow('Dysk nie odpowiada');
  vi.mocked(whileAnswering).mockReset();
  expect([await readFile(project, 'utf8'), await projectChanged(project)]).toEqual(['second', false]);
});

test('a recording that a job reads comes with the next save', async () => {
  const [project, path] = [at('Trip.ludra'), at('data/recordings/tape.mp4')];
  for (const file of [project, path]) await writeFile(file, 'film');
  const gather = () => gatherMedia(project, [{ id: 'tape', path, copy: false }]);
  expect(await whileUnchanged([path], gather)).toEqual([]);
  expect(await gather()).toMatchObject([{ id: 'tape', to: at('Trip_media/tape.mp4') }]);
});

test.each<[string, string, (there: string, other: string) => Promise<unknown>]>([
  ['is still there', 'a.mp4', async () => {}],
  ['was put there by another program', 'a.mp4', (there) => writeFile(there, 'film')],
  [
    'has changed under its old date',
    'a-2.mp4',
    async (there) => {
      const { atime, mtime } = await stat(there);
      await writeFile(there, 'FILM');
      await utimes(there, atime, mtime);
    },
  ],
  [
    'only links to the other one',
    'a-2.mp4',
    async (there, other) => {
      await rm(there);
      await symlink(other, there);
    },
  ],
])('a project comes back to a folder where its film %s', async (_, name, change) => {
  for (const path of ['A.ludra', 'B.ludra', 'films/a.mp4']) await writeFile(at(path), 'film');
  const gather = async (project: string, path: string): Promise<string> =>
    (await gatherMedia(at(project), [{ id: 'a', path, copy: true }]))[0].to;
  const first = await gather('A.ludra', at('films/a.mp4'));
  const second = await gather('B.ludra', first);
  await change(first, second);
  expect(basename(await gather('A.ludra', second))).toBe(name);
  expect(await readFile(at(`A_media/${name}`), 'utf8')).toBe('film');
});

test('a protected file with the longest name that there can be is copied too', async () => {
  const name = `${'y'.repeat(251)}.mp4`;
  await writeFile(at('P.ludra'), '{}');
  await writeFile(at(name), 'film', { mode: 0o444 });
  await gatherMedia(at('P.ludra'), [{ id: 'long', path: at(name), copy: true }]);
  expect(await files('P_media')).toEqual([name]);
  expect((await stat(at(`P_media/${name}`))).mode & 0o200).toBe(0o200);
});

test('a recording gets a name of its own in the folder of its project', async () => {
  const data = new Uint8Array([1, 2]);
  const first = await saveRecording({ data, ext: '.exe', base: 'a/b:c', projectPath: at('none.ludra') });
  expect(first).toMatch(/recordings.a_b_c-\d{8}-\d{6}\.webm$/);
  expect([...(await readFile(first))]).toEqual([1, 2]);

  await writeFile(at('P.ludra'), '{}');
  await writeFile(at('data/temp/r.mp4'), 'film');
  const recording = { srcPath: at('data/temp/r.mp4'), ext: '.MP4', projectPath: at('P.ludra') };
  expect(await saveRecording(recording)).toMatch(/P_media.nagranie-\d{8}-\d{6}\.mp4$/);
  await expect(saveRecording({ ...recording, srcPath: at('P.ludra') })).rejects.toThrow(
    /źródło spoza folderu tymczasowego$/,
  );
  expect([await files('P_media'), await files('data/temp')]).toEqual([[expect.any(String)], ['r.mp4']]);
});
