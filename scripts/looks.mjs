// `npm run looks`: draws contact sheets of all looks, or of one kind, or only of the named looks of that kind.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from './build.mjs';
import { setUp } from './setup.mjs';
import { typeScriptLoader } from './type-script.mjs';

const FOLDER = 'build/looks';
const WIDTH = 200;
const LARGE_WIDTH = 400;

setUp();
await build('editor', 'host');
const [kind, ...looks] = process.argv.slice(2);
const { load, close } = await typeScriptLoader();
const { runInEditor } = await load('bench/page/run-in-editor.ts');
const width = looks.length > 0 ? LARGE_WIDTH : WIDTH;
/** @type {Record<string, string>} */
const sheets = await runInEditor('../../tests/looks/sheets', kind, looks, width);
await close();
mkdirSync(FOLDER, { recursive: true });
for (const [name, address] of Object.entries(sheets)) {
  const file = join(FOLDER, `${name}.png`);
  writeFileSync(file, Buffer.from(address.slice(address.indexOf(',') + 1), 'base64'));
  console.log(file);
}
