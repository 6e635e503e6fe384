/*
 * Checks how arguments written for Windows' encoders are translated, first as plain text against
 * invented lists of encoders, then with the installed ffmpeg, whose film is examined by ffprobe.
 * The last test covers a tool that is not there.
 */
import { spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { translateEncoders } from './encoders';
import { toolPath } from '../find-program';
import { startTool } from './tools';

const translate = (args: string, ...available: string[]) =>
  translateEncoders(args.split(' '), () => new Set(available)).join(' ');

/**
 * The output name must stay the last word, as the test with the real ffmpeg cuts it off and puts
 * its own path there.
 */
const constant =
  '-c:v h264_mf -profile:v 100 -g 60 -rate_control cbr -b:v 8000000 -c:a aac_mf -b:a 192k o.mp4';

// With `-g 6` the keyframes are close, so the limit is 6000000 * 1.5 = 9000000; with `-g 60` it
// stays 6000000. The buffer holds two seconds, 12000000, but only one with cbr. Where no
// substitute is installed, the arguments come back unchanged, and a file named like an encoder is
// left alone.
test.each([
  [
    constant,
    ['libx264', 'aac'],
    '-c:v libx264 -preset veryfast -profile:v high -g 60 -maxrate 8000000 -bufsize 8000000 -b:v 8000000 -c:a aac -b:a 192k o.mp4',
  ],
  [
    '-c:v h264_mf -g 60 -rate_control u_vbr -b:v 6000000',
    ['libx264'],
    '-c:v libx264 -preset veryfast -g 60 -maxrate 6000000 -bufsize 12000000 -b:v 6000000',
  ],
  [
    '-c:v h264_mf -rate_control u_vbr -b:v 6000000 -g 6',
    ['libx264'],
    '-c:v libx264 -preset veryfast -maxrate 9000000 -bufsize 12000000 -b:v 6000000 -g 6',
  ],
  ['-c:v h264_mf -rate_control u_vbr -b:v 6000000', ['libopenh264'], '-c:v libopenh264 -b:v 6000000'],
  [constant, ['h264_mf', 'aac_mf', 'libx264', 'aac'], constant],
  [constant, [], constant],
  ['-c:v copy -c:a aac_mf h264_mf.mp4', ['libx264', 'aac_at', 'aac'], '-c:v copy -c:a aac_at h264_mf.mp4'],
])('%s with %j', (args, available, expected) => expect(translate(args, ...available)).toBe(expected));

test('the installed ffmpeg takes the translated arguments and makes a film', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-tools-'));
  const film = join(folder, 'film.mp4');
  const source = '-v error -f lavfi -i testsrc2=s=320x180:r=30:d=1 -f lavfi -i sine=d=1 -pix_fmt yuv420p';
  const ffmpeg = startTool('ffmpeg', [...source.split(' '), ...constant.split(' ').slice(0, -1), film]);
  let errors = '';
  ffmpeg.stderr!.on('data', (text) => (errors += text));
  const [code] = await once(ffmpeg, 'close');
  // `-v error` silences all but errors, so any text here counts as a failure.
  expect([code, errors]).toEqual([0, '']);

  const args = ['-v', 'error', '-show_entries', 'stream=codec_name', '-of', 'csv=p=0', film];
  const probe = spawnSync(toolPath('ffprobe')!, args, { encoding: 'utf8' });
  expect(probe.stdout.split('\n').filter(Boolean)).toEqual(['h264', 'aac']);
  rmSync(folder, { recursive: true });
});

test('a missing tool has no path, and starting it reports an error', async () => {
  vi.stubEnv('PATH', '/nowhere');
  expect(toolPath('ffprobe')).toBeNull();
  // `once` rejects when an `error` event comes before the awaited one, which is how the failed
  // start gets here.
  await expect(once(startTool('ffprobe', []), 'close')).rejects.toThrow('ENOENT');
  vi.unstubAllEnvs();
});
