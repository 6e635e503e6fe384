// Builds the editor's page and the host program where their sources are newer than the last build.
import { readdirSync, statSync, utimesSync } from 'node:fs';
import { join } from 'node:path';
import { run } from './run.mjs';

const SHARED = ['common', 'desktop', 'package.json', 'package-lock.json', 'vite.config.ts'];
const PARTS = {
  editor: { sources: ['editor', ...SHARED], result: 'build/editor/index.html', args: [] },
  host: {
    sources: ['host', ...SHARED],
    result: 'build/host/main.js',
    args: ['--ssr', 'host/main.ts', '--outDir', 'build/host'],
  },
};

/**
 * When anything at or below this path last changed, in ms. Folders count: a deletion shows only there.
 * @param {string} path
 * @returns {number}
 */
function lastChange(path) {
  const stat = statSync(path);
  const inside = stat.isDirectory() ? readdirSync(path).map((name) => lastChange(join(path, name))) : [];
  return Math.max(stat.mtimeMs, ...inside);
}

/** @param {keyof typeof PARTS} part */
async function buildPart(part) {
  const { sources, result, args } = PARTS[part];
  const built = statSync(result, { throwIfNoEntry: false })?.mtimeMs ?? 0;
  if (built > Math.max(...sources.map(lastChange))) return;
  const started = new Date();
  const { ok, output } = await run('vite', ['build', '--logLevel', 'warn', ...args]);
  if (!ok) throw new Error(`The ${part} could not be built.\n${output.replace(/\n +at .*/s, '')}`);
  // A source saved during the build is newer than the build.
  utimesSync(result, started, started);
}

/** Rejects with the builder's own messages. @param {(keyof typeof PARTS)[]} parts */
export async function build(...parts) {
  await Promise.all(parts.map(buildPart));
}

if (import.meta.filename === process.argv[1]) await build('editor', 'host');
