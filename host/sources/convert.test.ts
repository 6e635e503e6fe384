/*
 * Makes small films with ffmpeg, converts them and probes the results, down to what an interrupted
 * conversion leaves in the folder. Films and copies share one temporary folder, and a stubbed
 * server gathers the progress events. The order of the tests matters: the one on colour mapping
 * probes the phone film that an earlier one made.
 */
import { mkdtempSync, readdirSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeEach, expect, test } from 'vitest';
import type { LocalServer } from '../../desktop/types';
import { frameNumbers, makeFilm, PICTURE, SOUND } from '../../tests/films/make-film';
import { pictureArgs } from './colour-tags';
import { convert, convertSettings } from './convert';
import { jobCancel } from '../ffmpeg/long-job';
import { probeMedia } from './probe';
import { state } from '../state';
import { tonemapFilter } from './tone-mapping';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-convert-'));
state.TEMP_DIR = folder;
let events: unknown[] = [];
state.server = {
  push: (event, payload) => events.push([event, payload]),
} as Partial<LocalServer> as LocalServer;
beforeEach(() => void (events = []));
afterAll(() => rmSync(folder, { recursive: true }));

// 29.97 is rounded to 30, but 12.9 is cut to 12. Numbers out of range go to the nearest limit,
// except that an fps below zero means the film's own times.
test.each([
  [undefined, { crf: 18, fps: 0 }],
  [
    { crf: 40, fps: 29.97 },
    { crf: 28, fps: 30 },
  ],
  [
    { crf: 5, fps: 500 },
    { crf: 10, fps: 240 },
  ],
  [
    { crf: 'abc', fps: 'abc' },
    { crf: 18, fps: 0 },
  ],
  [
    { crf: 12.9, fps: -1 },
    { crf: 12, fps: 0 },
  ],
])('the request %j is made with %j', (options, expected) =>
  expect(convertSettings(options as Parameters<typeof convertSettings>[0])).toEqual(expected),
);

const TEN_BIT = '-f lavfi -i testsrc2=s=320x180:r=30:d=1,format=yuv444p10le';

test('a film of a phone becomes an ordinary one, once', async () => {
  const hlg = '-color_primaries bt2020 -color_trc arib-std-b67 -colorspace bt2020nc';
  const film = makeFilm(
    join(folder, 'phone.mkv'),
    `${TEN_BIT},crop=319:179:exact=1 ${SOUND} -c:v ffv1 ${pictureArgs([], hlg.split(' ')).join(' ')}`,
  );
  // Started together, both calls ask for the same file before it exists; neither may fail or get
  // another path.
  const made = await Promise.all([convert(film), convert(film)]);
  expect(made[1]).toBe(made[0]);
  const ordinary = { colorTransfer: 'bt709', colorPrimaries: 'bt709', colorSpace: 'bt709', colorRange: 'tv' };
  // The crop left 319 by 179, and each side loses one pixel, as yuv420p needs even sizes.
  expect(await probeMedia(made[0])).toMatchObject({
    codec: 'h264',
    pixFmt: 'yuv420p',
    width: 318,
    height: 178,
    nbFrames: 30,
    hasAudio: true,
    ...ordinary,
  });
  expect(events[0]).toEqual([
    'jobProgress',
    { job: 'conversion', file: 'phone.mkv', pct: expect.any(Number) },
  ]);

  // The finished copy is found by the key in its name, so no ffmpeg step runs and no progress is
  // told.
  events = [];
  expect(await convert(film)).toBe(made[0]);
  expect(events).toEqual([]);
});

test('a recording gets even times and its own file for each quality', async () => {
  // Half of the frames are missing, as where nothing moved on the screen.
  const film = makeFilm(
    join(folder, 'screen.webm'),
    `-f lavfi -i testsrc2=s=320x180:r=30:d=1,select=lt(mod(n\\,10)\\,5) -c:v libvpx -fps_mode passthrough`,
  );
  const made = await convert(film, { crf: 15, fps: 30 });
  expect(await probeMedia(made)).toMatchObject({ fpsRat: '30/1', hasAudio: false });
  // Frames 0 to 4, 10 to 14 and 20 to 24 were kept, 15 in all. Filling the gaps at 30 a second up
  // to frame 24 gives about 25.
  expect((await probeMedia(made))!.nbFrames).toBeGreaterThan(23);
  expect(await convert(film, { crf: 12, fps: 30 })).not.toBe(made);
});

