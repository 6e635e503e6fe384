// `npm test`: installs what is missing, checks types, lint and format, and runs all tests, or only those named.
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { sep } from 'node:path';
import { useUtf8 } from '../desktop/system/locale.js';
import { build } from './build.mjs';
import { findTests } from './find-tests.mjs';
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

/** Read from the folders: an unpacked copy has no git. */
function testFiles() {
  const folders = readdirSync('.', { withFileTypes: true })
    .filter((entry) => entry.isDirectory() && !/^(\.|node_modules$|build$)/.test(entry.name))
    .map(({ name }) => name);
  return folders
    .flatMap((folder) => readdirSync(folder, { recursive: true }).map((path) => `${folder}/${path}`))
    .filter((path) => /\.(test|e2e)\.ts$/.test(path))
    .map((path) => ({ path: path.replaceAll(sep, '/'), text: readFileSync(path, 'utf8') }));
}

/** @param {string[]} words @returns {never} */
function foundNothing(words) {
  const list = words.map((word) => `"${word}"`).join(' or ');
  console.log(`No test has ${list} in its path or name; less of a long name may find it`);
  process.exit(1);
}

/** Options go on to Vitest as they are. @param {string[]} words */
function runsFor(words) {
  if (words.length === 0 || words.some((word) => word.startsWith('-'))) return [words];
  const files = testFiles();
  const unknown = words.filter((word) => findTests([word], files).length === 0);
  return unknown.length > 0 ? foundNothing(unknown) : findTests(words, files);
}

/** @returns {never} */
function breakOff() {
  console.log('Broken off: not all tests have run');
  process.exit(1);
}

/** Runs tests in sight of the user and counts them. @param {string[]} args */
function runTests(args) {
  rmSync(REPORT, { force: true });
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${REPORT}`];
  const { status } = spawnSync(
    process.execPath,
    ['node_modules/vitest/vitest.mjs', 'run', '--silent=passed-only', ...reporters, ...args],
    { stdio: ['ignore', 'inherit', 'inherit'] },
  );
  if (!existsSync(REPORT)) breakOff();
  /** @type {Report} */
  const { numPassedTests, numFailedTests, testResults } = JSON.parse(readFileSync(REPORT, 'utf8'));
  const unloadable = testResults.filter(
    (file) => file.status === 'failed' && file.assertionResults.length === 0,
  );
  const failed = numFailedTests + unloadable.length;
  // A stray error fails too, though no test did.
  return { passed: numPassedTests, failed: status === 0 ? failed : Math.max(failed, 1) };
}

process.once('SIGINT', breakOff);
useUtf8();
if (setUp().some((need) => need === 'browser' || need === 'ffmpeg')) process.exit(1);

const words = process.argv.slice(2);
const runs = runsFor(words);
const built = build('editor').then(
  () => ({ ok: true, output: '' }),
  (/** @type {Error} */ error) => ({ ok: false, output: error.message }),
);
const checks = [report('build', built)];
if (words.length === 0)
  checks.push(
    report('types', run('tsc', ['-p', '.'])),
    report('lint', run('oxlint', ['-c', 'oxlint.config.js'])),
    report('format', run('oxfmt', ['--check', '.'])),
  );
const unclean = (await Promise.all(checks)).filter((ok) => !ok).length;
// Without a page to open, the tests of the whole program could only repeat that the build failed.
const projects = (await built).ok ? [] : ['--project=!e2e'];
const results = runs.map((args) => runTests([...args, ...projects]));
const passed = results.reduce((sum, result) => sum + result.passed, 0);
const failed = results.reduce((sum, result) => sum + result.failed, unclean);
if (passed + failed === 0) foundNothing(words);
console.log(`${passed} passed, ${failed} failed`);
process.exitCode = passed > 0 && failed === 0 ? 0 : 1;
