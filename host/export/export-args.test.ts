/*
 * Checks the arguments of buildExportArgs twice: as text, and by running ffmpeg with them and
 * probing the film that comes out. Both parts spread their own options over `usual`, so a case
 * names only what differs from it. The runs share one temporary folder, which is removed after the
 * last test.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { makeFilm, PICTURE, SOUND } from '../../tests/films/make-film';
import { buildExportArgs, type ExportArgs } from './export-args';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { probeMedia } from '../sources/probe';

/**
 * videoBitrate 0 leaves the choice to autoBitrate, so a case has to set videoBitrate to get a rate
 * of its own.
 */
const usual: ExportArgs = {
  width: 320,
  height: 180,
  fps: 30,
  mode: 'sw',
  format: 'h264',
  crf: 16,
  videoBitrate: 0,
  autoBitrate: 20_000_000,
  av1Factor: 0.6,
  rateMode: 'variable',
  outPath: '/o/f.mp4',
  audioPath: '/t/m.wav',
  hasAudio: true,
  cpuCount: 8,
  svtSsimTune: false,
};
const HD = '-colorspace bt709 -color_primaries bt709 -color_trc bt709 -color_range tv';
/**
 * Holds the size and rate of `usual` and already includes the sound input, so it suits only cases
 * that keep these.
 */
const DRAWN = `-f rawvideo -pix_fmt yuv420p ${HD} -video_size 320x180 -framerate 30 -i - -i /t/m.wav`;
/**
 * Only for pictures that are encoded anew; the cases with "-c:v copy" go without it.
 */
const CONSTANT = '-pix_fmt yuv420p -r 30 -fps_mode cfr';
const END = '-movflags +faststart -c:a aac_mf -b:a 192k';
const AV1 = '-c:v libsvtav1 -preset';

// An av1Factor of 0 falls back to 0.6: 20,000,000 × 0.6 = 12,000,000. With autoBitrate 0 as well,
// 12,000,000 × 0.6 gives 7,200,000. crf 16 becomes 16 × 1.4 + 3 = 25.4, so 25; crf 0 counts as 18
// and gives 28. At 29.97 frames a second two seconds are 59.94 frames, hence still "-g 60", while
// both rates in the text change. A videoBitrate of 5 is raised to the least allowed.
test.each<[Partial<ExportArgs>, string]>([
  [
    { mode: 'av1h264', format: 'av1', av1Factor: 0, cpuCount: 12, faststart: false },
    `-fflags +genpts -f h264 -r 30 -i - -i /t/m.wav ${AV1} 8 -svtav1-params lp=12 -crf 25 -maxrate 12000000 ${CONSTANT} -c:a aac_mf -b:a 192k`,
  ],
  [{ mode: 'h264', hasAudio: false }, '-fflags +genpts -f h264 -r 30 -i - -c:v copy -movflags +faststart'],
  [
    { mode: 'av1hw', format: 'av1', faststart: false },
    '-f ivf -i - -i /t/m.wav -c:v copy -c:a aac_mf -b:a 192k',
  ],
  [
    { format: 'av1', svtSsimTune: true },
    `${DRAWN} ${AV1} 9 -svtav1-params lp=8:tune=2 -crf 25 -maxrate 12000000 ${CONSTANT} ${END}`,
  ],
  [
    { format: 'av1', cpuCount: 1, crf: 0, autoBitrate: 0 },
    `${DRAWN} ${AV1} 10 -svtav1-params lp=1 -crf 28 -maxrate 7200000 ${CONSTANT} ${END}`,
  ],
  [
    { format: 'av1', rateMode: 'constant', videoBitrate: 5_000_000 },
    `${DRAWN} ${AV1} 9 -svtav1-params lp=8 -b:v 3000000 ${CONSTANT} ${END}`,
  ],
  [
    { fps: 29.97, rateMode: 'constant', videoBitrate: 8_000_000 },
    `${DRAWN} -c:v h264_mf -profile:v 100 -g 60 -rate_control cbr -b:v 8000000 ${CONSTANT} ${END}`.replaceAll(
      / 30 /g,
      ' 29.97 ',
    ),
  ],
  [
    { videoBitrate: 5 },
    `${DRAWN} -c:v h264_mf -profile:v 100 -g 60 -rate_control u_vbr -b:v 1000000 ${CONSTANT} ${END}`,
  ],
])('%j', (options, expected) =>
  expect(buildExportArgs({ ...usual, ...options }).join(' ')).toBe(`-y ${expected} -f mp4 /o/f.mp4`),
);

const folder = mkdtempSync(join(tmpdir(), 'tavelo-export-'));
afterAll(() => rmSync(folder, { recursive: true }));

/** What the page sends; hardware encoders make no B-frames. */
const SENT = {
  h264: '-pix_fmt yuv420p -bf 0 -f h264',
  av1: '-pix_fmt yuv420p -c:v libaom-av1 -usage realtime -cpu-used 8 -f ivf',
  drawn: '-pix_fmt yuv420p -f rawvideo',
};

// The mode "av1h264" gets the same H.264 as "h264", but encodes it anew instead of copying it.
test.each<[keyof typeof SENT, Partial<ExportArgs>]>([
  ['h264', { mode: 'h264' }],
  ['av1', { mode: 'av1hw', format: 'av1' }],
  ['h264', { mode: 'av1h264', format: 'av1' }],
  ['drawn', { format: 'av1', rateMode: 'constant', faststart: false }],
  ['drawn', {}],
  ['drawn', { rateMode: 'constant' }],
])('a whole film with sound comes of %s by %j', async (sent, way) => {
  const pictures = makeFilm(join(folder, sent), `${PICTURE} ${SENT[sent]}`);
  const audioPath = makeFilm(join(folder, 'mix.wav'), `${SOUND} -ar 48000 -ac 2`);
  // buildExportArgs splits its own option texts at spaces but appends outPath whole, so a name
  // with spaces, a comma and quotes must survive as one argument.
  const options = { ...usual, ...way, audioPath, outPath: join(folder, 'film, 100% "done".mp4') };
  // Ending stdin tells ffmpeg that no more pictures come; otherwise it would go on waiting and the
  // film would never be finished.
  await runFfmpeg(buildExportArgs(options), undefined, (ffmpeg) => ffmpeg.stdin!.end(readFileSync(pictures)));
  const film = (await probeMedia(options.outPath))!;
  const { format: codec, fps } = options;
  expect(film).toMatchObject({ codec, pixFmt: 'yuv420p', nbFrames: 30, fps, start: 0, audioCodec: 'aac' });
  // Within 0.05 s: 30 frames at 30 a second last 1 s, but encoded sound comes in blocks and need
  // not end exactly there.
  expect(film.duration).toBeCloseTo(1, 1);
});

test('a film of drawn pictures says that its colours are those of HD', async () => {
  const outPath = join(folder, 'grey.mp4');
  // One whole frame: yuv420p takes one and a half bytes a pixel, here 86,400 in all, and 128
  // everywhere is a middle grey.
  await runFfmpeg(buildExportArgs({ ...usual, hasAudio: false, outPath }), undefined, (ffmpeg) =>
    ffmpeg.stdin!.end(new Uint8Array((320 * 180 * 3) / 2).fill(128)),
  );
  // Raw pictures carry no colour description, so these values can only come from the arguments.
  const hd = { colorSpace: 'bt709', colorPrimaries: 'bt709', colorTransfer: 'bt709', colorRange: 'tv' };
  expect(await probeMedia(outPath)).toMatchObject(hd);
});
