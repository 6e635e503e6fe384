import { beforeEach, expect, test, vi } from 'vitest';
import { widgetClip } from '../../../tests/plugins/clip';
import type { CloseChoice, HostApi, MediaInfo } from '../../../common/bridge';
import { onRedraw } from '../../base/redraw';
import { settings } from '../../base/settings/settings';
import notices from '../../base/window/notices.html?raw';
import { Exporter } from '../../export/exporter';
import { Library } from '../../library/library';
import { remove, restoreUsed } from '../../library/media/usage';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import timeline from '../../timeline/timeline.html?raw';
import { PWidgetEditor } from '../../plugins/maker/maker';
import { Plugins } from '../../plugins/plugins';
import { Timeline } from '../../timeline/timeline';
import { App } from '../app';
import { _updateRecent, openRecent, renderWelcomeList, showWelcome, wireWelcome } from '../windows/welcome';
import { autosaveTick, checkRecovery, initAutosave } from './autosave';
import { initCloseGuard } from './close-guard';
import { loadProjectJson } from './open';
import { ProjectFile } from './project-file';
import { _saveRecents, pushRecent, recents } from './recent-projects';
import { confirmReplaceProject, newProjectFlow } from './replace-project';
import { saveCurrent, saveProject } from './save';
import welcome from '../windows/welcome-dialog.html?raw';

