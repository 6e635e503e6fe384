import { beforeEach, expect, test, vi } from 'vitest';
import type { DvdTitle, HostApi, MediaInfo } from '../../common/bridge';
import { U } from '../base/u';
import { S } from '../model/s';
import type { HiddenAt } from '../model/types';
import { importFiles, importPath } from './import';
import { Media } from './media';
import { init } from './own-project';
import { newItem } from './read-file';
import { state } from './state';
import { captureFrame } from './thumbnails';

const host = vi.hoisted(() => ({
  on: vi.fn<HostApi['on']>(),
  fileKeys: vi.fn<HostApi['fileKeys']>(),
  isClosed: vi.fn<HostApi['isClosed']>(),
  probe: vi.fn<HostApi['probe']>(),
  convert: vi.fn<HostApi['convert']>(),
  indexFile: vi.fn<HostApi['indexFile']>(),
  dvdTitle: vi.fn<HostApi['dvdTitle']>(),
  dvdConvert: vi.fn<HostApi['dvdConvert']>(),
  audioPeaks: vi.fn<HostApi['audioPeaks']>(),
  jobCancel: vi.fn<HostApi['jobCancel']>(),
}));
vi.mock('../base/bridge', () => ({ zx: host }));
vi.mock('./thumbnails', async (original) => ({
  ...(await original<object>()),
  captureFrame: vi.fn<typeof captureFrame>(),
}));
const { NoPicture } = await import('./thumbnails');
const capture = vi.mocked(captureFrame);

const info = {
  duration: 10,
  width: 1920,
  height: 1080,
  sar: '1:1',
  fps: 25,
  rotation: 0,
  hasVideo: true,
  hasAudio: true,
  codec: 'h264',
  audioCodec: 'aac',
  pixFmt: 'yuv420p',
  colorTransfer: '',
} as MediaInfo;

const notice = (): string => document.getElementById('toast')!.textContent;

beforeEach(() => {
  document.body.innerHTML = '<div id="toast"></div>';
  S.newProject();
  state.onImport = [];
  for (const request of Object.values(host)) request.mockReset();
  host.fileKeys.mockImplementation(async (paths) => paths);
  host.isClosed.mockImplementation(async (path) => path.includes('closed'));
  host.probe.mockResolvedValue(info);
  host.audioPeaks.mockResolvedValue(null);
  capture.mockReset().mockResolvedValue('thumb');
});

test('a film comes in with its facts, once', async () => {
  const told: string[] = [];
  state.onImport.push(({ name }) => told.push(name));
  host.probe.mockResolvedValueOnce({ ...info, duration: 0.6, rotation: 90 });
  const [first, second] = await Promise.all([importPath('/a/Trip.MP4'), importPath('/a/Trip.MP4')]);
  expect(second).toBe(first);
  expect(S.media).toEqual([first]);
  expect(first).toMatchObject({ name: 'Trip.MP4', width: 1080, height: 1920, fps: 25, thumb: 'thumb' });
  expect(capture).toHaveBeenCalledWith(first!.url, 0.3);

  expect(await importPath('/a/Trip.MP4')).toBeNull();
  expect(notice()).toBe('This file is already in the library');
  // The entries of a project being opened keep their ids, and are nothing new.
  expect(await importPath('/a/Trip.MP4', 'saved')).toMatchObject({ id: 'saved' });
  expect(told).toEqual(['Trip.MP4']);
});

test('the film of an old camcorder is as wide as it is seen', async () => {
  host.probe.mockResolvedValueOnce({ ...info, width: 1440, sar: '4:3' });
  expect(await importPath('/tape.mp4')).toMatchObject({ width: 1920, height: 1080 });
});

test('what a file holds decides, not its name', async () => {
  host.probe.mockResolvedValueOnce({ ...info, hasVideo: false, width: 0, height: 0 });
  expect(await importPath('/voice.webm')).toMatchObject({ type: 'audio', thumb: null });
  expect(capture).not.toHaveBeenCalled();
  expect(await importPath('/cover.mp3')).toMatchObject({ type: 'audio', width: 1920 });
  host.probe.mockResolvedValueOnce({ ...info, isCover: true, codec: 'mjpeg' });
  expect(await importPath('/podcast.mp4')).toMatchObject({ type: 'audio', thumb: null });
  expect(host.convert).not.toHaveBeenCalled();
});

