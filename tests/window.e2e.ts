/*
 * Drives the whole editor window: menu, panel sizes, language, project settings, notices and
 * button labels. Before a test, a fresh data folder is made and an editor opened on it, both kept
 * in shared variables that the helpers read. A test may close the editor and call open again on
 * the same folder, which shows what is remembered from one run to the next.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openEditor, type OpenEditor } from './editor';

let data: string;
let editor: OpenEditor;
let page: Page;

async function open(): Promise<void> {
  editor = await openEditor({ data });
  // The parentheses make this an assignment, as a statement that starts with a brace would be a
  // block.
  ({ page } = editor);
}

beforeEach(async () => {
  data = await mkdtemp(join(tmpdir(), 'tavelo-data-'));
  await open();
});

afterEach(async () => {
  await editor.close();
  // Comes after the closing, since a running editor may still use the folder; the retries help
  // where files are released late.
  await rm(data, { recursive: true, force: true, maxRetries: 5 });
});

const size = async (panel: string) => (await page.locator(panel).boundingBox())!;

async function drag(handle: string, dx: number, dy: number): Promise<void> {
  const box = await size(handle);
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + dx, y + dy, { steps: 3 });
  await page.mouse.up();
}

test('the compact menu offers what the ribbon does; it, the language and the panels stay as they were left', async () => {
  const topItems = () => page.locator('#menuBar > button').allTextContents();
  const menu = () => page.locator('.dropmenu:visible');
  await page.click('#ribbonCollapse');
  expect(await topItems()).toEqual(['Project', 'Folders', 'Extras', 'Export']);
  await page.click('#menuBar :text("Folders")');
  // With one menu open, hovering over another title is enough to switch, so the items read below
  // are those of Project.
  await page.hover('#menuBar :text("Project")');
  expect(await menu().locator('.menu-item > span').allTextContents()).toEqual([
    'New',
    'Open',
    'Recent',
    'Save',
    'Save as…',
    'Settings',
    'Shortcuts',
    'About',
    "What's new",
  ]);
  await menu().locator(':text("Settings")').click();
  expect(await menu().count()).toBe(0);
  await page.click('#settingsModal footer [data-close]');
  await page.click('#menuBar :text("Project")');
  await page.mouse.click(900, 400);
  expect(await menu().count()).toBe(0);

  // Pulls past the limit that the check after reopening expects, 45% of the window's width cut to
  // a whole number: 1366 would give 614.
  await drag('#resizeLeft', 2000, 0);
  await drag('#resizeTl', 0, -50);
  const innerWidth = await page.evaluate(() => window.innerWidth);
  const { height } = await size('#timelinePanel');
  await page.click('#pane-media .sec[data-sec="audio"] .sec-head');
  await page.selectOption('#langSwitch', 'es');

  await editor.close();
  await open();
  expect(await page.locator('#ribbon').isVisible()).toBe(false);
  expect((await topItems())[0]).toBe('Proyecto');
  expect((await size('#leftPanel')).width).toBe(Math.trunc(innerWidth * 0.45));
  expect((await size('#timelinePanel')).height).toBe(height);
  expect(await page.locator('#pane-media .sec.closed').getAttribute('data-sec')).toBe('audio');
});

test('the project settings reach the whole window, and one undo takes them back', async () => {
  const shape = async () => {
    const { width, height } = await size('#previewCanvas');
    return [await page.textContent('#projectTitle'), await page.inputValue('#previewRatio'), width > height];
  };
  expect(await shape()).toEqual(['Untitled project', '16:9', true]);
  const rows = page.locator('.track-row');
  await page.click('#btnAddVideoTrack');
  await page.click('[data-act="settings"]');
  // Behind a dialog the editor's own keys rest.
  await page.focus('#settingsModal header [data-close]');
  // The focus is on a button and not in a text field, where the key would undo typing. Six rows
  // show that the added track is still there.
  await page.keyboard.press('Control+z');
  expect(await rows.count()).toBe(6);
  // The tags must come back as plain text: put in as markup, they would leave the title's text as
  // just Trip.
  await page.fill('#setName', '<i>Trip</i>');
  await page.selectOption('#setRatio', '9:16');
  await page.click('#setApply');
  expect(await shape()).toEqual(['<i>Trip</i>', '9:16', false]);
  await page.keyboard.press('Control+z');
  expect(await shape()).toEqual(['Untitled project', '16:9', true]);

  await page.keyboard.press('Control+z');
  expect(await rows.count()).toBe(5);
  // Another language is nothing to save: the window closes without a question.
  await page.selectOption('#langSwitch', 'es');
  editor.host.requestClose();
  // If a question came up instead, this would wait until the test times out.
  await editor.host.ended;
});

test('notices and the progress of jobs cover nothing to click, in the window and in every dialog', async () => {
  await page.setViewportSize({ width: 1366, height: 768 });
  const covered = (): string[] => {
    const notices = [...document.querySelectorAll<HTMLElement>('#toast, #progressPanel')];
    notices[0].textContent = 'A notice with many words. '.repeat(8);
    notices.forEach((notice) => notice.classList.add('show', 'open'));
    const controls = (place: string) =>
      [...document.querySelectorAll(`${place} :is(button, input, select, a, canvas)`)].filter((control) => {
        const { left, right, top, bottom } = control.getBoundingClientRect();
        // Touching edges don't count as overlap. A control that isn't displayed has a box of
        // zeros, which overlaps nothing as long as the notices keep off the window's top left
        // corner.
        return notices.some((notice) => {
          const box = notice.getBoundingClientRect();
          return left < box.right && right > box.left && top < box.bottom && bottom > box.top;
        });
      });
    // Buttons inside the progress panel lie on the panel itself and would count as covered, so it
    // is left out.
    const found = controls('body > :not(.modal, #progressPanel)');
    for (const dialog of document.querySelectorAll('.modal')) {
      dialog.classList.add('open');
      found.push(...controls(`#${dialog.id}`));
      dialog.classList.remove('open');
    }
    return found.map(({ id, className }) => id || className);
  };
  // What is drawn by scripts takes its new size a moment later.
  await expect.poll(() => page.evaluate(covered)).toEqual([]);

  // A job can be cancelled while a voice is recorded.
  const { left, right } = await page.evaluate(() => {
    const level = document.querySelector<HTMLElement>('#voiceLevel')!;
    level.hidden = false;
    const { right } = document.querySelector('#progressPanel')!.getBoundingClientRect();
    return { left: level.getBoundingClientRect().left, right };
  });
  // The panel is still open from the check above, which never takes its classes away again.
  expect(right).toBeLessThan(left);
});

test('a screen reader has words for every button', async () => {
  await page.click('[data-tab="text"]');
  await page.click('.text-tile');
  await page.waitForSelector('.prop-headline');
  // A mute button has no letter or digit in its name. An aria-label, even an empty one, goes
  // before the visible text, and the title counts only where there is no text: a bare × with a
  // title is still reported.
  const mute = await page.evaluate(() =>
    [...document.querySelectorAll('button')]
      .filter((button) => button.checkVisibility())
      .filter((button) => !/[\p{L}\p{N}]/u.test(button.ariaLabel ?? (button.innerText || button.title)))
      .map(({ outerHTML }) => outerHTML),
  );
  expect(mute).toEqual([]);
});
