/*
 * Moves the keyframe editor from its dialog into a window of its own and back, and checks that
 * both windows work on the same project. The film's path is queued before the test, for its click
 * on import.
 */
import { join } from 'node:path';
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openEditor, type OpenEditor } from './editor';
import { makeFilm, PICTURE } from './films/make-film';

let editor: OpenEditor;

beforeAll(async () => {
  editor = await openEditor();
  editor.answers.open.push([makeFilm(join(editor.folder, 'beach.mp4'), `${PICTURE} -pix_fmt yuv420p`)]);
});
afterAll(() => editor.close());

/** What the press opens. */
async function newWindow(press: () => Promise<void>): Promise<Page> {
  // Waiting starts before the press, or a window that opens at once would be missed.
  const [opened] = await Promise.all([editor.page.context().waitForEvent('page'), press()]);
  await opened.locator('#kfeBox').waitFor();
  return opened;
}

async function openKeyframes(): Promise<void> {
  await editor.page.click('#tlTracks .clip', { button: 'right' });
  await editor.page.click('.menu-item:has-text("Keyframe editor")');
}

test('the keyframe editor works in a window of its own, and opens there again', async () => {
  const { page } = editor;
  await page.click('#btnImport');
  await page.dblclick('.media-tile');
  await openKeyframes();
  // The clip behind the dialog stays.
  await page.keyboard.press('Delete');
  const own = await newWindow(() => page.click('#kfeDock'));
  await own.keyboard.press('k');
  await own.locator('.kfe-key.on').waitFor();
  // Undo in the main window must take away the key that was set in the other one.
  await page.click('#btnUndo');
  await own.locator('.kfe-key').waitFor({ state: 'detached' });

  await own.close();
  // Closing the window brings the box back hidden, so this waits for `attached`; the default would
  // wait until it is visible.
  await page.locator('#kfeBox').waitFor({ state: 'attached' });
  expect(await page.locator('#kfeBox').isVisible()).toBe(false);
  const again = await newWindow(openKeyframes);
  await again.click('#kfeDock');
  await page.locator('#kfeBox').waitFor();
  await page.keyboard.press('Escape');
  // Also proves that the Delete pressed above didn't reach the clip.
  expect(await page.locator('#tlTracks .clip').count()).toBe(1);
});
