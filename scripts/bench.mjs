// `npm run bench`: runs every bench/*.ts, or those named, and prints how the editor fares against each one's measure.
import { readdirSync } from 'node:fs';
import { resolve } from 'node:path';
import { build } from './build.mjs';
import { setUp } from './setup.mjs';

/** @typedef {{ run(): Promise<{ name: string, value: string, against: string }[]> }} Bench */

setUp();
await build('editor', 'host');
// Only now is it sure to be installed.
const { runnerImport } = await import('vite');
const wishes = process.argv.slice(2);
const files = readdirSync('bench').filter(
  (file) =>
    /^(?!.*\.test).*\.ts$/.test(file) && (!wishes.length || wishes.some((wish) => file.includes(wish))),
);
const table = [];
// One after another: side by side they would measure each other.
for (const file of files) {
  const { module } = await runnerImport(resolve('bench', file));
  table.push(...(await /** @type {Bench} */ (module).run()));
}
console.table(table);
process.exit();