const host = vi.hoisted(() => ({
  on: vi.fn<HostApi['on']>(),
  setLang: vi.fn<HostApi['setLang']>(),
  ask: vi.fn<HostApi['ask']>(),
  decide: vi.fn<HostApi['decide']>(),
  confirmLoss: vi.fn<HostApi['confirmLoss']>(),
  closeAnswer: vi.fn<HostApi['closeAnswer']>(),
  closeChoice: vi.fn<HostApi['closeChoice']>(),
  recoverySave: vi.fn<HostApi['recoverySave']>(),
  recoveryGet: vi.fn<HostApi['recoveryGet']>(),
  recoveryClear: vi.fn<HostApi['recoveryClear']>(),
  recoverySetAside: vi.fn<HostApi['recoverySetAside']>(),
  saveProject: vi.fn<HostApi['saveProject']>(),
  openProjectPath: vi.fn<HostApi['openProjectPath']>(),
  checkPlace: vi.fn<HostApi['checkPlace']>(),
  isClosed: vi.fn<HostApi['isClosed']>(),
  projectChanged: vi.fn<HostApi['projectChanged']>(),
  gatherMedia: vi.fn<HostApi['gatherMedia']>(),
  tempClean: vi.fn<HostApi['tempClean']>(),
  fileExists: vi.fn<HostApi['fileExists']>(),
  fileKeys: vi.fn<HostApi['fileKeys']>(),
  probe: vi.fn<HostApi['probe']>(),
  audioPeaks: vi.fn<HostApi['audioPeaks']>(),
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

const sound = { duration: 9, hasVideo: false, hasAudio: true, audioCodec: 'mp3' } as MediaInfo;
const find = (id: string): HTMLElement => document.getElementById(id)!;
const notice = (): string => find('toast').textContent;
const answers = (): string[] => host.closeAnswer.mock.calls.map(([{ status }]) => status);
const soundItem = (id: string, path: string): MediaItem =>
  ({ id, path, name: `${id}.mp3`, type: 'audio', duration: 9, hasAudio: true, url: path }) as MediaItem;

/** The text of a project file with these media. */
const fileWith = (media: unknown[], more: object = {}): string =>
  JSON.stringify({
    project: { name: 'Old', tracks: [{ type: 'text', clips: [{ id: 'c' }] }] },
    media,
    ...more,
  });

beforeEach(() => {
  document.body.innerHTML = `${timeline}${welcome}${notices}<p id="projectTitle"></p><p id="pane-media"></p>`;
  S._listeners = {};
  S._loading = false;
  S.newProject();
  Timeline.init();
  App._autosavedSig = [];
  App._autosaveFailures = 0;
  clearTimeout(App._autosaveT);
  App._autosaveT = undefined;
  settings.removeItem('zx-recents');
  for (const request of Object.values(host)) request.mockReset();
  host.saveProject.mockImplementation(async (path) => path ?? '/films/Trip.LUDRA');
  host.gatherMedia.mockResolvedValue([]);
  host.recoverySave.mockResolvedValue(true);
  host.recoveryClear.mockResolvedValue(true);
  host.projectChanged.mockResolvedValue(false);
  host.fileExists.mockResolvedValue(true);
  host.isClosed.mockResolvedValue(false);
  host.fileKeys.mockImplementation((paths) =>
    Promise.all(paths.map(async (path) => ((await host.fileExists(path)) ? path : ''))),
  );
  host.probe.mockResolvedValue(sound);
  host.audioPeaks.mockResolvedValue(null);
});

test('a refused file changes nothing of the open project', async () => {
  S.projectPath = '/films/Mine.ludra';
  S.project.tracks[0].clips.push(S.makeClip(null, 0, 1));
  const before = S.project;
  const deep = `{"project": {"tracks": [], "x": ${'['.repeat(1e5)}${']'.repeat(1e5)}}}`;
  for (const text of ['', 'x'.repeat(1e6), 'null', '[]', '{"project": {"tracks": {}}}', deep]) {
    expect(await loadProjectJson(text, '/films/Bad.ludra')).toBe(false);
    expect(notice()).toBe('Load error: The project file is damaged or comes from another program.');
  }
  expect([S.project, S.projectPath, S._loading, S.isDirty()]).toEqual([
    before,
    '/films/Mine.ludra',
    false,
    true,
  ]);
  expect(recents()).toEqual([]);
  expect(S._listeners.loadProgress).toEqual([]);
  expect(document.querySelector('[inert], #shield.open')).toBeNull();
});

test('a project opens with media that moved along, and keeps those that are missing', async () => {
  host.fileExists.mockImplementation(async (path) => path === '/new/Trip_media/moved.mp3');
  const film = { id: 'film', path: '/old/film.mp4', name: 'Beach', type: 'video', duration: 77, width: 640 };
  const media = [
    { id: 'moved', path: 'D:\\old\\Trip_media\\moved.mp3', name: 'Song' },
    { ...film, dvd: { files: ['/dvd/VTS_01_1.VOB', 5], title: 'T' }, hasAudio: true },
    { id: 'odd', path: '/old/odd.xyz', name: 'Odd' },
    'nonsense',
  ];
  S._gesture = ['a drag in the old project'];
  const text = fileWith(media, { playhead: 'x', timelineZoom: 1000 });
  expect(await loadProjectJson(text, '/new/Trip.ludra')).toBe(true);
  expect(S.media).toMatchObject([
    { id: 'moved', path: '/new/Trip_media/moved.mp3', name: 'Song', duration: 9 },
    { ...film, missing: true, hasAudio: true, dvd: { files: ['/dvd/VTS_01_1.VOB'], title: 'T' } },
    { id: 'odd', path: '/old/odd.xyz', name: 'Odd', missing: true },
  ]);
  expect(notice()).toBe('⚠ 2 files are missing (e.g. Beach) — see the media library');
  expect([S.project.name, S.projectPath, S.playhead, Timeline.pxPerSec]).toEqual([
    'Trip',
    '/new/Trip.ludra',
    0,
    350,
  ]);
  expect(S.project.tracks.map(({ type }) => type)).toEqual(['text', 'video', 'audio']);
  expect([S.isDirty(), S._undo, S._gesture]).toEqual([false, [], null]);

  const saved = ProjectFile.serialize();
  expect(await loadProjectJson(saved, null)).toBe(true);
  expect(JSON.parse(ProjectFile.serialize())).toEqual(JSON.parse(saved));
});

test('a film that was replaced under its censors while the project was closed is told', async () => {
  const at = [0, 1, 0, 0, 1, 0, 0];
  const clip = { type: 'video', mediaId: 'a', duration: 5, _hides: [{ by: 'c', of: ['100 '], at: [at] }] };
  const openWith = async (bytes: number): Promise<string> => {
    host.fileKeys.mockImplementation(async (paths) => paths.map((path) => `${path}:${bytes}:1`));
    const project = { tracks: [{ type: 'video', clips: [clip] }] };
    await loadProjectJson(fileWith([{ id: 'a', path: '/a.mp3', name: 'Walk' }], { project }), null);
    return notice();
  };
  expect(await openWith(100)).not.toContain('censor');
  expect(await openWith(200)).toMatch(/^⚠ The picture under a censor has changed .*: Walk$/);
  expect(S.isDirty()).toBe(false);
});

test('media are found in the folder that was moved with the project, unless others have their names', async () => {
  host.fileExists.mockImplementation(async (path) => /^\/new\/((day 1\/)?song\.mp3|Trip\.ludra)$/.test(path));
  const song = { type: 'audio', duration: 9 };
  const media = [
    { ...song, id: 'a', path: '/old/day 1/song.mp3' },
    { ...song, id: 'b', path: 'D:\\old\\song.mp3' },
    { ...song, id: 'other', path: '/card/song.mp3', duration: 30 },
  ];
  expect(await loadProjectJson(fileWith(media), '/new/Trip.ludra')).toBe(true);
  expect(S.media.map(({ path, missing = false }) => [path, missing])).toEqual([
    ['/new/day 1/song.mp3', false],
    ['/new/song.mp3', false],
    ['/card/song.mp3', true],
  ]);

  // A card that isn't plugged in, and a project that lies where it did.
  const [here, missing] = ['/new/day 1/song.mp3', '/card/song.mp3'];
  const entries = [here, missing].map((path) => ({ ...song, id: path, path }));
  expect(await loadProjectJson(fileWith(entries), '/new/Trip.ludra')).toBe(true);
  expect(S.media.map(({ path }) => path)).toEqual([here, missing]);

  // An earlier film was gathered under the same name.
  host.fileExists.mockImplementation(async (path) => path === '/new/Trip_media/song.mp3');
  const [other, same] = [30, 9].map((duration) => ({ ...song, id: `${duration}`, path: missing, duration }));
  expect(await loadProjectJson(fileWith([other, same]), '/new/Trip.ludra')).toBe(true);
  expect(S.media.map(({ path }) => path)).toEqual([missing, '/new/Trip_media/song.mp3']);
});

test('while a project is being opened nothing saves it, and no key reaches the editor', async () => {
  S.projectPath = '/films/Mine.ludra';
  let proceed = (): void => {};
  host.fileExists.mockImplementationOnce(() => new Promise((resolve) => (proceed = () => resolve(true))));
  const loading = loadProjectJson(fileWith([{ id: 'a', path: '/a.mp3', name: 'a' }]), '/films/New.ludra');
  await vi.waitFor(() => expect(host.fileExists).toHaveBeenCalled());
  const reached = vi.fn<() => void>();
  document.addEventListener('keydown', reached, { once: true });
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 's', ctrlKey: true, bubbles: true }));
  expect(reached).not.toHaveBeenCalled();
  expect([await saveProject(), await saveCurrent(), S.projectPath]).toEqual([false, false, null]);
  await autosaveTick();
  proceed();
  expect(await loading).toBe(true);
  expect(host.saveProject).not.toHaveBeenCalled();
  expect(host.recoverySave).not.toHaveBeenCalled();
  document.removeEventListener('keydown', reached);
});