test('what the window cannot play is converted', async () => {
  const notices = vi.spyOn(U, 'toast');
  host.convert.mockImplementation(async (_path, options) => (options?.onlyMade ? '' : '/temp/x.mp4'));
  host.probe.mockResolvedValueOnce({ ...info, codec: 'hevc' });
  const converted = { playPath: '/temp/x.mp4', url: '/media?p=%2Ftemp%2Fx.mp4' };
  expect(await importPath('/phone.mov')).toMatchObject({ ...converted, path: '/phone.mov' });
  // Its codec looks fine, but the window can't open the file.
  capture.mockRejectedValueOnce(new NoPicture());
  expect(await importPath('/old.avi')).toMatchObject({ ...converted, thumb: 'thumb' });
  expect(notices).toHaveBeenCalledTimes(4);

  // A copy that is there already isn't worth a word.
  host.convert.mockImplementation(async () => '/temp/x.mp4');
  host.probe.mockResolvedValueOnce({ ...info, codec: 'hevc' });
  expect(await importPath('/phone.mov', 'saved')).toMatchObject(converted);
  expect(notices).toHaveBeenCalledTimes(4);
});

test('a film that was half downloaded says where it ends', async () => {
  host.convert.mockImplementation(async (_path, options) => (options?.onlyMade ? '' : '/temp/x.mp4'));
  host.probe.mockResolvedValueOnce({ ...info, codec: 'hevc', duration: 60 });
  host.probe.mockResolvedValueOnce({ ...info, duration: 21.5 });
  expect(await importPath('/half.mov')).toMatchObject({ duration: 21.5 });
  expect(notice()).toBe('half.mov is damaged or incomplete: the film ends at 0:21');

  host.probe.mockResolvedValueOnce({ ...info, duration: 60, end: 21.5 });
  expect(await importPath('/half.mp4')).toMatchObject({ duration: 21.5 });
  expect(notice()).toBe('half.mp4 is damaged or incomplete: the film ends at 0:21');
});

test('nobody waits for the conversion of another file, and all stand as they were chosen', async () => {
  host.probe.mockImplementation(async (path) => (path.endsWith('.mov') ? { ...info, codec: 'hevc' } : info));
  const before: string[][] = [];
  host.convert.mockImplementation(async (path, options) => {
    if (options?.onlyMade) return '';
    before.push(S.media.map(({ name }) => name));
    return `/temp${path}`;
  });
  const phone = ['/1.mov', '/2.mov', '/3.mov', '/4.mov', '/5.mov'];
  await importPath('/9.mp4');
  await importFiles([...phone, '/6.mp4', '/7.mp4']);
  expect(before[0]).toEqual(['9.mp4', '6.mp4', '7.mp4']);
  expect(S.media.map(({ name }) => name[0]).join('')).toBe('91234567');
});

test('songs are played from a copy with an index, and from their own file without one', async () => {
  host.probe.mockResolvedValue({ ...info, hasVideo: false, codec: 'mp3', audioCodec: 'mp3' });
  host.indexFile.mockResolvedValueOnce('/temp/song.mp4').mockRejectedValueOnce(new Error('odd'));
  expect(await importPath('/song.mp3')).toMatchObject({ path: '/song.mp3', playPath: '/temp/song.mp4' });
  expect(await importPath('/odd.MP3')).toMatchObject({
    url: expect.stringContaining('/media?p=%2Fodd.MP3&'),
  });
  expect(await importPath('/song.ogg')).not.toHaveProperty('playPath');
  host.probe.mockResolvedValue({ ...info, hasVideo: false, codec: 'opus', audioCodec: 'opus' });
  host.indexFile.mockResolvedValueOnce('/temp/voice.mp4');
  expect(await importPath('/voice.webm')).toMatchObject({ type: 'audio', playPath: '/temp/voice.mp4' });
  host.probe.mockResolvedValue({ ...info, hasVideo: false, start: 150 });
  host.indexFile.mockResolvedValueOnce('/temp/piece.mp4');
  expect(await importPath('/piece.m4a')).toMatchObject({ playPath: '/temp/piece.mp4', start: 0 });
  host.probe.mockResolvedValue({ ...info, start: 150 });
  host.indexFile.mockResolvedValueOnce('/temp/film.mp4');
  expect(await importPath('/film.mp4')).toMatchObject({ playPath: '/temp/film.mp4', start: 0 });
  expect(await importPath('/film.mkv')).toMatchObject({ start: 150 });
  expect(notice()).toBe('');
});

