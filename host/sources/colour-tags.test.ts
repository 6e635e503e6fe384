/*
 * Checks which colour tags a film gets from its codec, range, matrix name and height, then that
 * applying them leaves the brightness alone. The table needs no film; the last test writes one
 * with ffmpeg and reads back its tags and its first pixel.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { toolPath } from '../../desktop/find-program';
import { makeFilm } from '../../tests/films/make-film';
import { colourTags, pictureArgs, type ColourInfo } from './colour-tags';
import { probeMedia } from './probe';

// A named matrix outweighs the limit of 720 lines: bt709 stays bt709 at 480, and bt470bg counts as
// old footage at 1080.
test.each<[string, number, string, Partial<ColourInfo>?]>([
  ['', 576, 'smpte170m'],
  ['bt470bg', 1080, 'smpte170m'],
  ['gbr', 1080, 'smpte170m'],
  ['', 1080, 'bt709'],
  ['bt709', 480, 'bt709'],
  ['bt2020nc', 2160, 'bt709'],
  ['', 1080, 'smpte170m', { codec: 'vp9' }],
  ['', 1080, 'smpte170m', { colorRange: 'pc' }],
])('colours "%s" of a film %d pixels high are those of %s %j', (colorSpace, height, expected, more = {}) => {
  const tags = colourTags({ codec: 'h264', colorRange: '', colorSpace, height, ...more });
  expect(tags[tags.indexOf('-colorspace') + 1]).toBe(expected);
});

test('a film gets its colours and stays as bright as it was', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-colours-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const tags = colourTags({ codec: 'h264', colorRange: '', colorSpace: '', height: 64 });
  const white = '-f lavfi -i color=white:s=64x64:d=0.1,format=yuv420p';
  const film = makeFilm(join(folder, 'white.mp4'), `${white} ${pictureArgs([], tags).join(' ')}`);
  const sd = { colorPrimaries: 'smpte170m', colorTransfer: 'smpte170m', colorSpace: 'smpte170m' };
  expect(await probeMedia(film)).toMatchObject({ ...sd, colorRange: 'tv' });
  const [light] = execFileSync(toolPath('ffmpeg')!, ['-v', 'error', '-i', film, '-f', 'rawvideo', '-']);
  // The first byte of raw yuv420p is the brightness of the top left pixel, and 235 is white in the
  // limited range. A conversion of the range would show here.
  expect(light).toBe(235);
});