test('a save names the project, gathers its media and writes their new places', async () => {
  S.media = [soundItem('voice', '/data/recordings/voice.mp3'), soundItem('own', '/music/own.mp3')];
  S.media[1].playPath = '/temp/playable.mp3';
  S.project.tracks[3].clips = S.media.map((item) => S.makeClip(item, 0, 5));
  host.ask.mockResolvedValue(true);
  const gathered: string[][] = [];
  host.gatherMedia.mockImplementation(async (project, items) => {
    const folder = project.replace(/\.ludra$/i, '_media');
    const coming = items.filter(({ path, copy }) => copy || path.startsWith('/data'));
    gathered.push(coming.map(({ id, copy }) => `${copy ? 'copy' : 'move'} ${id}`));
    return coming.map(({ id, path, copy }) => ({ id, from: path, to: `${folder}/${id}.mp3`, copied: copy }));
  });
  const libraryDrawn = vi.fn<() => void>();
  onRedraw('library', libraryDrawn);
  expect(await saveProject()).toBe(true);
  // Its tiles tell where the files are.
  await expect.poll(() => libraryDrawn.mock.calls.length).toBe(1);
  expect(host.ask.mock.calls[0][0]).toMatch(/^Copy 1 used source files into the project folder “Trip_media”/);
  expect(gathered).toEqual([['move voice'], ['copy own']]);
  expect([S.projectPath, S.project.name, find('projectTitle').textContent]).toEqual([
    '/films/Trip.LUDRA',
    'Trip',
    'Trip',
  ]);
  expect(S.media[0].url).toContain('Trip_media');
  // The window can't open the file itself.
  expect([S.media[1].path, S.media[1].url]).toEqual(['/films/Trip_media/own.mp3', '/music/own.mp3']);
  const written = JSON.parse(host.saveProject.mock.lastCall![1]);
  expect([written.project.name, written.media[0].path]).toEqual(['Trip', '/films/Trip_media/voice.mp3']);
  expect([S.isDirty(), host.recoveryClear.mock.calls.length]).toEqual([false, 1]);
  expect(recents()).toMatchObject([{ path: '/films/Trip.LUDRA', name: 'Trip' }]);

  // At the same place nothing is asked any more, and a new one gets copies of what the old one has.
  host.ask.mockClear();
  gathered.length = 0;
  expect(await saveProject()).toBe(true);
  host.saveProject.mockResolvedValueOnce('/other/Second.ludra');
  expect(await saveProject(true)).toBe(true);
  expect(gathered).toEqual([[], ['copy voice', 'copy own']]);
  expect([S.media[0].path, host.ask.mock.calls]).toEqual(['/other/Second_media/voice.mp3', []]);
});

