import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import type { MediaInfo, RefreshParams } from '../../common/bridge';
import { refreshParams } from '../../common/refresh-params';
import { makeFilm, SOUND } from '../../tests/films/make-film';
import { mfAudioArgs, mfEncoderArgs } from '../ffmpeg/encoders';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { probeMedia, readProbe } from '../sources/probe';
import { buildRefreshArgs, denoiseFilter, refreshFilter, refreshOutSize } from './refresh-args';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-refresh-'));
afterAll(() => rmSync(folder, { recursive: true }));

const info = (facts: Partial<MediaInfo>): MediaInfo => ({ ...readProbe({}), ...facts });

const DENOISE = 'atadenoise=0a=0.070:1a=0.070:2a=0.070:0b=0.175:1b=0.175:2b=0.175:s=9';
const SPECTRAL = 'fftdnoiz=sigma=5.0:amount=1:block=16:overlap=0.5';
const FINE = 'nlmeans=s=3.5:p=7:r=15';

test('the picture is deinterlaced, cleaned, enlarged and sharpened, in this order', () => {
  const tape = info({ width: 720, height: 576, fieldOrder: 'TT' });
  expect(refreshFilter(refreshParams({}), tape, null)).toBe(
    `yadif=mode=0:parity=-1:deint=0,${DENOISE},${SPECTRAL},scale=w=-2:h=1080:flags=lanczos,cas=strength=0.40`,
  );
  const nothing: Partial<RefreshParams> = { denoise: 0, sharpen: 0, scale: 'keep', deinterlace: 'off' };
  expect(refreshFilter(refreshParams(nothing), tape, null)).toBe('');
});

test.each<[RefreshParams['denoiseMode'], string[] | null, string]>([
  ['fast', null, `${DENOISE},${SPECTRAL}`],
  ['fine', null, FINE],
  ['fine', ['atadenoise', 'nlmeans', 'hqdn3d'], FINE],
  ['fine', ['atadenoise'], DENOISE],
  ['fast', ['hqdn3d', 'nlmeans'], 'hqdn3d=luma_spatial=4.0:chroma_spatial=3.0:luma_tmp=6.0:chroma_tmp=4.5'],
  ['fast', ['atadenoise', 'bilateral'], `${DENOISE},bilateral=sigmaS=3.0:sigmaR=0.100`],
  ['fast', ['nlmeans'], FINE],
  ['fast', ['cas'], ''],
])('%s denoising with %j', (denoiseMode, filters, expected) =>
  expect(denoiseFilter({ denoise: 5, denoiseMode }, filters && new Set(filters))).toBe(expected),
);

test.each<[RefreshParams['scale'], number, number, MediaInfo['rotation'], number, number]>([
  ['1080', 720, 576, 0, 1350, 1080],
  ['720', 640, 480, 0, 960, 720],
  ['720', 1920, 1080, 0, 1920, 1080],
  ['keep', 640, 480, 0, 640, 480],
  ['1080', 0, 0, 0, 0, 0],
  // An upright film is higher than it is stored.
  ['1080', 1280, 720, 90, 720, 1280],
  ['1080', 640, 360, 270, 608, 1080],
])('"%s" makes of %d × %d, turned by %d, a picture of %d × %d', (scale, w, h, rotation, width, height) =>
  expect(refreshOutSize({ scale }, info({ width: w, height: h, rotation }))).toEqual({ width, height }),
);

const PICTURE = '-f lavfi -i testsrc2=s=96x54:r=25:d=0.5';
const HLG = 'transfer=arib-std-b67:colorprim=bt2020:colormatrix=bt2020nc';

test.each<[string, string, Partial<RefreshParams>, string[] | null]>([
  ['a film with sound', `${PICTURE} ${SOUND} -t 0.5`, { scale: '720', deinterlace: 'on' }, null],
  [
    'an HDR film',
    `${PICTURE} -c:v libx265 -x265-params log-level=none:${HLG} -pix_fmt yuv420p10le`,
    {},
    null,
  ],
  ['an odd size', `${PICTURE.replace('96x54', '95x53')} -pix_fmt yuv444p`, {}, null],
  ['the strongest', PICTURE, { denoise: 10, sharpen: 1 }, null],
  ['hqdn3d', PICTURE, { denoise: 10 }, ['hqdn3d']],
  ['bilateral', PICTURE, { denoise: 10 }, ['bilateral']],
  ['nlmeans', PICTURE, { denoise: 10 }, ['nlmeans']],
])('ffmpeg refreshes %s', async (name, film, given, filters) => {
  const src = makeFilm(join(folder, `${name}.mp4`), film);
  const out = join(folder, `${name} refreshed.mp4`);
  const source = (await probeMedia(src))!;
  const params = refreshParams({ scale: 'keep', ...given });
  const filter = refreshFilter(params, source, filters && new Set(filters));
  const videoArgs = mfEncoderArgs(source, 15);
  const stretch = { start: 0.12, duration: 0.2 };
  await runFfmpeg(
    buildRefreshArgs({
      src,
      out,
      tracks: [],
      ...stretch,
      filter,
      info: source,
      videoArgs,
      audioArgs: mfAudioArgs(),
    }),
  );
  const { width, height } = refreshOutSize(params, source);
  expect(await probeMedia(out)).toMatchObject({
    width: width - (width % 2),
    height: height - (height % 2),
    nbFrames: 5,
    hasAudio: source.hasAudio,
  });
});
