import { appendFileSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { SILENT, whileAnswering } from '../../desktop/silent-drives';
import { makeFilm, PICTURE, SOUND, turnRight } from '../../tests/films/make-film';
import { probe, readProbe, rotacjaZProbe } from './probe';

vi.mock('../../desktop/silent-drives', { spy: true });

const folder = mkdtempSync(join(tmpdir(), 'tavelo-probe-'));
const inFolder = (name: string) => join(folder, name);
afterAll(() => rmSync(folder, { recursive: true }));

test('a film with sound', async () => {
  const film = makeFilm(inFolder('film.mp4'), `${PICTURE} ${SOUND} -r 30000/1001 -pix_fmt yuv420p`);
  expect(await probe(film)).toMatchObject({
    width: 320,
    height: 180,
    fps: 29.97,
    fpsRat: '30000/1001',
    nbFrames: 30,
    timeBase: '1/30000',
    hasVideo: true,
    hasAudio: true,
    codec: 'h264',
    pixFmt: 'yuv420p',
    sar: '1:1',
    rotation: 0,
  });
  expect(await probe(turnRight(film))).toMatchObject({ width: 320, height: 180, rotation: 90 });
});

test('a film whose drive falls silent is no damaged one', async () => {
  const film = makeFilm(inFolder('nas.mp4'), PICTURE);
  const silent = Object.assign(new Error('silent'), { code: SILENT });
  vi.mocked(whileAnswering).mockRejectedValueOnce(silent).mockRejectedValueOnce(silent);
  await expect(probe(film)).rejects.toBe(silent);
  expect(await probe(film)).toMatchObject({ duration: 1 });
});

test('a film that begins later counts from there', async () => {
  const late = `${PICTURE} -itsoffset 0.1 ${SOUND} -c:a pcm_s16le -output_ts_offset 3`;
  const info = await probe(makeFilm(inFolder('late.mkv'), late));
  expect(info).toMatchObject({ start: 3, pictureStart: 0 });
  expect(info!.duration).toBeCloseTo(1.1, 1);
});

test.each([
  ['flac', SOUND],
  ['opus', SOUND],
  ['mp4', `${PICTURE} -g 30`],
])('a piece cut out of a %s file, whose clock goes on, has its own length', async (ending, source) => {
  const whole = makeFilm(inFolder(`whole.${ending}`), source.replace('d=1', 'd=4'));
  makeFilm(inFolder(`piece-%d.${ending}`), `-i ${whole} -f segment -segment_time 1 -c copy`);
  const { start, duration } = (await probe(inFolder(`piece-2.${ending}`)))!;
  expect([start, duration]).toEqual([expect.closeTo(2, 0), expect.closeTo(1, 0)]);
});

test('a sound has no picture but its cover', async () => {
  const sound = makeFilm(inFolder('sound.mp3'), SOUND);
  const silent = { width: 0, height: 0, fps: 30, fpsRat: '', rotation: 0 };
  expect(await probe(sound)).toMatchObject({ ...silent, hasVideo: false, hasAudio: true, codec: 'mp3' });
  const cover = makeFilm(
    inFolder('cover.mp3'),
    `-i ${sound} ${PICTURE} -map 0 -map 1 -frames:v 1 -c:v mjpeg -disposition:v attached_pic`,
  );
  const picture = { hasVideo: true, codec: 'mjpeg', width: 320, height: 180 };
  expect(await probe(cover)).toMatchObject({ ...picture, isCover: true });
});

test.each([
  ['bare.aac', ''],
  ['bare.mp3', ' -write_xing 0'],
])('%s, which holds no length, is measured', async (name, options) => {
  // The silence at the beginning takes few bytes, which misleads a guess.
  const sound = `-f lavfi -i aevalsrc=gte(t\\,5)*random(0):d=20 -q:a 4${options}`;
  expect((await probe(makeFilm(inFolder(name), sound)))?.duration).toBeCloseTo(20, 0);
});

test('what a browser recorded, which writes no length, is measured to its very end', async () => {
  const film = makeFilm(inFolder('live.mkv'), `${PICTURE.replace('d=1', 'd=7')} -live 1`);
  expect((await probe(film))?.duration).toBeCloseTo(7, 0);
  const voice = makeFilm(inFolder('live.webm'), `${SOUND} -c:a libopus -frame_duration 60 -live 1`);
  expect((await probe(voice))?.duration).toBeGreaterThan(0.99);
});

test('a film that was half downloaded tells how much of it is there', async () => {
  const whole = makeFilm(inFolder('whole.mp4'), `-f lavfi -i testsrc=d=4 -g 5 -movflags +faststart`);
  expect(await probe(whole)).not.toHaveProperty('end');
  const half = inFolder('half.mp4');
  const bytes = readFileSync(whole);
  writeFileSync(half, bytes.subarray(0, bytes.length / 2));
  const { duration, end } = (await probe(half))!;
  expect(duration).toBe(4);
  expect(end).toBeGreaterThan(1);
  expect(end).toBeLessThan(3);
  // Reading all of a large film for what a camera has put behind it would take minutes.
  appendFileSync(whole, 'made by a camera');
  expect(await probe(whole)).not.toHaveProperty('end');
});

test('only files are read', async () => {
  writeFileSync(inFolder('text.mp4'), 'no film');
  writeFileSync(inFolder('empty.mp4'), '');
  writeFileSync(inFolder('list.mp4'), 'ffconcat version 1.0\nfile film.mp4\n');
  const inputs = ['text.mp4', 'list.mp4', 'empty.mp4', 'missing.mp4', ''].map(inFolder);
  for (const input of [
    ...inputs,
    `concat:${inFolder('film.mp4')}`,
    `file:${inFolder('film.mp4')}`,
    'film.mp4',
  ])
    expect(await probe(input), input).toBeNull();
});

test('recordings with uneven times have no rate of 90,000 frames a second', () => {
  const video = { codec_type: 'video', r_frame_rate: '90000/1' };
  expect(readProbe({ streams: [video] })).toMatchObject({ fps: 60, fpsRat: '' });
});

test('a cover before the film is not taken for it', () => {
  const cover = { codec_type: 'video', codec_name: 'mjpeg', disposition: { attached_pic: 1 } };
  const film = { codec_type: 'video', codec_name: 'h264' };
  expect(readProbe({ streams: [cover, film] })).toMatchObject({ codec: 'h264', isCover: false });
});

test('what a file does not say', () => {
  const video = { codec_type: 'video', r_frame_rate: '0/0', nb_frames: 'N/A' };
  const unknown = {
    duration: 0,
    start: 0,
    fps: 30,
    fpsRat: '',
    nbFrames: 0,
    codec: '',
    fieldOrder: '',
    sar: '',
  };
  expect(readProbe({ format: { duration: 'N/A' }, streams: [video] })).toMatchObject(unknown);
  expect(readProbe({})).toMatchObject({ ...unknown, hasVideo: false, hasAudio: false });
});

test.each([
  [-90, undefined, 90],
  [-180, undefined, 180],
  [45, undefined, 0],
  [-90, '180', 90],
  [undefined, '270', 270],
  [undefined, '-90', 270],
  [undefined, '45', 90],
  [undefined, 'up', 0],
])('a matrix of %s and a tag of %s turn by %d', (rotation, rotate, expected) => {
  const other = { side_data_type: 'Spherical Mapping', rotation: 30 };
  const side_data_list = [other, { side_data_type: 'Display Matrix', rotation }];
  expect(rotacjaZProbe({ side_data_list, tags: { rotate } })).toBe(expected);
});