test('what lay on a silent drive when its project got a new place follows with a later save', async () => {
  S.projectPath = '/films/Trip.ludra';
  const [voice, own, here] = ['/films/Trip_media/voice.mp3', '/music/own.mp3', '/music/here.mp3'];
  S.media = [soundItem('voice', voice), soundItem('own', own), soundItem('here', here)];
  S.project.tracks[3].clips = S.media.map((item) => S.makeClip(item, 0, 5));
  const [first, second] = S.media;
  for (const item of [first, second]) item.missing = true;
  host.saveProject.mockResolvedValue('/other/Second.ludra');
  host.ask.mockResolvedValue(true);
  const copied: string[][] = [];
  host.gatherMedia.mockImplementation(async (_, items) => {
    const coming = items.filter(({ copy }) => copy);
    copied.push(coming.map(({ id }) => id));
    return coming.map(({ id, path }) => ({
      id,
      from: path,
      to: `/other/Second_media/${id}.mp3`,
      copied: true,
    }));
  });
  expect(await saveProject(true)).toBe(true);
  for (const item of [first, second]) item.missing = false;
  for (let i = 0; i < 2; i++) expect(await saveProject()).toBe(true);
  expect(copied).toEqual([[], ['here'], ['voice'], ['own'], []]);
  expect(host.ask).toHaveBeenCalledTimes(2);
});

test('what only an undo brings back into the library follows its project to the new place too', async () => {
  S.projectPath = '/films/Trip.ludra';
  S.media = [soundItem('old', '/films/Trip_media/old.mp3')];
  const clip = S.makeClip(S.media[0], 0, 5);
  remove('old');
  host.saveProject.mockResolvedValue('/other/Second.ludra');
  expect(await saveProject(true)).toBe(true);
  S.project.tracks[3].clips = [clip];
  restoreUsed();
  expect(await saveProject()).toBe(true);
  expect(host.gatherMedia.mock.lastCall![1]).toMatchObject([{ id: 'old', copy: true }]);
});

test('the notice about what travels with the project names the widgets that don’t', async () => {
  widgetClip({});
  Plugins.list[0].zrodlo = 'dev';
  S.media = [soundItem('voice', '/data/recordings/voice.mp3')];
  host.gatherMedia.mockResolvedValue([{ id: 'voice', from: '', to: '/films/a/voice.mp3', copied: false }]);
  expect(await saveProject()).toBe(true);
  expect(notice()).toContain('Working widgets stay on this computer: Test.');
});

