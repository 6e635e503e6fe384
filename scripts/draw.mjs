// Lets a script of tests/looks draw in the editor's page, and keeps the files that it makes.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from './build.mjs';
import { setUp } from './setup.mjs';
import { typeScriptLoader } from './type-script.mjs';

/**
 * The script's `run` returns the files' data addresses by their names.
 * @param {string} script
 * @param {string} folder
 * @param {unknown[]} args for `run`
 * @returns {Promise<string[]>} the files
 */
export async function draw(script, folder, ...args) {
  setUp();
  await build('editor', 'host');
  const { load, close } = await typeScriptLoader();
  const { runInEditor } = await load('bench/page/run-in-editor.ts');
  /** @type {Record<string, string>} */
  const files = await runInEditor(`../../tests/looks/${script}`, ...args);
  await close();
  mkdirSync(folder, { recursive: true });
  return Object.entries(files).map(([name, address]) => {
    const file = join(folder, name);
    writeFileSync(file, Buffer.from(address.slice(address.indexOf(',') + 1), 'base64'));
    return file;
  });
}
