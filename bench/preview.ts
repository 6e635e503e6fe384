// Frames per second of the preview at 1920 × 1080, against drawing one film straight onto a surface.
import { execFileSync } from 'node:child_process';
import { join, resolve } from 'node:path';
import { build, type Rolldown } from 'vite';
import { openEditor } from '../tests/editor';

const FILM = '-f lavfi -i testsrc2=s=1920x1080:r=30:d=5 -c:v libx264 -preset veryfast -pix_fmt yuv420p';

async function pageScript(): Promise<string> {
  const [result] = (await build({
    configFile: false,
    logLevel: 'silent',
    build: {
      write: false,
      lib: { entry: resolve('bench/page/preview.ts'), name: 'bench', formats: ['iife'] },
    },
  })) as Rolldown.RolldownOutput[];
  return result.output[0].code;
}

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const script = await pageScript();
  const editor = await openEditor();
  try {
    const film = join(editor.folder, 'film.mp4');
    execFileSync('ffmpeg', ['-v', 'error', ...FILM.split(' '), film]);
    const address = `/media?p=${encodeURIComponent(film)}`;
    const { '': plain, ...results } = await editor.page.evaluate<Record<string, number>>(
      `(() => { ${script}; return bench.run(${JSON.stringify(address)}) })()`,
    );
    const against = `one film drawn plainly: ${plain.toFixed()} (the screen shows 60 at most)`;
    return Object.entries(results).map(([name, fps]) => ({ name, value: `${fps.toFixed()} fps`, against }));
  } finally {
    await editor.close();
  }
}
