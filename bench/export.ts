// How fast films are exported without graphics hardware, against ffmpeg and MLT making them straight from the source.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { startTool } from '../desktop/ffmpeg/tools';
import { findProgram } from '../desktop/find-program';
import { buildExportArgs } from '../host/export/export-args';
import { svtHasSsimTune } from '../host/ffmpeg/svt-tune';
import { openEditor } from '../tests/editor';
import { type FilmProject, openProject, startExport } from '../tests/films/film-export';
import { makeFilm } from '../tests/films/make-film';

const FPS = 30;
const SECONDS = 20;
const FADE = 1;
const CUT_EVERY = 3;
const POLL_MS = 10;

interface Size {
  width: number;
  height: number;
  /** Bit/s that the export gives to films of this size. */
  bitrate: number;
}

const FULL_HD: Size = { width: 1920, height: 1080, bitrate: 15_600_000 };
const FOUR_K: Size = { width: 3840, height: 2160, bitrate: 58_500_000 };

/** Like a camera's film: without the limit its first half second is 14 MB, which no film has. */
const source = ({ width, height }: Size) =>
  `-f lavfi -i testsrc2=s=${width}x${height}:r=${FPS}:d=${SECONDS + CUT_EVERY + FADE} -vf noise=alls=10:allf=t -c:v libx264 -preset veryfast -b:v 16M -maxrate 20M -bufsize 8M -pix_fmt yuv420p`;
const TITLE = '-f lavfi -i color=white@0.9:s=1200x160,format=rgba -frames:v 1';

type Track = FilmProject['tracks'][number];

interface Film {
  name: string;
  format?: 'av1';
  source: Size;
  written: Size;
  /** From the top. */
  tracks: Track[];
  /** The same film without its title in the words of ffmpeg: what it reads, and through which filters. */
  ffmpeg: string;
  /** In those of MLT. */
  melt: string;
}

const whole = { start: 0, duration: SECONDS };
const title: Track = [{ file: 'title', ...whole, transform: { y: 300, scale: 0.6 } }];
const film: Track = [{ file: 'film', ...whole }];
const READ = `-t ${SECONDS} -i film`;
const PLAY = `film in=0 out=${SECONDS * FPS - 1}`;

/** Each piece shows another part of the source, so that every crossfade mixes two pictures. */
const pieces = Array.from({ length: Math.ceil(SECONDS / CUT_EVERY) }, (_, i) => {
  const start = i * CUT_EVERY;
  const duration = Math.min(CUT_EVERY, SECONDS - start);
  const isLast = start + duration === SECONDS;
  return { start, duration, in: SECONDS - start - duration, read: isLast ? duration : duration + FADE };
});
const crossfaded = (looks: object): Track =>
  pieces.map((piece) => ({
    file: 'film',
    start: piece.start,
    duration: piece.duration,
    in: piece.in,
    ...looks,
    transition: { type: 'fade', duration: FADE },
  }));

function crossfadedByFfmpeg(look: string): string {
  const inputs = pieces.map((piece) => `-ss ${piece.in} -t ${piece.read} -i film`);
  const fades = pieces.slice(1).map(({ start }, i) => {
    const before = i === 0 ? '[0]' : `[faded${i}]`;
    return `${before}[${i + 1}]xfade=duration=${FADE}:offset=${start}[faded${i + 1}]`;
  });
  const end = `[faded${pieces.length - 1}]${look}`;
  return `${inputs.join(' ')} -filter_complex ${[...fades, end].join(';')}`;
}

const crossfadedByMelt = pieces
  .map((piece, i) => {
    const clip = `film in=${piece.in * FPS} out=${(piece.in + piece.read) * FPS - 1}`;
    return i > 0 ? `${clip} -mix ${FADE * FPS} -mixer luma` : clip;
  })
  .join(' ');

const LOOK = { effects: { brightness: 1.1, contrast: 1.1, saturate: 1.2 } };
const FFMPEG_LOOK = 'eq=brightness=0.05:contrast=1.1:saturation=1.2';
const MELT_LOOK = '-filter avfilter.eq av.brightness=0.05 av.contrast=1.1 av.saturation=1.2';
const TO_HD = `scale=${FULL_HD.width}:${FULL_HD.height}`;
/** Where a hand leaves it: between whole pixels. */
const CORNER = { x: 613.7, y: -340.3, scale: 0.317 };
const [cornerW, cornerH] = [608, 342];
const [cornerX, cornerY] = [1270, 29];

const plain = { source: FULL_HD, written: FULL_HD, tracks: [title, film], ffmpeg: READ, melt: PLAY };

