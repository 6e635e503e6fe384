import { cpSync, mkdirSync, readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { drop } from '../scripts/attach.mjs';
import { notice, openEditor, type OpenEditor } from './editor';
import { makeFilm, PICTURE } from './films/make-film';

let editor: OpenEditor;
let photo: string;

beforeEach(async () => {
  editor = await openEditor();
  photo = makeFilm(join(editor.folder, 'photo.jpg'), `${PICTURE} -frames:v 1`);
});

afterEach(() => editor?.close());

const names = () => editor.page.locator('.media-tile .tile-name').allTextContents();

test('files, whole folders and pictures of web pages come into the library', async () => {
  const { folder, page } = editor;
  const trip = join(folder, 'trip');
  mkdirSync(join(trip, '1/2/3/4'), { recursive: true });
  for (const name of ['a.jpg', '1/b.jpg', '1/2/3/c.jpg', '1/2/3/4/too deep.jpg'])
    cpSync(photo, join(trip, name));
  await drop(page, [photo, trip]);
  await notice(page, 'Imported files: 4');
  expect(await names()).toEqual(['photo.jpg', 'c.jpg', 'b.jpg', 'a.jpg']);

  const server = createServer((request, response) => {
    if (request.url === '/pictures/cat.webp') response.end(readFileSync(photo));
    else response.writeHead(404).end();
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const site = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const html = `<img src="${site}/gone.png"><img src="${site}/pictures/cat.webp">`;
  await drop(page, [], [{ mimeType: 'text/html', data: html }]);
  await notice(page, 'Image from the browser added');
  server.close();
  // Named by its address, with the ending of what it really is.
  await expect.poll(async () => (await names()).at(-1)).toMatch(/^cat-[\d-]+\.jpg$/);
});

test('a double click in a folder of the user brings the file in once and puts it on the timeline', async () => {
  const { answers, folder, page } = editor;
  const mine = join(folder, 'mine');
  mkdirSync(mine);
  cpSync(photo, join(mine, 'logo.jpg'));
  answers.folder.push(mine);
  await page.click('#btnAddMediaDir');
  await page.dblclick('.file-row');
  await page.locator('.clip').waitFor();
  expect(await names()).toEqual(['logo.jpg']);
  expect(await page.locator('.clip').count()).toBe(1);
});