test('sources that could not be copied are named, and can be tried again', async () => {
  S.media = [soundItem('a', '/music/a.mp3'), soundItem('b', '/music/b.mp3')];
  S.project.tracks[3].clips = S.media.map((item) => S.makeClip(item, 0, 5));
  host.ask.mockResolvedValueOnce(true).mockResolvedValueOnce(true).mockResolvedValueOnce(false);
  const asked: string[][] = [];
  host.gatherMedia.mockImplementation(async (_, items) => {
    const copies = items.filter(({ copy }) => copy);
    asked.push(copies.map(({ id }) => id));
    return copies
      .filter(({ id }) => id === 'a')
      .map(({ id, path }) => ({ id, from: path, to: `/films/Trip_media/${id}.mp3`, copied: true }));
  });
  expect(await saveProject()).toBe(true);
  expect(asked).toEqual([[], ['a', 'b'], ['b']]);
  expect(host.ask.mock.lastCall![0]).toMatch(/^1 file\(s\) could not be copied \(e\.g\. b\.mp3\)/);
  expect(S.media.map(({ path }) => path)).toEqual(['/films/Trip_media/a.mp3', '/music/b.mp3']);
  // Who replaces the copy will be told.
  await vi.waitFor(() => expect(S.media[0]._key).toBe('/films/Trip_media/a.mp3'));
});

test('what is edited while a save runs stays unsaved', async () => {
  S.media = [soundItem('a', '/a.mp3')];
  host.saveProject.mockImplementation(async () => {
    S.project.tracks[0].name += '!';
    return '/films/Trip.ludra';
  });
  expect(await saveProject()).toBe(true);
  expect(S.isDirty()).toBe(true);
});

test('what is still being typed is saved too', async () => {
  const typedIn = document.createElement('input');
  typedIn.addEventListener('blur', () => (S.project.tracks[0].name = typedIn.value));
  document.body.append(typedIn);
  typedIn.focus();
  typedIn.value = 'Typed';
  expect(await saveProject()).toBe(true);
  expect(host.saveProject.mock.calls[0][1]).toContain('Typed');
  expect(document.activeElement).toBe(typedIn);
});

test('a save during an export leaves the files where the film reads them', async () => {
  S.media = [soundItem('voice', '/data/recordings/voice.mp3')];
  host.saveProject.mockResolvedValue('/films/Trip.ludra');
  Exporter.running = true;
  expect([await saveProject(), S.isDirty(), host.gatherMedia.mock.calls]).toEqual([true, false, []]);
  Exporter.running = false;
  S.project.tracks[3].clips = [S.makeClip(S.media[0], 0, 5)];
  await saveProject();
  expect(host.gatherMedia).toHaveBeenCalledOnce();
  // What the first save couldn't ask.
  expect(host.ask.mock.calls[0][0]).toContain('Copy 1 used source files');
});

test('a failed save is told, and the work stays unsaved and in the recovery file', async () => {
  S.media = [soundItem('voice', '/data/recordings/voice.mp3')];
  host.saveProject.mockRejectedValueOnce(new Error('The disk is full'));
  expect(await saveProject()).toBe(false);
  expect(notice()).toBe("Couldn't save the project: The disk is full");
  expect([S.projectPath, S.project.name]).toEqual([null, 'Untitled project']);

  // Now the first writing succeeds, a file moves, and the second one fails.
  host.gatherMedia.mockResolvedValue([
    { id: 'voice', from: '', to: '/films/Trip_media/voice.mp3', copied: false },
  ]);
  host.saveProject
    .mockResolvedValueOnce('/films/Trip.ludra')
    .mockRejectedValueOnce(new Error('The disk is full'));
  expect(await saveCurrent()).toBe(false);
  expect(S.isDirty()).toBe(true);
  expect(host.recoveryClear).not.toHaveBeenCalled();
  expect(host.recoverySave.mock.lastCall![0]).toContain('/films/Trip_media/voice.mp3');
});

test('a file that somebody else has changed is replaced only when the user wants it', async () => {
  S.media = [soundItem('a', '/a.mp3')];
  S.projectPath = '/films/Trip.ludra';
  host.projectChanged.mockResolvedValue(true);
  host.decide.mockResolvedValueOnce(true).mockResolvedValueOnce(false);
  host.saveProject.mockResolvedValueOnce(null);
  expect([await saveProject(), await saveProject()]).toEqual([false, true]);
  expect(host.saveProject.mock.calls.map(([path]) => path)).toEqual([
    null,
    '/films/Trip.ludra',
    '/films/Trip.ludra',
  ]);
});