const FILMS: Film[] = [
  { name: 'HD', ...plain },
  { name: 'HD', ...plain, format: 'av1' },
  { name: '4K', ...plain, source: FOUR_K, written: FOUR_K },
  {
    name: 'HD, a film in its corner',
    ...plain,
    tracks: [[{ file: 'film', ...whole, in: FADE, transform: CORNER }], film],
    ffmpeg: `${READ} -ss ${FADE} ${READ} -filter_complex [1]scale=${cornerW}:${cornerH}[small];[0][small]overlay=${cornerX}:${cornerY}`,
    melt: `${PLAY} -track film in=${FADE * FPS} out=${(SECONDS + FADE) * FPS - 1} -transition composite geometry=${cornerX}/${cornerY}:${cornerW}x${cornerH} a_track=0 b_track=1`,
  },
  {
    name: 'HD, crossfades',
    ...plain,
    tracks: [title, crossfaded({})],
    ffmpeg: crossfadedByFfmpeg('null'),
    melt: crossfadedByMelt,
  },
  {
    name: 'HD, graded, crossfades',
    ...plain,
    tracks: [title, crossfaded(LOOK)],
    ffmpeg: crossfadedByFfmpeg(FFMPEG_LOOK),
    melt: `${crossfadedByMelt} ${MELT_LOOK}`,
  },
  { name: '4K written in HD', ...plain, source: FOUR_K, ffmpeg: `${READ} -vf ${TO_HD}` },
  {
    name: '4K written in HD, graded',
    ...plain,
    source: FOUR_K,
    tracks: [title, [{ file: 'film', ...whole, ...LOOK }]],
    ffmpeg: `${READ} -vf ${TO_HD},${FFMPEG_LOOK}`,
    melt: `${PLAY} ${MELT_LOOK}`,
  },
];

/** The file has a path of its own each time, which may hold blanks. */
const words = (text: string, film: string): string[] =>
  text.split(' ').map((word) => (word === 'film' ? film : word));

async function secondsOf(work: () => Promise<unknown>): Promise<number> {
  const began = performance.now();
  await work();
  return (performance.now() - began) / 1000;
}

/** ffmpeg alone, with the settings that it gets from the export. */
async function encode({ format: wanted, written, ffmpeg }: Film, path: string, out: string): Promise<void> {
  const format = wanted ?? 'h264';
  const args = buildExportArgs({
    format,
    // Reads a film, where an export without hardware reads pictures.
    mode: 'av1h264',
    ...written,
    fps: FPS,
    crf: 16,
    videoBitrate: 0,
    autoBitrate: written.bitrate,
    av1Factor: 0.6,
    rateMode: 'variable',
    hasAudio: false,
    audioPath: null,
    outPath: out,
    cpuCount: availableParallelism(),
    svtSsimTune: format === 'av1' && (await svtHasSsimTune()),
  });
  const afterInput = args.slice(args.indexOf('-') + 1);
  const [code] = await once(
    startTool('ffmpeg', ['-y', ...words(ffmpeg, path), ...afterInput], { stdio: 'ignore' }),
    'close',
  );
  if (code !== 0) throw new Error(`ffmpeg ended with ${code}`);
}

/** With all processors and no frame left out. */
async function encodeByMelt({ written, melt }: Film, path: string, out: string): Promise<void> {
  const encoder = `vcodec=libx264 preset=veryfast vb=${written.bitrate} an=1 real_time=-${availableParallelism()}`;
  const profile = written === FOUR_K ? 'uhd_2160p_30' : 'atsc_1080p_30';
  const consumer = ['-consumer', `avformat:${out}`, ...encoder.split(' ')];
  const melting = spawn('melt', ['-silent', '-profile', profile, ...words(melt, path), ...consumer], {
    stdio: 'ignore',
    env: { ...process.env, QT_QPA_PLATFORM: 'offscreen' },
  });
  const [code] = await once(melting, 'close');
  if (code !== 0 || !existsSync(out)) throw new Error(`melt ended with ${code}`);
}

async function compare(made: Film): Promise<{ name: string; value: string; against: string }> {
  const editor = await openEditor();
  try {
    const { page, folder } = editor;
    const path = makeFilm(join(folder, 'source.mp4'), source(made.source));
    const files = { film: path, title: makeFilm(join(folder, 'title.png'), TITLE) };
    await openProject(editor, { files, tracks: made.tracks });
    const alone = () => secondsOf(() => encode(made, path, join(folder, 'plain.mp4')));
    const before = await alone();
    const { format = 'h264', written } = made;
    const target = await startExport(editor, 'film', { expRes: `${written.height}`, expFormat: format });
    const exported = await secondsOf(async () => {
      // Who drives the page is told of every message to the host, which takes more time than the export itself.
      await page.context().browser()!.close();
      while (!existsSync(target)) await sleep(POLL_MS);
    });
    // Others may use the machine more at one time than at another.
    const byFfmpeg = (before + (await alone())) / 2;
    const byMelt =
      format === 'h264' && findProgram('melt')
        ? await secondsOf(() => encodeByMelt(made, path, join(folder, 'melt.mp4')))
        : null;
    const fps = (seconds: number) => `${((SECONDS * FPS) / seconds).toFixed(1)} fps`;
    const share = (seconds: number) => `${((seconds / exported) * 100).toFixed()} %`;
    return {
      name: `${made.name} (${format === 'av1' ? 'AV1' : 'H.264'})`,
      value: `${fps(exported)}, ${share(byFfmpeg)} of ffmpeg's speed${byMelt ? `, ${share(byMelt)} of melt's` : ''}`,
      against: `ffmpeg: ${fps(byFfmpeg)}${byMelt ? `, melt: ${fps(byMelt)}` : ''}`,
    };
  } finally {
    await editor.close();
  }
}

export async function run() {
  const rows = [];
  for (const made of FILMS) rows.push(await compare(made));
  return rows;
}
