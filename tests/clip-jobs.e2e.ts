import { readFile, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { notice, openEditor, type OpenEditor } from './editor';
import { makeFilm, PICTURE } from './films/make-film';
import { NUMBERED, numberedFilm, shownNumber } from './films/numbered-film';

let editor: OpenEditor;

afterEach(() => editor?.close());

/** Opens a project with one clip of 4 seconds that played a working file, which is gone; shows its beginning. */
async function openClip(film: string, fields: object): Promise<void> {
  const { page, answers, folder } = editor;
  const clip = { id: 'c', type: 'video', mediaId: 'm', start: 0, duration: 4, ...fields };
  const project = { tracks: [{ id: 't', type: 'video', clips: [clip] }], fps: 30, ratio: '16:9' };
  const path = join(folder, 'Back.ludra');
  await writeFile(path, JSON.stringify({ project, media: [{ id: 'm', type: 'video', path: film }] }));
  answers.open.push([path]);
  await page.click('[data-act="open"]');
  await notice(page, 'Project loaded');
  await page.keyboard.press('Home');
}

test('a reversed clip whose file is gone plays backwards again, picture by picture', async () => {
  editor = await openEditor();
  const { page, folder } = editor;
  const film = makeFilm(join(folder, 'numbers.mp4'), `${NUMBERED} -pix_fmt yuv420p`);
  await openClip(film, { reversed: true, reverse: { path: join(folder, 'gone.mp4'), srcIn: 1, srcDur: 4 } });
  for (const number of [149, 148, 147, 146]) {
    await expect.poll(() => shownNumber(page)).toBe(number);
    await page.keyboard.press('ArrowRight');
  }
});

/** Where a white square stands in the preview, as a share of its width. */
const squareAt = (): Promise<number> =>
  editor.page.evaluate(() => {
    const canvas = document.querySelector<HTMLCanvasElement>('#previewCanvas')!;
    const { width, height } = canvas;
    const { data } = canvas.getContext('2d')!.getImageData(0, height >> 1, width, 1);
    const bright = Array.from({ length: width }, (_, x) => x).filter((x) => data[4 * x] > 128);
    return bright.reduce((sum, x) => sum + x, 0) / bright.length / width;
  });

test('smooth slow motion whose file is gone moves again with every picture', async () => {
  editor = await openEditor();
  const { page, folder } = editor;
  const [ground, square] = ['black:s=160x90', 'white:s=20x90'].map((c) => `-f lavfi -i color=${c}:r=30:d=2`);
  const move = '-filter_complex [0][1]overlay=x=10+t*60 -pix_fmt yuv420p';
  const film = makeFilm(join(folder, 'square.mp4'), `${ground} ${square} ${move}`);
  const stab = { path: join(folder, 'gone.mp4'), srcIn: 0, srcDur: 2, strength: '', smooth: 60 };
  await openClip(film, { speed: 0.5, stabilized: true, stab });
  // Half of the source's 4 pixels for each picture.
  for (let picture = 0; picture < 8; picture++) {
    await expect.poll(squareAt).toBeCloseTo((39.5 + 2 * picture) / 320, 2.5);
    await page.keyboard.press('ArrowRight');
  }
});

test('the sound without noise comes back when its file is gone, and grows with its clip', async () => {
  editor = await openEditor();
  const { page, folder } = editor;
  const film = makeFilm(join(folder, 'talk.mp4'), `${PICTURE} -f lavfi -i sine=d=12`);
  const denoisePath = join(folder, 'gone.wav');
  await openClip(film, { audio: { denoise: true, denoisePath, denoiseOff: 0, denoiseLen: 60 } });
  /** Of the file that the saved project names. */
  const seconds = async (): Promise<number> => {
    await page.keyboard.press('Control+s');
    await notice(page, 'Project saved');
    const { tracks } = JSON.parse(await readFile(join(folder, 'Back.ludra'), 'utf8')).project;
    const [clip] = tracks.flatMap(({ clips }: { clips: object[] }) => clips);
    const size = await stat(clip.audio.denoisePath).then(
      (file) => file.size,
      () => 0,
    );
    return size / 4 / 48_000;
  };
  // 3 more than the clip plays.
  await expect.poll(seconds).toBeCloseTo(7, 1);

  // A redraw may just be putting another block in its place.
  const { x, y, width, height } = await vi.waitUntil(() => page.locator('.clip').boundingBox());
  await page.mouse.move(x + width - 2, y + height - 8);
  await page.mouse.down();
  await page.mouse.move(x + width * 2, y + height - 8, { steps: 5 });
  await page.mouse.up();
  await expect.poll(seconds).toBeGreaterThan(10);
});

test('a film is cut where its scenes change', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  const scenes = ['smptebars', 'testsrc2', 'mandelbrot'].map((scene) => `-i ${scene}=s=320x180:r=30`);
  const inputs = scenes.map((scene, i) => `-f lavfi -t ${[37 / 30, 2, 1][i]} ${scene}`).join(' ');
  answers.open.push([makeFilm(join(folder, 'trip.mp4'), `${inputs} -filter_complex concat=n=3`)]);
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  await page.click('.clip', { button: 'right' });
  await page.click('#ctxMenu :text-is("Split into scenes")');
  await notice(page, 'clips: 3');

  const path = join(folder, 'Trip.ludra');
  answers.save.push(path);
  await page.keyboard.press('Control+s');
  await page.click('dialog[open] button:text("No")');
  await notice(page, 'Project saved');
  const { tracks } = JSON.parse(await readFile(path, 'utf8')).project;
  const frames = tracks.flatMap(({ clips }: { clips: { start: number }[] }) =>
    clips.map(({ start }) => start * 30),
  );
  expect(frames).toEqual([0, expect.closeTo(37, 6), expect.closeTo(97, 6)]);
});

test('a film is refreshed after a look at a sample, and its reversed clip plays the new one', async () => {
  editor = await openEditor();
  const { page, folder } = editor;
  const film = makeFilm(join(folder, 'numbers.mp4'), `${numberedFilm(30, 5)} -pix_fmt yuv420p`);
  await openClip(film, { reversed: true, reverse: { path: join(folder, 'gone.mp4'), srcIn: 1, srcDur: 4 } });
  await page.click('.media-tile', { button: 'right' });
  await page.click('#ctxMenu :text("Refresh old footage")');
  await page.selectOption('#rfScale', 'keep');
  await page.fill('#rfSampleLen', '2');
  await page.click('#rfSampleBtn');
  await page.waitForFunction(() =>
    Array.from(
      document.querySelectorAll<HTMLVideoElement>('#rfAB video'),
      (player) => player.currentTime,
    ).every((time) => time > 0),
  );
  await page.click('#rfReplace');
  await page.click('#rfApply');
  await notice(page, 'clips replaced: 1');
  expect(await page.locator('.media-tile .tile-name').allTextContents()).toEqual(
    expect.arrayContaining(['numbers.mp4', 'numbers — refreshed']),
  );
  await page.locator('.clip', { hasText: 'refreshed' }).waitFor();
  await expect.poll(() => shownNumber(page)).toBe(149);
});
