// Attaches to the page of a running editor that was started with a DevTools port.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright';

/** @param {string} dataFolder the one the editor was started with */
export async function attach(dataFolder) {
  const [port] = readFileSync(join(dataFolder, 'profile', 'DevToolsActivePort'), 'utf8').split('\n');
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`, { noDefaults: true });
  const page = browser
    .contexts()
    .flatMap((context) => context.pages())
    .find(({ url }) => url().includes('/app/'));
  if (!page) throw new Error('The editor has no open window.');
  // Without a listener Playwright itself answers the question that keeps the window open.
  page.on('dialog', () => {});
  return { browser, page };
}
