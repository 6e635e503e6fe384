// `npm run bench`: runs every bench/*.ts, or those named, and prints how the editor fares against each one's measure.
import { readdirSync } from 'node:fs';
import { resolve } from 'node:path';
import { build } from './build.mjs';
import { setUp } from './setup.mjs';

/** @typedef {{ run(): Promise<{ name: string, value: string, against: string }[]> }} Bench */

setUp();
await build('editor', 'host');
const wishes = process.argv.slice(2);
const files = readdirSync('bench').filter(
  (file) => file.endsWith('.ts') && (wishes.length === 0 || wishes.some((wish) => file.includes(wish))),
);

// Vite reads the TypeScript, and the styles that the editor's modules import. It may just have been installed.
const { createServer } = await import('vite');
const vite = await createServer({
  configFile: false,
  appType: 'custom',
  server: { middlewareMode: true, ws: false, watch: null },
});
const table = [];
// One after another: side by side they would measure each other.
for (const file of files) {
  const bench = /** @type {Bench} */ (await vite.ssrLoadModule(resolve('bench', file)));
  table.push(...(await bench.run()));
}
await vite.close();
console.table(table);