test('a file of a later version is replaced only when the user wants it', async () => {
  expect(await loadProjectJson(fileWith([], { version: 2 }), '/films/New.ludra')).toBe(true);
  host.decide.mockResolvedValueOnce(true).mockResolvedValueOnce(false);
  host.saveProject.mockResolvedValueOnce(null);
  expect([await saveProject(), await saveProject(), await saveProject()]).toEqual([false, true, true]);
  expect(host.decide).toHaveBeenCalledTimes(2);
  expect(host.decide.mock.calls[0][0]).toContain('newer version');
});

test('from the first writing on, unsaved work belongs to the new place', async () => {
  S.media = [soundItem('a', '/a.mp3')];
  S.projectPath = '/films/Trip.ludra';
  await autosaveTick();
  let kept: unknown;
  host.gatherMedia.mockImplementationOnce(async () => {
    kept = host.recoverySave.mock.lastCall?.[1];
    return [];
  });
  host.saveProject.mockResolvedValueOnce('/other/Trip.ludra');
  expect(await saveProject(true)).toBe(true);
  expect(kept).toBe('/other/Trip.ludra');
});

test('a window with unsaved work closes only when the work is saved or given up', async () => {
  let request = (): void => {};
  host.on.mockImplementation((name, f) => {
    if (name === 'closeRequest') request = () => f(undefined);
  });
  const close = async (): Promise<string[]> => {
    host.closeAnswer.mockClear();
    request();
    await vi.waitFor(() => expect(answers().at(-1)).not.toBe('asking'));
    return answers();
  };
  initCloseGuard();
  expect(await close()).toEqual(['asking', 'close']);
  host.recoveryClear.mockClear();

  S.project.tracks[0].name = 'Edited';
  host.closeChoice.mockResolvedValue('save');
  host.saveProject.mockRejectedValueOnce(new Error('The disk is full')).mockResolvedValueOnce(null);
  expect(await close()).toEqual(['asking', 'cancel']);
  // The user cancels the save dialog.
  expect(await close()).toEqual(['asking', 'cancel']);
  host.closeChoice.mockResolvedValueOnce('cancel');
  expect(await close()).toEqual(['asking', 'cancel']);
  expect(host.recoveryClear).not.toHaveBeenCalled();
  expect(await close()).toEqual(['asking', 'close']);
  expect(host.recoveryClear).toHaveBeenCalledTimes(1);

  S.project.tracks[0].name = 'Given up';
  host.closeChoice.mockResolvedValueOnce('discard');
  expect(await close()).toEqual(['asking', 'close']);
  host.recoverySave.mockClear();
  await autosaveTick();
  expect(host.recoverySave).not.toHaveBeenCalled();

  Exporter.running = true;
  host.confirmLoss.mockResolvedValueOnce(false);
  expect(await close()).toEqual(['asking', 'cancel']);
  const film = S.project;
  expect(await newProjectFlow()).toBe(false);
  expect(S.project).toBe(film);
  Exporter.running = false;
});

test('another project takes the place of the open one when that is saved or given up', async () => {
  const replace = async (choice: CloseChoice): Promise<boolean> => {
    host.closeChoice.mockResolvedValueOnce(choice);
    return confirmReplaceProject();
  };
  S.media = [soundItem('a', '/a.mp3')];
  host.saveProject.mockResolvedValueOnce(null);
  expect([await replace('cancel'), await replace('save'), await replace('discard')]).toEqual([
    false,
    false,
    true,
  ]);
  expect(await replace('save')).toBe(true);

  // Now it has a file.
  host.closeChoice.mockClear();
  expect(await confirmReplaceProject()).toBe(true);
  expect(host.closeChoice).not.toHaveBeenCalled();
  host.saveProject
    .mockRejectedValueOnce(new Error('The folder no longer exists'))
    .mockRejectedValueOnce(new Error('The disk is full'));
  expect(await confirmReplaceProject()).toBe(true);
  expect(host.closeChoice).not.toHaveBeenCalled();
  S.project.tracks[0].name = 'Edited';
  expect(await replace('cancel')).toBe(false);
  expect(host.closeChoice.mock.lastCall![0]).toContain('The disk is full');
});

