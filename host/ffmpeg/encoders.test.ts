import { mkdtempSync, rmSync, utimesSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { makeFilm, PICTURE, SOUND } from '../../tests/films/make-film';
import { gopKlatek, mfBitrate, mfEncoderArgs, proxyBitrate } from './encoders';

test.each([
  [1920, 1080, 30, 18, 7_464_960],
  [0, 0, 0, 18, 7_464_960],
  [3840, 2160, 60, 18, 59_719_680],
  [3840, 2160, 60, 12, 174_182_400],
  [3840, 2160, 60, 13, 99_532_800],
  [3840, 2160, 60, 19, 34_836_480],
  [3840, 2160, 60, 24, 24_883_200],
  [3840, 2160, 60, 100, 24_883_200],
  [3840, 2160, 60, NaN, 24_883_200],
  [7680, 4320, 60, 12, 200_000_000],
  [1024, 576, 25, 18, 6_000_000],
])('%d × %d at %d frames and quality %d takes %d bit/s', (width, height, fps, crf, expected) =>
  expect(mfBitrate(width, height, fps, crf)).toBe(expected),
);

test.each([
  [1920, 1080, 30, 12_441_600],
  [3840, 2160, 30, 49_766_400],
  [3840, 2160, 60, 80_000_000],
  [640, 360, 30, 8_000_000],
])('a copy of %d × %d at %d frames to seek in takes %d bit/s', (width, height, fps, expected) =>
  expect(proxyBitrate(width, height, fps)).toBe(expected),
);

test('a working file has a keyframe every six frames', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-encoders-'));
  const camera = makeFilm(join(folder, 'camera.mp4'), `${PICTURE} -g 15 -sc_threshold 0`);
  // The encoders' names of Windows are translated where ffmpeg is started.
  const args = mfEncoderArgs(null, 18).join(' ').replace('h264_mf -rate_control u_vbr', 'libx264');
  const work = makeFilm(join(folder, 'work.mp4'), `${PICTURE} ${args}`);
  const sound = makeFilm(join(folder, 'sound.wav'), SOUND);
  expect(await Promise.all([camera, work, sound, join(folder, 'missing.mp4')].map(gopKlatek))).toEqual([
    15,
    6,
    null,
    null,
  ]);

  makeFilm(camera, `${PICTURE} -g 10 -sc_threshold 0`);
  utimesSync(camera, 1, 1);
  expect(await gopKlatek(camera)).toBe(10);
  rmSync(folder, { recursive: true });
});