test('a failed conversion leaves the file as it is when the window can show it; a cancelled one brings nothing, but keeps what a project has', async () => {
  host.probe.mockResolvedValue({ ...info, codec: 'hevc' });
  host.convert.mockRejectedValueOnce(new Error('code 1\nlong log'));
  const item = await importPath('/a.mov');
  expect(item).toMatchObject({ url: expect.stringContaining('/media?p=%2Fa.mov&') });
  expect(item).not.toHaveProperty('playPath');
  expect(notice()).toBe("Couldn't convert a.mov: code 1");

  // Neither the window nor ffmpeg can read them.
  host.convert.mockRejectedValue(new Error('code 1\nInvalid data found'));
  capture.mockRejectedValueOnce(new NoPicture()).mockRejectedValueOnce(new NoPicture());
  host.probe.mockResolvedValueOnce(info);
  expect(await importPath('/garbled.mp4')).toBeNull();
  expect(await importPath('/garbled.mov')).toBeNull();
  host.probe.mockResolvedValueOnce({ ...info, hasVideo: false, audioCodec: 'ac3' });
  expect(await importPath('/garbled.m4a')).toBeNull();
  expect(notice()).toBe("Couldn't convert garbled.m4a: the file is damaged");
  expect(S.media).toEqual([item]);

  host.convert.mockRejectedValue(new Error('cancelled'));
  expect(await importPath('/b.mov')).toBeNull();
  expect(await importPath('/b.mov', 'saved')).toMatchObject({ id: 'saved' });
});

test('a DVD title comes in as one film, whichever of its files is picked', async () => {
  const title: DvdTitle = {
    files: ['/d/VTS_01_1.VOB', '/d/VTS_01_2.VOB'],
    title: 'VTS_01',
    index: 1,
    name: 'Holiday — DVD 1',
    bytes: 2e9,
  };
  host.dvdTitle.mockResolvedValue(title);
  host.dvdConvert.mockResolvedValue('/rec/Holiday.mp4');
  expect(await importPath('/d/VTS_01_1.VOB')).toMatchObject({
    name: 'Holiday — DVD 1',
    path: '/rec/Holiday.mp4',
    playPath: '/rec/Holiday.mp4',
    // Of the film that censors are laid over.
    _key: '/rec/Holiday.mp4',
    dvd: { files: title.files, title: 'VTS_01' },
  });
  expect(host.probe).toHaveBeenCalledWith('/rec/Holiday.mp4');
  expect(await importPath('/d/VTS_01_2.VOB')).toBeNull();
  expect(notice()).toBe('This file is already in the library');
  expect(host.dvdConvert).toHaveBeenCalledOnce();
});

test('bad files are named, and the others come in', async () => {
  host.fileKeys.mockImplementation(async ([path]) => [path === '/empty.mp4' ? '' : path]);
  const silent = new Error("ETIMEDOUT: no answer, '/nas'");
  host.probe.mockImplementation(async (path) => {
    if (path.startsWith('/nas/')) throw silent;
    return path.includes('broken') ? null : info;
  });
  host.isClosed.mockImplementation(async (path) => {
    if (path.startsWith('/nas/')) throw silent;
    return path.includes('closed');
  });
  capture.mockImplementation(async (url) => {
    if (url.includes('broken')) throw new NoPicture();
    return 'thumb';
  });
  const paths = ['/empty.mp4', '/broken.mp4', '/broken.mp3', '/notes.txt', '/fine.mp4', '/<b>.png'];
  paths.push('/closed/broken.mp4', '/closed/a.png', '/nas/b.mp4');
  expect(await importFiles(paths)).toEqual({
    imported: 1,
    skipped: 8,
    errors: [
      'The file is empty or no longer there: empty.mp4',
      "broken.mp4 is damaged, or isn't a film or sound",
      "broken.mp3 is damaged, or isn't a film or sound",
      'Unsupported format: notes.txt',
      "<b>.png is damaged, or isn't a picture",
      'no access to the file: broken.mp4',
      'no access to the file: a.png',
      "The drive doesn't answer: b.mp4",
    ],
  });
  expect(S.media.map(({ name, missing }) => [name, missing])).toEqual([
    ['empty.mp4', true],
    ['fine.mp4', undefined],
  ]);
  // Of a project being opened, whose film then counts as missing; the window may play the sound.
  expect(await importPath('/broken.mp4', 'saved')).toBeNull();
  expect(await importPath('/broken.mp3', 'saved')).toMatchObject({ id: 'saved' });
});

