import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { notice, openEditor, type OpenEditor } from './editor';
import { filmOf, type Scene } from './films/followed';
import { HEIGHT, WIDTH } from './films/followed-size';

let editor: OpenEditor;

afterEach(() => editor?.close());

const SECONDS = 3;
const scene: Scene = {
  name: 'walks and grows',
  at: (t) => ({ x: 250 + 160 * t, y: 270 - 25 * t, zoom: 1 + 0.2 * t }),
};

/** How bright the preview is where the object then is, beside the cross of the selection; the censor is black. */
const lightAt = (second: number): Promise<number> => {
  const { x, y } = scene.at(second);
  return editor.page.evaluate(
    ([x, y]) => {
      const canvas = document.querySelector<HTMLCanvasElement>('#previewCanvas')!;
      const { data } = canvas
        .getContext('2d')!
        .getImageData(Math.floor(x * canvas.width), Math.floor(y * canvas.height), 1, 1);
      return data[0] + data[1] + data[2];
    },
    [(x + 20) / WIDTH, (y + 20) / HEIGHT] as const,
  );
};

test('a censor follows the object under it to both ends of the film, and undo takes that back', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  const film = filmOf(scene, SECONDS, join(folder, 'face.mp4'));
  const { x, y } = scene.at(1);
  const transform = { x: 2 * x - 960, y: 2 * y - 540, scale: 0.6 };
  const censor = {
    id: 'c',
    name: 'Cover',
    type: 'censor',
    start: 0,
    duration: SECONDS,
    transform,
    censor: { shape: 'black-circle' },
  };
  const clip = { id: 'f', type: 'video', mediaId: 'm', start: 0, duration: SECONDS };
  const tracks = [
    { id: 't', type: 'text', clips: [censor] },
    { id: 'v', type: 'video', clips: [clip] },
  ];
  const path = join(folder, 'Face.ludra');
  const project = { tracks, fps: 30, ratio: '16:9' };
  await writeFile(path, JSON.stringify({ project, media: [{ id: 'm', type: 'video', path: film }] }));
  answers.open.push([path]);
  await page.click('[data-act="open"]');
  await notice(page, 'Project loaded');

  const track = async () => {
    await page.keyboard.press('Home');
    for (let i = 0; i < 6; i++) await page.keyboard.press('Shift+ArrowRight');
    await page.click('text=Track the area under the censor');
    await notice(page, 'Tracking done');
  };
  await page.click('.clip:has-text("Cover")');
  await track();
  await page.keyboard.press('Home');
  await expect.poll(() => lightAt(0)).toBe(0);
  await page.keyboard.press('End');
  await expect.poll(() => lightAt(SECONDS)).toBe(0);
  await page.keyboard.press('Control+z');
  await expect.poll(() => lightAt(SECONDS)).toBeGreaterThan(100);

  // Some films can only be played.
  await page.evaluate(() => Reflect.deleteProperty(globalThis, 'VideoDecoder'));
  await track();
  await page.keyboard.press('End');
  await expect.poll(() => lightAt(SECONDS)).toBe(0);
});
