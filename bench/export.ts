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

const SECONDS = 20;
const FPS = 30;
const SOURCE = `-f lavfi -i testsrc2=s=1920x1080:r=${FPS}:d=${SECONDS} -vf noise=alls=10:allf=t -c:v libx264 -preset veryfast -b:v 16M -pix_fmt yuv420p`;
const TITLE = '-f lavfi -i color=white@0.9:s=1200x160,format=rgba -frames:v 1';
const POLL_MS = 10;

type Format = 'h264' | 'av1';

async function secondsOf(work: () => Promise<unknown>): Promise<number> {
  const began = performance.now();
  await work();
  return (performance.now() - began) / 1000;
}

/** ffmpeg alone, with the settings that it gets from the export. */
async function encode(source: string, format: Format, out: string): Promise<void> {
  const args = buildExportArgs({
    format,
    // Reads a film, where an export without hardware reads pictures.
    mode: 'av1h264',
    width: 1920,
    height: 1080,
    fps: FPS,
    crf: 16,
    videoBitrate: 0,
    autoBitrate: 15_600_000,
    av1Factor: 0.6,
    rateMode: 'variable',
    hasAudio: false,
    audioPath: null,
    outPath: out,
    cpuCount: availableParallelism(),
    svtSsimTune: format === 'av1' && (await svtHasSsimTune()),
  });
  const afterInput = args.slice(args.indexOf('-') + 1);
  await once(startTool('ffmpeg', ['-y', '-i', source, ...afterInput], { stdio: 'ignore' }), 'close');
}

async function compare(format: Format): Promise<{ name: string; value: string; against: string }> {
  const editor = await openEditor();
  try {
    const { page, folder } = editor;
    const film = makeFilm(join(folder, 'source.mp4'), SOURCE);
    const title = makeFilm(join(folder, 'title.png'), TITLE);
    const whole = { start: 0, duration: SECONDS };
    await openProject(editor, {
      files: { film, title },
      tracks: [
        [{ file: 'title', ...whole, transform: { y: 300, scale: 0.6 } }],
        [{ file: 'film', ...whole }],
      ],
    });
    const alone = () => secondsOf(() => encode(film, format, join(folder, 'plain.mp4')));
    const before = await alone();
    const made = await startExport(editor, 'film', { expRes: '1080', expFormat: format });
    const exported = await secondsOf(async () => {
      // Who drives the page is told of every message to the host, which takes more time than the export itself.
      await page.context().browser()!.close();
      while (!existsSync(made)) await sleep(POLL_MS);
    });
    // Others may use the machine more at one time than at another.
    const plain = (before + (await alone())) / 2;
    const fps = (seconds: number) => `${((SECONDS * FPS) / seconds).toFixed(1)} fps`;
    return {
      name: `${format === 'av1' ? 'AV1' : 'H.264'}, 1920×1080, a film and a title`,
      value: `${fps(exported)}, ${((plain / exported) * 100).toFixed()} % of ffmpeg's speed`,
      against: `ffmpeg alone: ${fps(plain)}`,
    };
  } finally {
    await editor.close();
  }
}

export const run = async () => [await compare('h264'), await compare('av1')];