test('a missing file that is imported again, also from elsewhere, is played by its clips', async () => {
  const returned: string[] = [];
  state.onReturn = [({ id }) => returned.push(id)];
  const facts = { duration: 10, width: 1920, height: 1080, missing: true };
  S.media = ['usb', 'moved', 'other'].map((id) => ({
    ...newItem(`/old/${id}.mp4`, 'video', id),
    ...facts,
    name: `My ${id}`,
  }));
  S.media[2].duration = 7;
  expect(await importFiles(['/old/usb.mp4', '/new/moved.mp4', '/new/other.mp4'])).toMatchObject({
    imported: 3,
  });
  expect(S.media.map(({ name, path, missing }) => [name, path, missing])).toEqual([
    ['My usb', '/old/usb.mp4', undefined],
    ['My moved', '/new/moved.mp4', undefined],
    ['My other', '/old/other.mp4', true],
    // Only its name is the same.
    ['other.mp4', '/new/other.mp4', undefined],
  ]);
  expect(returned.sort()).toEqual(['moved', 'usb']);
});

test('who has censored a missing film is told when another cut of it is found', async () => {
  host.fileKeys.mockImplementation(async (paths) => paths.map((path) => `${path}:7`));
  S.media = ['same', 'cut', 'old'].map((id) => {
    const facts = { duration: 10, width: 1920, height: 1080, missing: true };
    return { ...newItem(`/old/${id}.mp4`, 'video', id), ...facts };
  });
  const clips = S.media.map((item, i) => {
    const at: HiddenAt[] = [[0, 1, 0, 0, 1, 0, 0]];
    const _hides = [{ by: 'censor', of: [['7 '], ['8 '], []][i], isRound: false, at }];
    return { ...S.makeClip(item, 10 * i, 10), _hides };
  });
  S.project.tracks = [{ ...S.makeTrack('video', ''), clips }];
  const { errors } = await importFiles(S.media.map(({ id }) => `/new/${id}.mp4`));
  expect(errors).toEqual([expect.stringMatching(/under a censor has changed .*: cut.mp4$/)]);
  // From now on it is known of which picture the oldest notes are.
  expect(clips.map(({ _hides: [{ of }] }) => of)).toEqual([['7 '], ['8 '], ['7 ']]);
});

test('a file that was gone when it was chosen can be chosen once it is back', async () => {
  host.fileKeys.mockResolvedValueOnce(['']);
  expect(await Media.entryOf('/film.mp4')).toMatchObject({ missing: true });
  const item = await Media.entryOf('/film.mp4');
  expect(item?.missing).toBeUndefined();
  expect(await Media.entryOf('/film.mp4')).toBe(item);
  expect(S.media).toEqual([item]);
});

test('many files can be stopped', async () => {
  const start = vi.spyOn(U.progress, 'start');
  host.probe.mockImplementation(async (path) => {
    if (path === '/2.mp4') start.mock.calls[0][1]!();
    return info;
  });
  const paths = [1, 2, 3, 4, 5, 6, 7, 8].map((name) => `/${name}.mp4`);
  // Those that had begun come in.
  expect(await importFiles(paths)).toEqual({ imported: 4, skipped: 4, errors: [] });
  expect(U.progress._shown).toBe(false);
});

test('a file that is ready only after another project was opened belongs to none, and nothing is made for it', async () => {
  host.jobCancel.mockResolvedValue(true);
  init();
  // An undo.
  S.emit('project');
  expect(host.jobCancel).not.toHaveBeenCalled();
  host.probe.mockImplementationOnce(async () => {
    S.newProject();
    return info;
  });
  expect(await importFiles(['/a.mp4', '/b.mp4'])).toMatchObject({ imported: 0, errors: [] });
  expect(S.media).toEqual([]);
  expect(host.jobCancel).toHaveBeenCalledWith('conversion');
});
