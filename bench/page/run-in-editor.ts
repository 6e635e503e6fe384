// Runs a script of bench/page in the real editor's page, with its styles and layout.
import { resolve } from 'node:path';
import { build, type Rolldown } from 'vite';
import { openEditor } from '../../tests/editor';

/**
 * `name` is that of the script's file, or its path from here. It exports `run`, whose arguments and result
 * travel as plain data.
 */
export async function runInEditor<Result>(name: string, ...args: unknown[]): Promise<Result> {
  const entry = resolve('bench/page', `${name}.ts`);
  const [built] = (await build({
    configFile: false,
    logLevel: 'silent',
    build: { write: false, lib: { entry, name: 'bench', formats: ['iife'] } },
  })) as Rolldown.RolldownOutput[];
  const editor = await openEditor();
  try {
    return await editor.page.evaluate(
      `(() => { ${built!.output[0].code}; return bench.run(...${JSON.stringify(args)}) })()`,
    );
  } finally {
    await editor.close();
  }
}
