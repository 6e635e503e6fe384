// How fast a film is exported without graphics hardware, against ffmpeg making the same film straight from the source.
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { startTool } from '../desktop/ffmpeg/tools';
import { buildExportArgs } from '../host/export/export-args';
import { svtHasSsimTune } from '../host/ffmpeg/svt-tune';
import { openEditor } from '../tests/editor';
import { openProject, startExport } from '../tests/films/film-export';
import { makeFilm } from '../tests/films/make-film';

const FPS = 30;
/** Like a camera's film: without the limit its first half second is 14 MB, which no film has. */
const source = ({ width, height, seconds }: Size) =>
  `-f lavfi -i testsrc2=s=${width}x${height}:r=${FPS}:d=${seconds} -vf noise=alls=10:allf=t -c:v libx264 -preset veryfast -b:v 16M -maxrate 20M -bufsize 8M -pix_fmt yuv420p`;
const TITLE = '-f lavfi -i color=white@0.9:s=1200x160,format=rgba -frames:v 1';
const POLL_MS = 10;

type Format = 'h264' | 'av1';

interface Size {
  width: number;
  height: number;
  seconds: number;
  /** Bit/s that the export gives to films of this size. */
  bitrate: number;
}

const FULL_HD: Size = { width: 1920, height: 1080, seconds: 20, bitrate: 15_600_000 };
const FOUR_K: Size = { width: 3840, height: 2160, seconds: 20, bitrate: 58_500_000 };

async function secondsOf(work: () => Promise<unknown>): Promise<number> {
  const began = performance.now();
  await work();
  return (performance.now() - began) / 1000;
}

/** ffmpeg alone, with the settings that it gets from the export. */
async function encode(
  film: string,
  format: Format,
  { width, height, bitrate }: Size,
  out: string,
): Promise<void> {
  const args = buildExportArgs({
    format,
    // Reads a film, where an export without hardware reads pictures.
    mode: 'av1h264',
    width,
    height,
    fps: FPS,
    crf: 16,
    videoBitrate: 0,
    autoBitrate: bitrate,
    av1Factor: 0.6,
    rateMode: 'variable',
    hasAudio: false,
    audioPath: null,
    outPath: out,
    cpuCount: availableParallelism(),
    svtSsimTune: format === 'av1' && (await svtHasSsimTune()),
  });
  const afterInput = args.slice(args.indexOf('-') + 1);
  await once(startTool('ffmpeg', ['-y', '-i', film, ...afterInput], { stdio: 'ignore' }), 'close');
}

async function compare(
  format: Format,
  size: Size,
): Promise<{ name: string; value: string; against: string }> {
  const editor = await openEditor();
  try {
    const { page, folder } = editor;
    const film = makeFilm(join(folder, 'source.mp4'), source(size));
    const title = makeFilm(join(folder, 'title.png'), TITLE);
    const whole = { start: 0, duration: size.seconds };
    await openProject(editor, {
      files: { film, title },
      tracks: [
        [{ file: 'title', ...whole, transform: { y: 300, scale: 0.6 } }],
        [{ file: 'film', ...whole }],
      ],
    });
    const alone = () => secondsOf(() => encode(film, format, size, join(folder, 'plain.mp4')));
    const before = await alone();
    const made = await startExport(editor, 'film', { expRes: String(size.height), expFormat: format });
    const exported = await secondsOf(async () => {
      // Who drives the page is told of every message to the host, which takes more time than the export itself.
      await page.context().browser()!.close();
      while (!existsSync(made)) await sleep(POLL_MS);
    });
    // Others may use the machine more at one time than at another.
    const plain = (before + (await alone())) / 2;
    const fps = (seconds: number) => `${((size.seconds * FPS) / seconds).toFixed(1)} fps`;
    return {
      name: `${format === 'av1' ? 'AV1' : 'H.264'}, ${size.width}×${size.height}, a film and a title`,
      value: `${fps(exported)}, ${((plain / exported) * 100).toFixed()} % of ffmpeg's speed`,
      against: `ffmpeg alone: ${fps(plain)}`,
    };
  } finally {
    await editor.close();
  }
}

export const run = async () => [
  await compare('h264', FULL_HD),
  await compare('av1', FULL_HD),
  await compare('h264', FOUR_K),
];
