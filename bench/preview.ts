// Frames per second of the preview at 1920 × 1080, against drawing one film straight onto a surface.
import { execFileSync } from 'node:child_process';
import { join, resolve } from 'node:path';
import type { Page } from 'playwright';
import { build, type Rolldown } from 'vite';
import { openEditor } from '../tests/editor';

const FILM = '-f lavfi -i testsrc2=s=1920x1080:r=30:d=5 -c:v libx264 -preset veryfast -pix_fmt yuv420p';
const FRAMES = 50;
const ROUNDS = 3;

async function pageScript(): Promise<string> {
  const [result] = (await build({
    configFile: false,
    logLevel: 'silent',
    build: {
      write: false,
      lib: { entry: resolve('bench/page/preview.ts'), name: 'bench', formats: ['iife'] },
    },
  })) as Rolldown.RolldownOutput[];
  return `${result.output[0].code}; window.bench = bench;`;
}

/** Calls a function of bench/page/preview.ts. */
const call = <T>(page: Page, name: string, ...args: unknown[]): Promise<T> =>
  page.evaluate(`bench.${name}(...${JSON.stringify(args)})`);

/** Seconds for which the page has had a processor, however busy the rest of the machine was. */
async function workClock(page: Page): Promise<() => Promise<number>> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Performance.enable', { timeDomain: 'threadTicks' });
  return async () => {
    const { metrics } = await tools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value;
  };
}

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const script = await pageScript();
  const editor = await openEditor();
  try {
    const { page } = editor;
    const film = join(editor.folder, 'film.mp4');
    execFileSync('ffmpeg', ['-v', 'error', ...FILM.split(' '), film]);
    await page.evaluate(script);
    const projects = await call<string[]>(page, 'prepare', `/media?p=${encodeURIComponent(film)}`);
    const work = await workClock(page);
    /** The best round counts: the others were disturbed more. */
    const measure = async (...project: [name?: string, fast?: boolean]): Promise<string> => {
      let [shown, busy] = [Infinity, Infinity];
      for (let round = 0; round < ROUNDS; round++) {
        const before = await work();
        shown = Math.min(shown, await call<number>(page, 'play', FRAMES, ...project));
        busy = Math.min(busy, (await work()) - before);
      }
      return `${(FRAMES / shown).toFixed()} fps, ${((busy * 1000) / FRAMES).toFixed(1)} ms of work each`;
    };
    const against = `one film drawn plainly: ${await measure()} (the screen shows 60 fps at most)`;
    const table = [];
    for (const name of projects) {
      table.push({ name, value: await measure(name), against });
      table.push({ name: `${name}, fast preview`, value: await measure(name, true), against });
    }
    return table;
  } finally {
    await editor.close();
  }
}
