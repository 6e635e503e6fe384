// Takes a picture of the running editor window: npm run screenshot -- [file.png] [--size 1366x768] [--theme light]
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { parseArgs } from 'node:util';
import { attach } from './attach.mjs';

/** Long enough for the window to take its new size and colours. */
const DRAWING_MS = 500;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { size: { type: 'string' }, theme: { type: 'string' } },
});
const [file = 'window.png'] = positionals;
const dataFolder = process.env.TAVELO_DATA;
if (!dataFolder) {
  console.error('Set TAVELO_DATA to the data folder of an editor that was started with TAVELO_DEBUG=1.');
  process.exit(1);
}

const { browser, page } = await attach(join(dataFolder, 'profile'));
if (values.size) {
  const [width = 0, height = 0] = values.size.split('x').map(Number);
  await page.setViewportSize({ width, height });
}
/** @param {string | undefined} theme */
const showTheme = (theme) =>
  page.evaluate((name) => {
    if (name === 'light') document.documentElement.dataset.theme = name;
    else delete document.documentElement.dataset.theme;
    // What is drawn on a canvas takes the new colours when it is drawn again.
    window.dispatchEvent(new Event('resize'));
  }, theme);
const before = await page.evaluate(() => document.documentElement.dataset.theme);
await showTheme(values.theme ?? before);
await pause(DRAWING_MS);
await page.screenshot({ path: file });
await showTheme(before);
await browser.close();
console.log(file);
