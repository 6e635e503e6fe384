import { join } from 'node:path';
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { openEditor, type OpenEditor } from './editor';
import { makeFilm, SOUND } from './make-film';

/** Every picture shows its number: binary digits side by side, the lowest first. */
const DIGITS = 8;
const NUMBERED = `-f lavfi -i color=s=320x180:r=30:d=8,geq=lum=255*mod(floor(N/pow(2\\,floor(X*${DIGITS}/W)))\\,2):cb=128:cr=128`;

/** Others may keep every processor busy. */
const PATIENT = { timeout: 10_000 };

let editor: OpenEditor;

afterEach(() => editor?.close());

const shownNumber = (page: Page): Promise<number> =>
  page.evaluate((digits) => {
    const canvas = document.querySelector<HTMLCanvasElement>('#previewCanvas')!;
    const { width, height } = canvas;
    const { data } = canvas.getContext('2d')!.getImageData(0, height >> 1, width, 1);
    const isSet = (digit: number) => data[4 * Math.floor(((digit + 0.5) * width) / digits)] > 128;
    return Array.from({ length: digits }, (_, digit) => (isSet(digit) ? 2 ** digit : 0)).reduce(
      (a, b) => a + b,
    );
  }, DIGITS);

/** The number beside the time, which tells the picture that belongs there. */
const wantedNumber = async (page: Page): Promise<number> =>
  Number((await page.locator('#timeFrame').textContent())!.match(/\d+/));

test('the film plays, stops and steps, and every time shows its own picture', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  answers.open.push([makeFilm(join(folder, 'numbers.mp4'), `${NUMBERED} ${SOUND} -pix_fmt yuv420p`)]);
  const isPlaying = () => page.locator('#btnPlay.playing').count();
  const shows = (number: number) => expect.poll(() => shownNumber(page), PATIENT).toBe(number);

  await page.keyboard.press('Space');
  expect(await isPlaying()).toBe(0);
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  await page.keyboard.press('Home');
  for (let i = 0; i < 7; i++) await page.keyboard.press('ArrowRight');
  await shows(7);
  await page.keyboard.press('Shift+ArrowRight');
  await page.click('#btnPrevFrame');
  await shows(11);

  // Faster than the film can follow: only the last place counts.
  const ruler = (await page.locator('#tlRuler').boundingBox())!;
  const end = (await page.locator('.clip').boundingBox())!.width;
  await page.mouse.move(ruler.x + 20, ruler.y + 5);
  await page.mouse.down();
  await page.mouse.move(ruler.x + end * 0.5, ruler.y + 5, { steps: 25 });
  await page.mouse.move(ruler.x + end * 0.2, ruler.y + 5, { steps: 10 });
  await page.mouse.up();
  const wanted = await wantedNumber(page);
  expect(wanted).toBeGreaterThan(25);
  await shows(wanted);

  await page.keyboard.press('Space');
  expect(await isPlaying()).toBe(1);
  await expect.poll(() => shownNumber(page), PATIENT).toBeGreaterThan(wanted + 5);
  await page.click('#btnPlay');
  expect(await isPlaying()).toBe(0);
  await page.keyboard.press('ArrowRight');
  await shows(await wantedNumber(page));

  await page.keyboard.press('End');
  await page.keyboard.press('Shift+ArrowLeft');
  await shows(235);
  await page.keyboard.press('Space');
  await expect.poll(isPlaying, PATIENT).toBe(0);
  expect(await wantedNumber(page)).toBe(240);
});
