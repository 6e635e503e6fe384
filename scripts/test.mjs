// `npm test`: installs what is missing, checks types, lint and format, and runs all tests, or only those named.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { build } from './build.mjs';
import { run } from './run.mjs';
import { setUp } from './setup.mjs';

const REPORT = 'build/tests.json';

/** @typedef {{ numPassedTests: number, numFailedTests: number, testResults: { status: string, assertionResults: unknown[] }[] }} Report */

/** Prints what a check found; the result says whether it is clean. @param {string} name @param {Promise<{ ok: boolean, output: string }>} check */
async function report(name, check) {
  const { ok, output } = await check;
  console.log(ok ? `${name}: clean` : `${name}: FAILED\n${output}\n`);
  return ok;
}

/** Words that stand in no file's path are taken for a test's name; options go on as they are. @param {string[]} words */
function only(words) {
  if (words.some((word) => word.startsWith('-'))) return words;
  const files =
    spawnSync('git', ['ls-files', '-co', '--exclude-standard'], { encoding: 'utf8' }).stdout ?? '';
  const name = words.filter((word) => !files.includes(word)).join(' ');
  return [...words.filter((word) => files.includes(word)), ...(name ? ['-t', name] : [])];
}

/** Runs the tests in sight of the user and counts them. @param {string[]} args */
function runTests(args) {
  rmSync(REPORT, { force: true });
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${REPORT}`];
  const { status } = spawnSync(
    join('node_modules', '.bin', 'vitest'),
    ['run', '--silent=passed-only', ...reporters, ...args],
    { stdio: ['ignore', 'inherit', 'inherit'], shell: process.platform === 'win32' },
  );
  /** @type {Report} */
  const { numPassedTests, numFailedTests, testResults } = existsSync(REPORT)
    ? JSON.parse(readFileSync(REPORT, 'utf8'))
    : { numPassedTests: 0, numFailedTests: 0, testResults: [] };
  const unloadable = testResults.filter(
    (file) => file.status === 'failed' && file.assertionResults.length === 0,
  );
  const failed = numFailedTests + unloadable.length;
  // A stray error and a run without any test fail too, though no test did.
  return { passed: numPassedTests, failed: status === 0 ? failed : Math.max(failed, 1) };
}

if (setUp().some((need) => need === 'browser' || need === 'ffmpeg')) process.exit(1);

const words = process.argv.slice(2);
const built = build('editor').then(
  () => ({ ok: true, output: '' }),
  (/** @type {Error} */ error) => ({ ok: false, output: error.message }),
);
const checks = [report('build', built)];
if (words.length === 0)
  checks.push(
    report('types', run('tsc', ['-p', '.'])),
    report('lint', run('oxlint', [])),
    report('format', run('oxfmt', ['--check', '.'])),
  );
const unclean = (await Promise.all(checks)).filter((ok) => !ok).length;
// Without a page to open, the tests of the whole program could only repeat that the build failed.
const { passed, failed } = runTests([...only(words), ...((await built).ok ? [] : ['--project=!e2e'])]);
console.log(`${passed} passed, ${failed + unclean} failed`);
process.exitCode = failed + unclean === 0 ? 0 : 1;
