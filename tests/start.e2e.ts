/*
 * Starts the whole program and checks what a user meets first: the track list, undo, the question
 * before closing, and the fonts. Each test opens its own editor, which is closed afterwards even
 * if the test failed.
 */
import { afterEach, expect, test } from 'vitest';
import { BUNDLED_FONTS } from '../editor/text/fonts/files';
import { openEditor, type OpenEditor } from './editor';

let editor: OpenEditor;

afterEach(() => editor?.close());

test('an edit, its undo, and the guard at the close button', async () => {
  editor = await openEditor();
  const { page, host } = editor;
  const rows = page.locator('.track-row');
  await expect.poll(() => rows.count()).toBe(5);

  await page.click('#btnAddVideoTrack');
  expect(await rows.count()).toBe(6);

  // The added track is unsaved, so the program asks; Escape must dismiss the question and leave
  // the window open.
  host.requestClose();
  const question = page.locator('dialog[open]');
  await question.waitFor();
  await page.keyboard.press('Escape');
  await question.waitFor({ state: 'detached' });

  await page.keyboard.press('Control+z');
  expect(await rows.count()).toBe(5);

  // Nothing is unsaved any more, in any language: the window closes without a question.
  await page.selectOption('#langSwitch', 'es');
  host.requestClose();
  // Resolves only if the window really closes; an unexpected question would hold the test here
  // until its time is up.
  await host.ended;
});

test('the fonts for titles come with the program', async () => {
  editor = await openEditor();
  const missing = () =>
    editor.page.evaluate((families) => {
      const loaded = [...document.fonts].filter(({ status }) => status === 'loaded');
      // Browsers may report a family name in quotes, which the list doesn't have.
      return families.filter((family) => !loaded.some((face) => face.family.replaceAll('"', '') === family));
    }, BUNDLED_FONTS);
  await expect.poll(missing).toEqual([]);
});
