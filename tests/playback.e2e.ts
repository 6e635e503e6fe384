import { join } from 'node:path';
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { openEditor, type OpenEditor } from './editor';
import { makeFilm, SOUND } from './films/make-film';
import { NUMBERED, numberedFilm, shownNumber } from './films/numbered-film';

let editor: OpenEditor;

afterEach(() => editor?.close());

/** The number beside the time, which tells the picture that belongs there. */
const wantedNumber = async (page: Page): Promise<number> =>
  Number((await page.locator('#timeFrame').textContent())!.match(/\d+/));

/** Stops the playing film as soon as it is past this place; a click from here might come after its end. */
const stopAfter = (page: Page, place: number) =>
  page.waitForFunction((place) => {
    const isPast = Number(document.getElementById('timeFrame')!.textContent.match(/\d+/)) > place;
    if (isPast) document.querySelector<HTMLElement>('#btnPlay.playing')?.click();
    return isPast;
  }, place);

const showsItsPlace = (page: Page): Promise<void> =>
  expect.poll(async () => (await shownNumber(page)) - (await wantedNumber(page))).toBe(0);

test('the film plays, stops and steps, and every time shows its own picture', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  answers.open.push([makeFilm(join(folder, 'numbers.mp4'), `${NUMBERED} ${SOUND} -pix_fmt yuv420p`)]);
  const isPlaying = () => page.locator('#btnPlay.playing').count();
  const shows = (number: number) => expect.poll(() => shownNumber(page)).toBe(number);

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
  // At once: a clip may be drawn anew between finding and measuring it.
  const end = await page.evaluate(() => document.querySelector('.clip')!.getBoundingClientRect().width);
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
  await expect.poll(() => shownNumber(page)).toBeGreaterThan(wanted + 5);
  await stopAfter(page, wanted + 5);
  expect(await isPlaying()).toBe(0);
  await page.keyboard.press('ArrowRight');
  await shows(await wantedNumber(page));

  await page.keyboard.press('End');
  await page.keyboard.press('Shift+ArrowLeft');
  await shows(234);
  await page.keyboard.press('Space');
  await expect.poll(isPlaying).toBe(0);
  expect(await wantedNumber(page)).toBe(239);
  await shows(239);
});

test('the copied frame is that of the playhead, also while the film is on its way there', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  answers.open.push([makeFilm(join(folder, 'numbers.mp4'), `${NUMBERED} -pix_fmt yuv420p`)]);
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  await page.keyboard.press('End');
  await page.keyboard.press('Shift+ArrowLeft');
  await page.keyboard.press('Control+Shift+C');
  await expect.poll(() => page.textContent('#toast')).toContain('(3840×2160)');
  await page.keyboard.press('Home');
  await page.keyboard.press('Control+V');
  await expect.poll(() => shownNumber(page)).toBe(234);
});

test('a film that breaks the browser’s decoder after a jump is converted, and shows every picture', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  const openGop = '-pix_fmt yuv420p -x264-params open-gop=1:keyint=24:bframes=3:b-pyramid=2';
  answers.open.push([makeFilm(join(folder, 'open.mp4'), `${NUMBERED} ${SOUND} ${openGop}`)]);
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  for (const steps of [80 / 5, 10, 20]) {
    for (let i = 0; i < steps; i++) await page.keyboard.press('Shift+ArrowRight');
    await showsItsPlace(page);
  }
});

test('a film of another rate shows the picture that each frame of the project has in the export', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  answers.open.push([makeFilm(join(folder, '25.mp4'), `${numberedFilm(25, 2)} -pix_fmt yuv420p`)]);
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  await page.keyboard.press('Home');
  for (let frame = 1; frame <= 6; frame++) {
    await page.keyboard.press('ArrowRight');
    await expect.poll(() => shownNumber(page)).toBe(Math.floor(((frame + 0.5) / 30) * 25));
  }
});

test('a film that stands still at times, as screens are recorded, shows what stands there', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  const moving = `-vf select=lt(mod(n\\,60)\\,20) -fps_mode passthrough -pix_fmt yuv420p`;
  answers.open.push([makeFilm(join(folder, 'screen.mp4'), `${NUMBERED} ${SOUND} ${moving}`)]);
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  await page.keyboard.press('Home');
  for (const steps of [25, 20, 5, 20, 5, 20, 30]) {
    for (let i = 0; i < steps; i += 5) await page.keyboard.press('Shift+ArrowRight');
    const place = await wantedNumber(page);
    const moved = Math.min(place % 60, 19);
    await expect.poll(() => shownNumber(page)).toBe(place - (place % 60) + moved);
  }
});

test('wherever it is stopped, the film shows the picture of that place', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  answers.open.push([makeFilm(join(folder, 'numbers.mp4'), `${NUMBERED} ${SOUND} -pix_fmt yuv420p`)]);
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  await page.keyboard.press('Home');
  for (let stop = 0; stop < 10; stop++) {
    const from = await wantedNumber(page);
    await page.keyboard.press('Space');
    await stopAfter(page, from + 2);
    // The right picture could still be replaced.
    await page.waitForTimeout(300);
    await showsItsPlace(page);
  }
});

/** Counts the frames of the window that show a picture in the preview, and black ones after the first of these. */
const watchForBlack = (page: Page) =>
  page.evaluateHandle(() => {
    const preview = document.querySelector<HTMLCanvasElement>('#previewCanvas')!;
    const sample = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
    const seen = { pictures: 0, black: 0 };
    requestAnimationFrame(function look() {
      sample.drawImage(preview, 0, 0, 1, 1);
      if (sample.getImageData(0, 0, 1, 1).data[1] > 50) seen.pictures++;
      else if (seen.pictures > 0) seen.black++;
      requestAnimationFrame(look);
    });
    return seen;
  });

test('the preview is never black between two pictures, after jumps and at cuts', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  // Seldom a picture of its own, so that a jump takes long.
  const bright = '-f lavfi -i testsrc2=s=640x360:r=30:d=6,lutyuv=y=val/2+110 -g 200 -pix_fmt yuv420p';
  answers.open.push(['a.mp4', 'b.mp4'].map((name) => makeFilm(join(folder, name), bright)));
  await page.click('#btnImport');
  for (const i of [0, 1]) {
    await page.keyboard.press('End');
    await page.locator('.media-tile').nth(i).dblclick();
    await page.locator('.clip').nth(i).waitFor();
  }
  const ruler = (await page.locator('#tlRuler').boundingBox())!;
  const film = await page.evaluate(() => document.querySelector('.clip')!.getBoundingClientRect().width);
  /** In lengths of one film. */
  const jumpTo = (place: number) => page.mouse.click(ruler.x + film * place, ruler.y + 5);
  const seen = await watchForBlack(page);
  const pass = async (pictures: number) => {
    const until = (await seen.jsonValue()).pictures + pictures;
    await expect.poll(async () => (await seen.jsonValue()).pictures).toBeGreaterThan(until);
  };
  for (const place of [0.1, 0.8, 1.5, 0.3, 1.9, 0.95]) {
    await jumpTo(place);
    await pass(20);
  }
  await page.keyboard.press('Space');
  await expect.poll(() => wantedNumber(page)).toBeGreaterThan(190);
  await jumpTo(0.5);
  await pass(20);
  expect((await seen.jsonValue()).black).toBe(0);
});
