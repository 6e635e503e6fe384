/*
 * Builds a small disc folder from one PAL film cut in two and follows it from a picked part to the
 * finished MP4; the rest covers refusals and the helpers for parts, names and widths. The folders
 * in `state` lie in a temporary one. A stubbed server collects the file names from progress
 * events, so an empty set means that no conversion reported any work.
 */
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import type { LocalServer } from '../../desktop/types';
import { makeFilm, SOUND } from '../../tests/films/make-film';
import { discName, dvdConvert, dvdScaledWidth, dvdTitle, dvdTitleFiles } from './dvd';
import { probeMedia } from './probe';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-dvd-'));
state.dataFolder = join(folder, 'data');
state.TEMP_DIR = join(folder, 'temp');
const files = new Set<string>();
state.server = {
  push: (_, payload) => files.add((payload as { file: string }).file),
} as Partial<LocalServer> as LocalServer;
afterAll(() => rmSync(folder, { recursive: true }));

/** A folder of a disc whose title 1 has two parts that are no films by themselves. */
function makeDisc(name: string): string {
  const disc = join(folder, name, 'VIDEO_TS');
  mkdirSync(disc, { recursive: true });
  const picture = '-f lavfi -i testsrc2=s=720x576:r=25:d=1';
  const whole = readFileSync(
    makeFilm(join(disc, 'whole.vob'), `${picture} ${SOUND} -target pal-dvd -aspect 16:9 -flags +ilme+ildct`),
  );
  // The cut falls at an arbitrary byte, so the parts must be joined byte by byte to give back all
  // 25 frames.
  const middle = Math.floor(whole.length / 2);
  writeFileSync(join(disc, 'VTS_01_1.VOB'), whole.subarray(0, middle));
  writeFileSync(join(disc, 'vts_01_2.vob'), whole.subarray(middle));
  // Title 1 must leave out both: the first is its menu, the second belongs to title 2.
  for (const part of ['VTS_01_0.VOB', 'VTS_02_1.VOB']) writeFileSync(join(disc, part), 'menu');
  writeFileSync(join(disc, 'VTS_01_3.VOB'), '');
  return disc;
}

test('a title is found by any of its parts and becomes one film that stays', async () => {
  const disc = makeDisc('Holiday 2007');
  // The menu is picked, yet parts 1 and 2 come back, and the empty part 3 is dropped.
  const title = (await dvdTitle(join(disc, 'VTS_01_0.VOB')))!;
  const parts = ['VTS_01_1.VOB', 'vts_01_2.vob'].map((name) => join(disc, name));
  const bytes = readFileSync(join(disc, 'whole.vob')).length;
  expect(title).toEqual({ files: parts, title: 'VTS_01', index: 1, name: 'Holiday 2007 — DVD 1', bytes });

  const film = await dvdConvert({ ...title, projectPath: null });
  expect(film).toMatch(/\/data\/recordings\/Holiday 2007 — DVD 1 \[[0-9a-f]{8}\]\.mp4$/);
  const info = (await probeMedia(film))!;
  // PAL at 16:9 has pixels of 64:45, and 720 * 64 / 45 = 1024.
  expect(info).toMatchObject({
    width: 1024,
    height: 576,
    sar: '1:1',
    start: 0,
    nbFrames: 25,
    fieldOrder: 'progressive',
    codec: 'h264',
    hasAudio: true,
  });
  expect([...files]).toEqual(['VTS_01_1.VOB']);

  // The same disc in another drive is found again without its films being read.
  const copies = parts.map((_, i) => join(folder, `VTS_01_${i + 1}.VOB`));
  // The key holds upper-case names and sizes but no folders, so the copy of `vts_01_2.vob` under a
  // name in capitals still matches.
  for (const [i, part] of parts.entries()) copyFileSync(part, copies[i]);
  files.clear();
  // No project lies at `a.ludra`, so the film is looked for where it went without one.
  expect(await dvdConvert({ files: copies, name: title.name, projectPath: 'a.ludra' })).toBe(film);
  expect([...files]).toEqual([]);

  const project = join(folder, 'Wedding.LUDRA');
  writeFileSync(project, '{}');
  // The slash in the name is replaced, which keeps the film inside the project's media folder.
  const inProject = await dvdConvert({ ...title, name: '../x', projectPath: project });
  expect(inProject.startsWith(join(folder, 'Wedding_media', '.. x ['))).toBe(true);
});

test('what is no film of a disc is refused and leaves nothing', async () => {
  const text = join(folder, 'text.vob');
  writeFileSync(text, 'no film');
  // By its ending alone it passes as a title of its own; only probing finds that it holds no
  // picture.
  expect(await dvdTitle(text)).toMatchObject({ files: [text], title: null, index: 0, name: 'text.vob' });
  const convert = (...paths: string[]) => dvdConvert({ files: paths, name: 'Bad', projectPath: null });
  await expect(convert(text)).rejects.toThrow('DVD: ffprobe nie rozpoznał strumienia wideo');
  await expect(convert(join(folder, 'missing.vob'), '/etc/passwd')).rejects.toThrow('DVD: brak plików');

  const empty = join(folder, 'empty.vob');
  writeFileSync(empty, '');
  for (const path of [empty, '/etc/passwd', folder, 'text.vob', '']) expect(await dvdTitle(path)).toBeNull();

  const odd = join(folder, 'a|b.vob');
  copyFileSync(text, odd);
  // `|` separates the parts in ffmpeg's concat input, so a path that contains it can't be joined
  // with others.
  await expect(convert(text, odd)).rejects.toThrow(odd);
  expect(existsSync(state.TEMP_DIR)).toBe(false);
});

/**
 * The names are unsorted, and `VTS_01_10.VOB` belongs to no title because a part's number has one
 * digit.
 */
const names = [
  'VTS_01_0.VOB',
  'VTS_01_2.VOB',
  'VTS_02_1.VOB',
  'VTS_01_1.VOB',
  'VTS_01_10.VOB',
  'VTS_01_1.IFO',
];

test.each([
  ['vts_01_3.vob', names, 'VTS_01', 1, ['VTS_01_1.VOB', 'VTS_01_2.VOB']],
  ['VTS_03_0.VOB', names, 'VTS_03', 3, ['VTS_03_0.VOB']],
  ['VTS_01_10.VOB', names, null, 0, ['VTS_01_10.VOB']],
  ['VIDEO_TS.VOB', names, null, 0, ['VIDEO_TS.VOB']],
  ['MOVIE.VRO', names, null, 0, ['MOVIE.VRO']],
])('%s belongs to a title', (fileName, dirNames, title, index, parts) =>
  expect(dvdTitleFiles(fileName, dirNames)).toEqual({ title, index, files: parts }),
);

// A `VIDEO_TS` folder takes the name of the one above it; the root and a bare drive have no name
// to give.
test.each([
  ['/films/Wedding/VIDEO_TS', 'Wedding'],
  ['/films/Wedding', 'Wedding'],
  ['/video_ts', 'DVD'],
  ['E:\\', 'DVD'],
])('the disc in %s is called %s', (path, name) => expect(discName(path)).toBe(name));

// 720 * 32 / 27 is 853.3, which is cut to the even 852. A missing ratio or one with a zero leaves
// the width as it is.
test.each([
  ['16:15', 768],
  ['64:45', 1024],
  ['8:9', 640],
  ['32:27', 852],
  ['', 720],
  ['0:1', 720],
  ['1:0', 720],
])('720 pixels of %s are %d square ones', (sar, width) => expect(dvdScaledWidth(720, sar)).toBe(width));