test('a window that was resized while it was recorded is not stretched', async () => {
  const sizes = ['80x60', '20x60'].map((size) =>
    makeFilm(join(folder, `${size}.webm`), `-f lavfi -i color=white:s=${size}:r=10:d=1 -c:v libvpx`),
  );
  const list = join(folder, 'sizes.txt');
  writeFileSync(list, sizes.map((path) => `file ${path}\n`).join(''));
  // Copying without encoding keeps the size of each piece, so the picture changes from 80x60 to
  // 20x60 in the middle of the stream.
  const film = makeFilm(join(folder, 'window.webm'), `-f concat -safe 0 -i ${list} -c copy`);
  const light = frameNumbers(await convert(film, { crf: 15, fps: 10 }));
  // Were the narrow picture stretched to the first size, the last frame would be as light as the
  // first. Unstretched, it fills 20 of the 80 columns, and the rest is dark padding.
  expect(light[0]).toBeGreaterThan(210);
  // A quarter of the picture.
  expect(light.at(-1)).toBeLessThan(70);
});

test('colours are mapped for HDR only, and where ffmpeg can do it', async () => {
  const info = (await probeMedia(join(folder, 'phone.mkv')))!;
  const pq = tonemapFilter(
    { ...info, colorTransfer: 'SMPTE2084', colorRange: 'pc' },
    new Set(['zscale', 'tonemap']),
  );
  expect(pq).toMatch(/^zscale=tin=smpte2084:pin=bt2020:min=bt2020nc:rin=pc:t=linear:/);
  // A set without zscale rules the mapping out, while `null` in its place does not, as the
  // untagged film below shows.
  expect(tonemapFilter(info, new Set(['tonemap']))).toBe('');
  expect(tonemapFilter({ ...info, colorTransfer: 'bt709' }, null)).toBe('');
  expect(tonemapFilter(null, null)).toBe('');

  // Some phones name the colours in the header only: the frames come without them.
  const untagged = makeFilm(join(folder, 'untagged.mp4'), `${TEN_BIT} -vf ${tonemapFilter(info, null)}`);
  expect(await probeMedia(untagged)).toMatchObject({ colorTransfer: 'bt709' });
});

test('a sound loses its cover, not its music', async () => {
  // The music is alac and is only copied into the song, so aac at the end shows that the sound was
  // really converted.
  const music = makeFilm(join(folder, 'music.m4a'), `${SOUND} -c:a alac`);
  const cover = `${PICTURE.replace('r=30', 'r=1')} -map 0 -map 1 -c:v mjpeg -disposition:v attached_pic`;
  const sound = makeFilm(join(folder, 'song.m4a'), `-i ${music} ${cover} -c:a copy`);
  expect(await probeMedia(await convert(sound))).toMatchObject({ hasVideo: false, audioCodec: 'aac' });
});

test.each([
  ['is cancelled', () => jobCancel('conversion'), /^cancelled$/],
  ['loses its source', (film: string) => truncateSync(film, 200_000), /Plik źródłowy/],
])('a conversion that %s leaves nothing behind', async (_, interrupt, reason) => {
  const film = makeFilm(join(folder, 'long.mkv'), '-f lavfi -i testsrc2=s=1280x720:r=30:d=20 -c:v mpeg4');
  const before = readdirSync(folder);
  // The expectation is attached before the interruption, so the rejection has a handler when it
  // comes.
  const outcome = expect(convert(film)).rejects.toThrow(reason);
  // A new name in the folder means that the conversion has begun to write. Interrupted sooner, it
  // would not show whether the unfinished file is removed.
  while (readdirSync(folder).length === before.length) await new Promise((next) => setTimeout(next, 10));
  interrupt(film);
  await outcome;
  expect(readdirSync(folder)).toEqual(before);
});
