/*
 * Checks in the running editor that a censor laid over a moving object stays on it after tracking.
 * The same scene makes the film and gives the expected positions, so lightAt can read the preview
 * where the object should be and expect black. openCut has to run first in a test, since it fills
 * the shared editor that lightAt and goTo use.
 */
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
  // The callback runs in the page and can't reach scene, so the point goes in as fractions of the
  // film's size, which fit a canvas of any size.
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

const censorAt = (second: number, duration: number) => {
  const { x, y } = scene.at(second);
  // Doubles the film point and counts it from 960, 540: at second 1 the object is at 410, 245,
  // which gives -140, -50.
  const transform = { x: 2 * x - 960, y: 2 * y - 540, scale: 0.6 };
  const censor = { shape: 'black-circle' };
  return { id: 'c', name: 'Cover', type: 'censor', start: 0, duration, transform, censor };
};

/** Opens a project of this censor over these pieces of the film, and selects the censor. */
async function openCut(
  censor: object,
  pieces: { start: number; duration: number; in: number; id?: string }[],
) {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  const film = filmOf(scene, SECONDS, join(folder, 'face.mp4'));
  const media = ['m', 'other'].map((id) => ({ id, type: 'video', path: film }));
  // Taking id out of the piece keeps the spread from overwriting the clip's own id, such as f0.
  const clips = pieces.map(({ id = 'm', ...piece }, i) => ({
    id: `f${i}`,
    type: 'video',
    mediaId: id,
    ...piece,
  }));
  const tracks = [
    { id: 't', type: 'text', clips: [censor] },
    { id: 'v', type: 'video', clips },
  ];
  const path = join(folder, 'Face.ludra');
  await writeFile(path, JSON.stringify({ project: { tracks, fps: 30, ratio: '16:9' }, media }));
  // The answer has to be queued before the click that asks for it.
  answers.open.push([path]);
  await page.click('[data-act="open"]');
  await notice(page, 'Project loaded');
  await page.click('.clip:has-text("Cover")');
}

async function goTo(frame: number): Promise<void> {
  const { keyboard } = editor.page;
  // Home makes the count start at frame 0; frame 53 then takes ten steps of five and three of one.
  await keyboard.press('Home');
  for (let i = 0; i < Math.floor(frame / 5); i++) await keyboard.press('Shift+ArrowRight');
  for (let i = 0; i < frame % 5; i++) await keyboard.press('ArrowRight');
}

test('a censor follows the object under it to both ends of the film, and undo takes that back', async () => {
  await openCut(censorAt(1, SECONDS), [{ start: 0, duration: SECONDS, in: 0 }]);
  const { page } = editor;
  const track = async () => {
    await goTo(30);
    await page.click('text=Track the area under the censor');
    await notice(page, 'Tracking done');
  };
  await track();
  await page.keyboard.press('Home');
  await expect.poll(() => lightAt(0)).toBe(0);
  await page.keyboard.press('End');
  await expect.poll(() => lightAt(SECONDS)).toBe(0);
  // The censor is back at its place for second 1 and leaves the object bare at second 3, so the
  // tracking below starts from an untracked censor.
  await page.keyboard.press('Control+z');
  await expect.poll(() => lightAt(SECONDS)).toBeGreaterThan(100);

  // Some films can only be played.
  await page.evaluate(() => Reflect.deleteProperty(globalThis, 'VideoDecoder'));
  await track();
  await page.keyboard.press('End');
  await expect.poll(() => lightAt(SECONDS)).toBe(0);
});

test('a censor follows over a cut, and the user is told where it can’t', async () => {
  await openCut(censorAt(0, 2.3), [
    { start: 0, duration: 0.8, in: 0 },
    { start: 0.8, duration: 1, in: 2 },
    { start: 1.8, duration: 0.5, in: 0, id: 'other' },
  ]);
  const { page } = editor;
  await page.click('text=Track the area under the censor');
  await notice(page, 'The censor may not cover the object at 0:01.8–0:02.3');
  // At 30 frames a second the cut at 0.8 is frame 24, where the film jumps from 23/30 to second 2;
  // frame 53 is 29 frames further, the last before the third piece.
  for (const [frame, second] of [
    [23, 23 / 30],
    [24, 2],
    [53, 2 + 29 / 30],
  ] as const) {
    await goTo(frame);
    await expect.poll(() => lightAt(second), { message: `frame ${frame}` }).toBe(0);
  }
});
