import { execFileSync } from 'node:child_process';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { toolPath } from '../desktop/find-program';
import { drop } from '../scripts/attach.mjs';
import { notice, openEditor, type OpenEditor } from './editor';
import { exportFilm } from './films/film-export';
import { pluginPackage } from './plugins/package';
import { BOARD, installBoard, projectOf } from './plugins/project';

/** Of the small pictures that are compared. */
const [WIDTH, HEIGHT] = [96, 54];
const FRAMES = [0, 20];

let data: string;
let editor: OpenEditor;

beforeAll(async () => {
  data = await mkdtemp(join(tmpdir(), 'tavelo-plugins-'));
  await installBoard(data);
  await projectOf(data, { type: 'pwidget', duration: 1, pw: BOARD });
  editor = await openEditor({ data });
});
afterAll(async () => {
  await editor?.close();
  await rm(data, { recursive: true, force: true, maxRetries: 5 });
});

/** Red, green and blue of each pixel. */
const ofPreview = (): Promise<number[]> =>
  editor.page.evaluate(
    ([width, height]) => {
      const small = new OffscreenCanvas(width, height).getContext('2d')!;
      small.imageSmoothingQuality = 'high';
      small.drawImage(document.querySelector<HTMLCanvasElement>('#previewCanvas')!, 0, 0, width, height);
      return [...small.getImageData(0, 0, width, height).data].filter((_, i) => i % 4 < 3);
    },
    [WIDTH, HEIGHT],
  );

function ofFilm(film: string, frame: number): number[] {
  const graph = `select=eq(n\\,${frame}),scale=${WIDTH}:${HEIGHT}:flags=area:in_color_matrix=bt709,format=rgb24`;
  const args = ['-v', 'error', '-i', film, '-vf', graph, '-frames:v', '1', '-f', 'rawvideo', '-'];
  return [...execFileSync(toolPath('ffmpeg')!, args)];
}

const meanOf = (values: number[]): number => values.reduce((sum, value) => sum + value, 0) / values.length;

test('a widget with logic, pictures and texts looks the same in the preview and in the film', async () => {
  const { page } = editor;
  await page.click('[data-act="recent"]');
  await page.click('.recent');
  await notice(page, 'Project loaded');
  expect(await page.locator('.clip').innerText()).toBe('🧭 Trip board');
  await page.keyboard.press('Home');
  const seen: number[][] = [];
  for (const frame of FRAMES) {
    for (let at = 0; at < frame; at += 5) await page.keyboard.press('Shift+ArrowRight');
    // The panel lies over the lower half of the picture.
    await expect.poll(async () => meanOf(await ofPreview())).toBeGreaterThan(15);
    seen.push(await ofPreview());
  }
  expect(meanOf(seen[0].map((value, i) => Math.abs(value - seen[1][i])))).toBeGreaterThan(1);

  const film = await exportFilm(editor, 'board', {});
  for (const [i, frame] of FRAMES.entries()) {
    const drawn = ofFilm(film, frame);
    const off = drawn.map((value, at) => Math.abs(value - seen[i][at]));
    expect(meanOf(off), `frame ${frame}`).toBeLessThan(3);
  }
});

test('a package is installed, and a title becomes a widget that takes its place', async () => {
  const { page, folder } = editor;
  const file = join(folder, 'caption.tvlplugin');
  await writeFile(file, pluginPackage());
  await drop(page, [file]);
  await page.click('#pluginInstallOk');
  await notice(page, 'Installed: Name caption 1.0.0');

  await page.click('[data-tab="text"]');
  await page.click('.pane.active .tile');
  await page.click('[data-tab="widgets"]');
  await page.click('#pluginsFromSelection');
  await notice(page, 'Widget editing mode');
  await page.keyboard.press('Control+s');
  await page.click('.modal.open .btn:has-text("New plugin")');
  await page.click('.modal.open .btn:text-is("OK")');
  await page.click('.modal.open .btn:text-is("Save widget")');
  await notice(page, 'Widget saved');
  await page.click('#pweBar .btn:has-text("Close")');
  await page.click('dialog .btn:text-is("Yes")');
  await notice(page, 'Clips replaced with the widget');
  const labels = await page.locator('.clip-label').allInnerTexts();
  expect(labels.toSorted()).toEqual(['🧩 New widget', '🧭 Trip board']);
});
