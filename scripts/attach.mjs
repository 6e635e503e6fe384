// Attaches to a page of a running browser that was started with a DevTools port.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright';

/**
 * @param {string} profile the browser's profile folder; the editor's is "profile" in its data folder
 * @param {string} address part of the page's address
 */
export async function attach(profile, address = '/app/') {
  const [port] = readFileSync(join(profile, 'DevToolsActivePort'), 'utf8').split('\n');
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`, { noDefaults: true });
  const page = browser
    .contexts()
    .flatMap((context) => context.pages())
    .find((open) => open.url().includes(address));
  if (!page) {
    await browser.close();
    throw new Error('The window is not open.');
  }
  // Without a listener Playwright itself answers the question that keeps the editor open.
  page.on('dialog', () => {});
  return { browser, page };
}

/**
 * Drops files from the disk onto the preview, as from another program: that's how films come into the library.
 * @param {import('playwright').Page} page
 * @param {string[]} files whole paths
 * @param {{ mimeType: string, data: string }[]} items what a web page gives along with its pictures
 */
export async function drop(page, files, items = []) {
  const devTools = await page.context().newCDPSession(page);
  const { x, y } = (await page.locator('#previewWrap').boundingBox()) ?? { x: 0, y: 0 };
  for (const type of /** @type {const} */ (['dragEnter', 'dragOver', 'drop']))
    await devTools.send('Input.dispatchDragEvent', {
      type,
      x: x + 50,
      y: y + 50,
      data: { items, files, dragOperationsMask: 1 },
    });
}
