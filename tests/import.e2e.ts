/*
 * Brings files into the library through the import button and follows them to the timeline, the
 * viewer and the thumbnail editor. Each test opens its own editor, writes its files into that
 * editor's folder and queues their paths as answers before the click that opens a file dialog. The
 * second test does the same with a drawing that must be refused.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { notice, openEditor, type OpenEditor } from './editor';
import { makeFilm, PICTURE, SOUND } from './films/make-film';

let editor: OpenEditor;

// If the first opening fails there is no editor yet, hence the question mark.
afterEach(() => editor?.close());

test('films, sounds and pictures come into the library, are played large and go onto the timeline', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  const make = (name: string, args: string) => makeFilm(join(folder, name), args);
  // The name is itself markup. A tile that took it for HTML would make an image of it, and the
  // names compared below would no longer match.
  const hostile = '<img src=x onerror=document.title=1>.mp4';
  answers.open.push([
    make(hostile, `${PICTURE} ${SOUND} -pix_fmt yuv420p`),
    // The window can't play this one before it is converted.
    make('camera.mov', `${PICTURE} -c:v prores_ks`),
    make('song.mp3', SOUND),
    make('photo.jpg', `${PICTURE} -frames:v 1`),
    make('moving.gif', PICTURE),
  ]);
  await page.click('#btnImport');
  await notice(page, 'Imported files: 5');

  const names = (grid: string) => page.locator(`${grid} .tile-name`).allTextContents();
  expect(await names('#mediaGrid')).toEqual([hostile, 'camera.mov', 'photo.jpg', 'moving.gif']);
  expect(await names('#audioList')).toEqual(['song.mp3']);
  expect(await page.locator('#mediaGrid [style*="data:image"]').count()).toBe(4);
  await page.locator('#audioList .tile-wave').waitFor();

  await page.hover('.media-tile:has-text("camera.mov")');
  await page.click('.media-tile:has-text("camera.mov") .show');
  const player = page.locator('#mediaViewBody video');
  await player.evaluate((video: HTMLVideoElement) => video.play());
  // The width is 0 until the video's size is known, and `&&` then answers 0. The poll thus passes
  // only if there is a picture and the time moves on.
  await expect
    .poll(() => player.evaluate((video: HTMLVideoElement) => video.videoWidth && video.currentTime))
    .toBeGreaterThan(0.1);
  await page.keyboard.press('Escape');
  expect(await player.count()).toBe(0);

  // Onto the timeline by a double click, the menu and the mouse.
  const tile = (name: string) => page.locator('.media-tile', { hasText: name });
  const clips = page.locator('.clip');
  await tile('camera.mov').dblclick();
  await expect.poll(() => clips.count()).toBe(1);
  await tile('photo.jpg').click({ button: 'right' });
  await page.click('#ctxMenu :text("Append to end")');
  await expect.poll(() => clips.count()).toBe(2);
  await tile('song.mp3').dragTo(page.locator('.track-row').last());
  await expect.poll(() => clips.count()).toBe(3);
  // Only what was put on the timeline is marked. The order is that of the page, not of the
  // placing, and the film with the odd name and the GIF are absent.
  expect(await page.locator('.media-tile.used .tile-name').allTextContents()).toEqual([
    'camera.mov',
    'photo.jpg',
    'song.mp3',
  ]);
});

test('a drawing that would stop the window is refused, and the window goes on', async () => {
  editor = await openEditor();
  const { page, answers, folder } = editor;
  const draw = (name: string, content: string) => {
    const path = join(folder, name);
    writeFileSync(path, `<svg xmlns="http://www.w3.org/2000/svg">${content}</svg>`);
    return path;
  };
  // Each shows the one before it ten times; "%61" is another way to write "a".
  const group = (_: unknown, i: number) => `<g id="a${i + 1}">${`<use href="#%61${i}"/>`.repeat(10)}</g>`;
  // Nine groups, a1 to a9. a1 shows the path 10 times, a2 100 times and a9 10^9 times, though the
  // file stays small.
  const groups = Array.from({ length: 9 }, group).join('');
  const endless = draw('endless.svg', `<path id="a0" d="M0 0h9v9"/>${groups}`);
  const logo = draw('logo.svg', '<path d="M0 0h9v9"/>');
  // One answer for each of the three dialogs below: the import gets both files, the first click on
  // the thumbnail's button the endless one, the second the logo.
  answers.open.push([endless, logo], [endless], [logo]);
  await page.click('#btnImport');
  await page.dblclick('.media-tile:has-text("logo.svg")');
  await page.locator('.clip').waitFor();
  await notice(page, 'endless.svg is damaged');
  // The refused file leaves no tile, and it doesn't keep the logo, chosen along with it, from
  // coming in.
  expect(await page.locator('.media-tile').count()).toBe(1);

  await page.click('#btnThumbnail');
  await page.click('[data-thumb-tab="add"]');
  await page.click('#thumbAddImage');
  await notice(page, 'endless.svg is damaged');
  // The same button again, to show that a refusal doesn't block the next picture.
  await page.click('#thumbAddImage');
  await page.locator('#thumbSelBox :text("Image")').waitFor();
});
