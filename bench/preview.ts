// Frames per second of the preview at 1920 × 1080, against drawing one film straight onto a surface.
import { join } from 'node:path';
import { openEditor } from '../tests/editor';
import { makeFilm } from '../tests/films/make-film';
import { callInPage, loadScript } from './page/run-in-editor';
import { workClock } from './page/work-clock';

const FILM = '-f lavfi -i testsrc2=s=1920x1080:r=30:d=5 -c:v libx264 -preset veryfast -pix_fmt yuv420p';
const FRAMES = 50;
const ROUNDS = 3;

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const editor = await openEditor();
  try {
    const { page } = editor;
    const film = makeFilm(join(editor.folder, 'film.mp4'), FILM);
    await loadScript(page, 'preview');
    const scenes = await callInPage<string[]>(page, 'prepare', `/media?p=${encodeURIComponent(film)}`);
    const work = await workClock(page);
    /** The best round counts: the others were disturbed more. */
    const measure = async (scene: string, fast = false): Promise<string> => {
      let [shown, busy] = [Infinity, Infinity];
      for (let round = 0; round < ROUNDS; round++) {
        // Read right before and after the frames, so that the difference holds their work. The
        // fewest seconds shown and the least work are kept apart and may come from different
        // rounds.
        const before = await work();
        shown = Math.min(shown, await callInPage<number>(page, 'play', FRAMES, scene, fast));
        busy = Math.min(busy, (await work()) - before);
      }
      // If the 50 frames took 1 second, of which the page worked 0.25, this gives 50 fps and 5.0
      // ms.
      return `${(FRAMES / shown).toFixed()} fps, ${((busy * 1000) / FRAMES).toFixed(1)} ms of work each`;
    };
    // Relies on `prepare` naming the plain film first. It is measured once, and every row of the
    // table repeats that figure.
    const [plain = '', ...others] = scenes;
    const against = `one film drawn plainly: ${await measure(plain)} (the screen shows 60 fps at most)`;
    const table = [];
    for (const name of others) {
      // One scene after the other: they share a page and its surface, and would slow each other
      // down if they were drawn at the same time.
      table.push({ name, value: await measure(name), against });
      table.push({ name: `${name}, fast preview`, value: await measure(name, true), against });
    }
    return table;
  } finally {
    await editor.close();
  }
}