test('the notice of a new project says that the one before is saved', async () => {
  S.media = [soundItem('a', '/a.mp3')];
  S.projectPath = '/films/A.ludra';
  host.tempClean.mockResolvedValue({ files: 9, bytes: 0 });
  await newProjectFlow();
  expect(notice()).toBe('💾 Current project saved ✔\n🧹 New project — cleared 9 temp files');
  await newProjectFlow();
  expect(notice()).toBe('🧹 New project — cleared 9 temp files');
});

test('a film that a widget took the place of meanwhile is not replaced', async () => {
  const film = S.project;
  S.media = [soundItem('a', '/a.mp3')];
  host.closeChoice.mockImplementationOnce(async () => {
    PWidgetEditor.active = true;
    return 'discard';
  });
  const isReplaced = [await newProjectFlow(), await loadProjectJson(fileWith([]), '/films/B.ludra')];
  PWidgetEditor.active = false;
  expect([isReplaced, S.project === film, S.media.length]).toEqual([[false, false], true, 1]);
});

test('an autosave that a save overtakes has not failed', async () => {
  host.recoverySave.mockResolvedValue(null);
  for (const name of ['Edited', 'Edited again']) {
    S.project.tracks[0].name = name;
    await autosaveTick();
  }
  expect(notice()).toBe('');
});

test('unsaved work is kept once for each change, and a restored project is still unsaved', async () => {
  await autosaveTick();
  expect(host.recoverySave).not.toHaveBeenCalled();
  S.project.tracks[0].name = 'Edited';
  host.recoverySave.mockResolvedValueOnce(false);
  await autosaveTick();
  await autosaveTick();
  S.playhead = 5;
  await autosaveTick();
  expect(host.recoverySave).toHaveBeenCalledTimes(2);

  const [json] = host.recoverySave.mock.lastCall!;
  S.newProject();
  host.recoveryGet.mockResolvedValue({ json, projectPath: null, name: 'Projekt bez nazwy', savedAt: 0 });
  host.decide.mockResolvedValue(true);
  await checkRecovery();
  expect(host.decide.mock.lastCall![0]).toMatch(/^Found an unsaved project “Untitled project” \(\)/);
  expect([S.project.tracks[0].name, S.isDirty()]).toEqual(['Edited', true]);
  await autosaveTick();
  expect(host.recoverySave).toHaveBeenCalledTimes(3);
  expect(host.recoveryClear).not.toHaveBeenCalled();
});

