// `npm run sounds`: writes the built-in sound effects, or only the named ones, as files to hear, and a sheet to see them.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from './build.mjs';
import { setUp } from './setup.mjs';
import { typeScriptLoader } from './type-script.mjs';

const FOLDER = 'build/sounds';

setUp();
await build('editor', 'host');
const { load, close } = await typeScriptLoader();
const { runInEditor } = await load('bench/page/run-in-editor.ts');
/** @type {Record<string, string>} */
const files = await runInEditor('../../tests/looks/sounds', process.argv.slice(2));
await close();
mkdirSync(FOLDER, { recursive: true });
for (const [name, address] of Object.entries(files))
  writeFileSync(join(FOLDER, name), Buffer.from(address.slice(address.indexOf(',') + 1), 'base64'));
console.log(`${FOLDER}/sheet.png and ${Object.keys(files).length - 1} WAV files`);
