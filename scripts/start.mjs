// `npm start`: installs what is missing, builds what has changed and opens the editor.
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
await import(program.href);
