/*
 * Runs the whole program through saving, closing, crashing and reopening, and checks that no work
 * is lost on the way. Each test gets a fresh temporary folder, and every start within a test uses
 * the same data folder below it, so a later start finds what an earlier one left. File dialogs
 * take their answers from lists on the editor, which must be filled before the dialog opens. A run
 * is over only when `host.ended` resolves, and the next `open` waits for that.
 */
import { existsSync } from 'node:fs';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { notice, openEditor, type OpenEditor } from './editor';
import { makeFilm, PICTURE, SOUND } from './films/make-film';

let folder: string;
let editor: OpenEditor;

/**
 * Replaces `editor`, so the lists of dialog answers start anew and later steps act on the new
 * window.
 */
async function open(): Promise<void> {
  editor = await openEditor({ data: join(folder, 'data') });
}

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'tavelo-projects-'));
  await open();
});

// The program is closed first because it works in the folder that is then removed; the removal is
// retried when files are still held.
afterEach(async () => {
  await editor.close();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

test('a film that was saved and closed opens again as it was', async () => {
  const film = makeFilm(join(folder, 'beach.mp4'), `${PICTURE} ${SOUND} -pix_fmt yuv420p`);
  editor.answers.open.push([film]);
  await editor.page.click('#btnImport');
  await editor.page.dblclick('.media-tile');
  // Duplicates the clip, hence the two clips of one film that are expected after loading.
  await editor.page.keyboard.press('Control+d');
  await editor.page.selectOption('#previewRatio', '1:1');
  const path = join(folder, 'Trip.ludra');
  editor.answers.save.push(path);
  await editor.page.keyboard.press('Control+s');
  // The source stays where it is.
  await editor.page.click('dialog[open] button:text("No")');
  await notice(editor.page, 'Project saved');
  const saved = await readFile(path, 'utf8');
  editor.host.requestClose();
  await editor.host.ended;

  await open();
  await editor.page.click('[data-act="recent"]');
  expect(await editor.page.locator('.recent-name').allTextContents()).toEqual(['📄 Trip']);
  await editor.page.click('.recent');
  await notice(editor.page, 'Project loaded');
  expect(await editor.page.locator('.media-tile.used').count()).toBe(1);
  expect(await editor.page.locator('#tlTracks .clip').count()).toBe(2);
  await editor.page.keyboard.press('Control+s');
  await notice(editor.page, 'Project saved');
  // Saving again right after loading must give the same text, so anything that loading drops or
  // alters shows up here.
  expect(await readFile(path, 'utf8')).toBe(saved);
});

test('work that was not saved when the program crashed is offered until the user decides', async () => {
  const recovery = join(folder, 'data', 'odzyskiwanie.json');
  const offer = () => editor.page.locator('dialog[open]', { hasText: 'Found an unsaved project' });
  editor.answers.open.push([makeFilm(join(folder, 'song.mp3'), SOUND)]);
  await editor.page.click('#btnImport');
  await editor.page.dblclick('.media-tile');
  // The recovery file is written some time after the edit and may not exist yet, which counts as
  // empty text. Once it names a `mediaId`, the clip is in it and the crash may come.
  await expect.poll(() => readFile(recovery, 'utf8').catch(() => '')).toContain('mediaId');
  // The crash can also take the reply to this command with it, so a rejection is expected.
  await editor.host.browser.send('Browser.crash').catch(() => {});
  await editor.host.ended;

  await open();
  await offer().waitFor();
  // Closes without choosing anything: the offer has to come back at the next start.
  editor.host.requestClose();
  await editor.host.ended;

  await open();
  await offer().locator('button').first().click();
  await notice(editor.page, 'Project restored');
  expect(await editor.page.locator('#audioList .tile-name').allTextContents()).toEqual(['song.mp3']);
  expect(await editor.page.locator('#tlTracks .clip').count()).toBe(1);

  // It is still unsaved.
  editor.host.requestClose();
  const path = join(folder, 'Trip.ludra');
  editor.answers.save.push(path);
  await editor.page.click('dialog[open]:has-text("before closing") button:text("Save")');
  await editor.page.click('dialog[open]:has-text("Copy 1 used") button:text("No")');
  await editor.host.ended;
  expect(JSON.parse(await readFile(path, 'utf8')).media).toHaveLength(1);
  // Once the work is in a project file, nothing is left to recover.
  expect(existsSync(recovery)).toBe(false);
});
