import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { openEditor, type OpenEditor } from './editor';
import { makeFilm } from './make-film';
import { NUMBERED, shownNumber } from './numbered-film';

let editor: OpenEditor;

const notice = (text: string) => editor.page.locator('#toast.show', { hasText: text }).waitFor();

afterEach(() => editor?.close());

test('a reversed clip whose file is gone plays backwards again, picture by picture', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  await page.selectOption('#langSwitch', 'en');
  const film = makeFilm(join(folder, 'numbers.mp4'), `${NUMBERED} -pix_fmt yuv420p`);
  const reverse = { path: join(folder, 'gone.mp4'), srcIn: 1, srcDur: 4 };
  const clip = { id: 'c', type: 'video', mediaId: 'm', start: 0, duration: 4, reversed: true, reverse };
  const project = { tracks: [{ id: 't', type: 'video', clips: [clip] }], fps: 30, ratio: '16:9' };
  const path = join(folder, 'Back.ludra');
  await writeFile(path, JSON.stringify({ project, media: [{ id: 'm', type: 'video', path: film }] }));
  answers.open.push([path]);
  await page.click('[data-act="open"]');
  await notice('Project loaded');
  await page.keyboard.press('Home');
  for (const number of [149, 148, 147, 146]) {
    await expect.poll(() => shownNumber(page), { timeout: 10_000 }).toBe(number);
    await page.keyboard.press('ArrowRight');
  }
});

test('a film is cut where its scenes change', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  await page.selectOption('#langSwitch', 'en');
  const scenes = ['smptebars', 'testsrc2', 'mandelbrot'].map((scene) => `-i ${scene}=s=320x180:r=30`);
  const inputs = scenes.map((scene, i) => `-f lavfi -t ${[37 / 30, 2, 1][i]} ${scene}`).join(' ');
  answers.open.push([makeFilm(join(folder, 'trip.mp4'), `${inputs} -filter_complex concat=n=3`)]);
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  await page.click('.clip', { button: 'right' });
  await page.click('#ctxMenu :text-is("Split into scenes")');
  await notice('clips: 3');

  const path = join(folder, 'Trip.ludra');
  answers.save.push(path);
  await page.keyboard.press('Control+s');
  await page.click('dialog[open] button:text("No")');
  await notice('Project saved');
  const { tracks } = JSON.parse(await readFile(path, 'utf8')).project;
  const frames = tracks.flatMap(({ clips }: { clips: { start: number }[] }) =>
    clips.map(({ start }) => start * 30),
  );
  expect(frames).toEqual([0, expect.closeTo(37, 6), expect.closeTo(97, 6)]);
});
