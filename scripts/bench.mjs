// `npm run bench`: runs every bench/*.ts and prints how the editor fares against what each one measures it by.
import { readdirSync } from 'node:fs';
import { resolve } from 'node:path';
import { runnerImport } from 'vite';
import { build } from './build.mjs';

/** @typedef {{ name: string, value: number, against: number }} Row */

const wishes = process.argv.slice(2);
const files = readdirSync('bench').filter(
  (file) => file.endsWith('.ts') && (wishes.length === 0 || wishes.some((wish) => file.includes(wish))),
);
await build('editor', 'host');
const table = [];
// One after another: side by side they would measure each other.
for (const file of files) {
  /** @type {{ module: { run: () => Promise<Row[]> } }} */
  const { module } = await runnerImport(resolve('bench', file));
  for (const { name, value, against } of await module.run())
    table.push({
      name,
      value: Number(value.toPrecision(3)),
      against: Number(against.toPrecision(3)),
      ratio: Number((value / against).toFixed(2)),
    });
}
console.table(table);
process.exit();
