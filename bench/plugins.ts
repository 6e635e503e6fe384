// Frames per second at which a plugin's widget plays on the whole screen, against a plain title.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { notice, openEditor } from '../tests/editor';
import { BOARD, installBoard, projectOf } from '../tests/plugins/project';
import { workClock } from './page/work-clock';

const SCREEN = { width: 1920, height: 1080 };
const MS = 3000;
const ROUNDS = 3;

const WIDGET = { type: 'pwidget', duration: 60, pw: BOARD };
const TITLE = { type: 'text', duration: 60, text: { content: 'A title', size: 90 } };

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  // The plugin and the project are written to a data folder of their own before the editor opens,
  // since it is started on that folder and finds the project among the recent ones.
  const data = await mkdtemp(join(tmpdir(), 'tavelo-bench-'));
  await installBoard(data);
  await projectOf(data, WIDGET, TITLE);
  const editor = await openEditor({ data });
  try {
    const { page } = editor;
    await page.setViewportSize(SCREEN);
    await page.click('[data-act="recent"]');
    await page.click('.recent');
    await notice(page, 'Project loaded');
    const work = await workClock(page);
    const measure = async (): Promise<string> => {
      // Both measurements start from the beginning. Three rounds of three seconds stay well within
      // the 60 seconds of the clips, so playback does not run out meanwhile.
      await page.keyboard.press('Home');
      await page.click('#btnFullscreen');
      // Or the key would press the button again.
      await page.evaluate(() => (document.activeElement as HTMLElement).blur());
      await page.keyboard.press('Space');
      /** The best round counts: the others were disturbed more. */
      let [most, least] = [0, Infinity];
      for (let round = 0; round < ROUNDS; round++) {
        // The clock gives a running total, so the work of a round is the difference between two
        // readings.
        const before = await work();
        const frames = await page.evaluate(async (ms) => {
          let count = 0;
          for (const start = performance.now(); performance.now() - start < ms; count++)
            await new Promise(requestAnimationFrame);
          return count;
        }, MS);
        most = Math.max(most, frames);
        least = Math.min(least, ((await work()) - before) / frames);
      }
      await page.keyboard.press('Space');
      await page.evaluate(() => document.exitFullscreen());
      // 180 frames in 3000 ms are 60 fps, and 0.004 seconds are shown as 4.0 ms. The two figures
      // may come from different rounds.
      return `${((1000 * most) / MS).toFixed()} fps, ${(1000 * least).toFixed(1)} ms of work each`;
    };
    // Must be done before the widget is deleted: the second call of `measure`, in the table below,
    // then finds the title alone in the same page.
    const value = await measure();
    await page.click('.clip.pwidget', { position: { x: 50, y: 30 } });
    await page.keyboard.press('Delete');
    return [
      {
        name: 'A widget with logic and ten layers over a title',
        value,
        against: `the title: ${await measure()}`,
      },
    ];
  } finally {
    // The editor is closed first, as it works on the folder that is removed next.
    await editor.close();
    await rm(data, { recursive: true, force: true, maxRetries: 5 });
  }
}
