// `npm run bench`: runs every bench/*.ts, or those named, and prints how the editor fares against each one's measure.
import { readdirSync } from 'node:fs';
import { build } from './build.mjs';
import { setUp } from './setup.mjs';
import { typeScriptLoader } from './type-script.mjs';

/** @typedef {{ run(): Promise<{ name: string, value: string, against: string }[]> }} Bench */

setUp();
await build('editor', 'host');
const wishes = process.argv.slice(2);
const files = readdirSync('bench').filter(
  (file) => file.endsWith('.ts') && (wishes.length === 0 || wishes.some((wish) => file.includes(wish))),
);

const { load, close } = await typeScriptLoader();
// One after another: side by side they would measure each other.
for (const file of files) {
  const bench = /** @type {Bench} */ (await load(`bench/${file}`));
  console.table(await bench.run());
}
await close();
