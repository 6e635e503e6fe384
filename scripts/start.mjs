// `npm start`: installs what is missing, builds what has changed and opens the editor.
import { spawn } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { build } from './build.mjs';
import { setUp } from './setup.mjs';

if (setUp().includes('browser')) process.exit(1);
try {
  await build('editor', 'host');
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
}
const program = new URL('../build/host/main.js', import.meta.url);
if (process.platform === 'win32') {
  // There the number of threads that `node-version.cjs` sets only counts for a process that begins with it.
  const child = spawn(process.execPath, [fileURLToPath(program)], { stdio: 'inherit' });
  child.on('exit', (code) => process.exit(code ?? 1));
  // It hears them too, and may first ask about unsaved work.
  for (const signal of ['SIGINT', 'SIGHUP']) process.on(signal, () => {});
} else await import(program.href);
