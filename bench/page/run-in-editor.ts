// Runs a script of bench/page in the real editor's page, with its styles and layout.
import { randomUUID } from 'node:crypto';
import { rm, writeFile } from 'node:fs/promises';
import { resolve } from 'node:path';
import type { Page } from 'playwright';
import { build, type Rolldown } from 'vite';
import { openEditor } from '../../tests/editor';
import { scriptTexts } from '../../vite.config';

async function pageScript(name: string): Promise<string> {
  const entry = resolve('bench/page', `${name}.ts`);
  const [built] = (await build({
    configFile: false,
    logLevel: 'silent',
    plugins: [scriptTexts()],
    build: { write: false, lib: { entry, name: 'bench', formats: ['iife'] } },
  })) as Rolldown.RolldownOutput[];
  return `${built.output[0].code}; globalThis.bench = bench;`;
}

/** Calls an export of the page's script; arguments and result travel as plain data. */
export const callInPage = <Result>(page: Page, name: string, ...args: unknown[]): Promise<Result> =>
  page.evaluate(`bench.${name}(...${JSON.stringify(args)})`);

/** A script of this folder by its file's name, or its path from here; the page then has its exports in `bench`. */
export async function loadScript(page: Page, script: string): Promise<void> {
  const name = `script-${randomUUID()}.js`;
  const file = resolve('build/editor', name);
  await writeFile(file, await pageScript(script));
  // The page fetches it itself: the DevTools take minutes for so many characters while the machine is busy.
  try {
    await page.evaluate(`import(new URL('${name}', location.href).href)`);
  } finally {
    await rm(file);
  }
}

/** Calls the export `run` of a script. */
export async function runInEditor<Result>(name: string, ...args: unknown[]): Promise<Result> {
  const editor = await openEditor();
  try {
    await loadScript(editor.page, name);
    return await callInPage(editor.page, 'run', ...args);
  } finally {
    await editor.close();
  }
}
