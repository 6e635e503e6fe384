// Runs a script of bench/page/ in the editor's page, with modules of its own.
import { resolve } from 'node:path';
import type { Page } from 'playwright';
import { build, type Rolldown } from 'vite';

/** Answers what the script's `run` answers for the address of a file. */
export async function runInPage<Result>(page: Page, script: string, file: string): Promise<Result> {
  const [result] = (await build({
    configFile: false,
    logLevel: 'silent',
    build: {
      write: false,
      lib: { entry: resolve('bench/page', script), name: 'bench', formats: ['iife'] },
    },
  })) as Rolldown.RolldownOutput[];
  const address = `/media?p=${encodeURIComponent(file)}`;
  return page.evaluate<Result>(
    `(() => { ${result.output[0].code}; return bench.run(${JSON.stringify(address)}) })()`,
  );
}
