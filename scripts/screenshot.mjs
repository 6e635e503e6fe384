// Takes a picture of the running editor window: npm run screenshot -- [file.png] [--size 1366x768] [--theme light]
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { attach } from './attach.mjs';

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
const before = await page.evaluate(() => document.documentElement.dataset.theme);
/** @param {string | undefined} theme */
const showTheme = (theme) =>
  page.evaluate((name) => {
    if (name === 'light') document.documentElement.dataset.theme = name;
    else delete document.documentElement.dataset.theme;
  }, theme);
if (values.theme) await showTheme(values.theme);
await page.screenshot({ path: file });
if (values.theme) await showTheme(before);
await browser.close();
console.log(file);