test('words are safe while they are typed, a clip in the hand only once it is dropped', async () => {
  vi.useFakeTimers();
  initAutosave();
  S.beginGesture();
  const clip = S.makeClip(null, 0, 4);
  S.project.tracks[0].clips.push(clip);
  Timeline.dragged.add(clip);
  document.body.dispatchEvent(new Event('input', { bubbles: true }));
  await vi.advanceTimersByTimeAsync(5000);
  expect(host.recoverySave).not.toHaveBeenCalled();
  Timeline.dragged.clear();
  await vi.advanceTimersByTimeAsync(1500);
  expect(host.recoverySave).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

test('work that can not be kept is told once, not for a save that has come between', async () => {
  host.recoverySave.mockResolvedValue(false);
  S.project.tracks[0].name = 'Edited';
  const told = [];
  for (let i = 0; i < 3; i++) {
    await autosaveTick();
    told.push(notice().includes('emergency save fails'));
    find('toast').textContent = '';
  }
  expect(told).toEqual([false, true, false]);
});

test('work that is still being offered stays whatever happens', async () => {
  let request = (): void => {};
  host.on.mockImplementation((_, f) => void (request = f as () => void));
  initCloseGuard();
  host.recoveryGet.mockResolvedValue({ json: fileWith([]), projectPath: null, name: '', savedAt: 0 });
  let answer: (isWanted: boolean) => void;
  host.decide.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const offer = checkRecovery();
  S.project.tracks[0].name = 'Edited meanwhile';
  await autosaveTick();
  request();
  expect(answers()).toEqual(['close']);
  expect([host.recoverySave.mock.calls, host.recoveryClear.mock.calls]).toEqual([[], []]);
  await vi.waitFor(() => expect(host.decide).toHaveBeenCalled());
  answer!(false);
  await offer;
  expect(host.recoveryClear).toHaveBeenCalledOnce();
});

test('lost work that can not be opened is out of the way before the next edit is written', async () => {
  host.recoveryGet.mockResolvedValue({ json: '{}', projectPath: null, name: '', savedAt: 0 });
  host.decide.mockResolvedValue(true);
  await checkRecovery();
  S.project.tracks[0].name = 'Edited';
  await autosaveTick();
  const [aside, saved] = [host.recoverySetAside, host.recoverySave].map((f) => f.mock.invocationCallOrder[0]);
  expect(aside).toBeLessThan(saved);
});

test('a dropped project file is opened, but not under a dialog, which belongs to the open film', async () => {
  wireWelcome();
  showWelcome();
  host.openProjectPath.mockImplementation(async (filePath) => ({ filePath, json: fileWith([]) }));
  const dialog = document.createElement('div');
  dialog.className = 'modal open';
  document.body.append(dialog);
  await Library.openProjectPath('/films/Trip.ludra');
  expect(S.projectPath).toBeNull();
  dialog.remove();
  await Library.openProjectPath('/films/Trip.ludra');
  expect([S.projectPath, recents()[0].name]).toEqual(['/films/Trip.ludra', 'Trip']);
});

test('the list of recent projects: order, pins, limit, search', async () => {
  settings.setItem('zx-recents', '[null, {"name": "x"}, {"path": 5, "name": "y"}]');
  for (let n = 0; n <= 30; n++) pushRecent(`/films/${n}.ludra`, `Film ${n}`, n === 1 ? 'data:image/x' : '');
  expect(recents().map(({ name }) => name)).toEqual(Array.from({ length: 30 }, (_, i) => `Film ${30 - i}`));
  _updateRecent('/films/1.ludra', (entry) => (entry.pinned = true));
  pushRecent('/a/<b>.ludra', '<b>');
  pushRecent('/films/1.ludra', 'First');
  expect(recents()).toHaveLength(30);
  expect(recents()[0]).toMatchObject({ name: 'First', pinned: true, thumb: 'data:image/x' });

  _saveRecents(recents().map((entry) => ({ ...entry, pinned: true })));
  pushRecent('/new.ludra', 'New');
  expect(recents().some(({ name }) => name === 'New')).toBe(false);

  const search = find('wSearch') as HTMLInputElement;
  search.value = ' <B> ';
  showWelcome();
  expect([find('wCount').textContent, find('wRecent').querySelectorAll('.recent').length]).toEqual([
    '(1 of 30)',
    1,
  ]);
  expect(find('wRecent').textContent).toContain('📌 📄 <b>/a/<b>.ludra');
  search.value = 'nothing';
  renderWelcomeList();
  expect(find('wRecent').textContent).toBe('No project found matching “nothing”');

  // A pinned one waits for its disk.
  host.openProjectPath.mockResolvedValue(null);
  host.checkPlace.mockRejectedValue(new Error('The folder no longer exists'));
  await openRecent(recents()[0]);
  expect(recents()).toHaveLength(30);

  // While a drive takes its time, another project can be opened; the first one then comes too late.
  search.value = '';
  showWelcome();
  let answer: (isThere: boolean) => void;
  host.fileExists.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  host.openProjectPath.mockClear();
  const rows = [...find('wRecent').querySelectorAll<HTMLElement>('.recent')].slice(0, 2);
  for (const row of rows) row.click();
  await vi.waitFor(() => expect(host.openProjectPath).toHaveBeenCalled());
  answer!(true);
  await new Promise((resolve) => setTimeout(resolve));
  const near = rows[1].querySelector('.recent-path')!.textContent;
  expect(host.openProjectPath.mock.calls).toEqual([[near]]);

  // Its file is gone: it leaves the list, and the open project stays.
  host.checkPlace.mockResolvedValue();
  const { project } = S;
  await openRecent(recents()[0]);
  expect([recents().length, S.project, notice()]).toEqual([29, project, 'File not found: /films/1.ludra']);
});
