import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { packagesAreCurrent } from './setup.mjs';

test.each([
  ['20.18.9', false],
  ['20.19.0', true],
  ['21.7.3', false],
  ['22.11.0', false],
  ['22.12.0', true],
  ['25.0.0', true],
])('Node.js %s fits: %s', (node, fits) => {
  const script = `Object.defineProperty(process, 'versions', { value: { node: '${node}' } }); require('./node-version.cjs')`;
  const { status, stderr } = spawnSync(process.execPath, ['-e', script], { cwd: import.meta.dirname });
  expect([status === 0, String(stderr).includes('nodejs.org')]).toEqual([fits, !fits]);
});

test.skipIf(process.platform === 'win32')('files on drives that hang leave threads for all others', () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-threads-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  // It opens once somebody writes to it: never.
  const pipe = join(folder, 'pipe');
  spawnSync('mkfifo', [pipe]);
  const script = `const fs = require('fs');
    for (let i = 0; i < 50; i++) fs.open('${pipe}', () => {});
    fs.stat('.', () => { console.log('answered'); process.kill(process.pid, 'SIGKILL'); });`;
  const { stdout } = spawnSync(process.execPath, ['-r', './node-version.cjs', '-e', script], {
    cwd: import.meta.dirname,
    env: {},
    timeout: 10_000,
    killSignal: 'SIGKILL',
  });
  expect(String(stdout)).toBe('answered\n');
});

test('packages are complete only with their parts for this computer', () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-setup-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  mkdirSync(join(folder, 'node_modules'));
  const part = { version: '1.0.0', optional: true, os: [process.platform] };
  const packages = {
    tool: { version: '1.0.0' },
    'part-for-here': { ...part, cpu: [process.arch] },
    'part-for-others': { ...part, cpu: ['abacus'] },
  };
  const write = (file: string, list: object) =>
    writeFileSync(join(folder, file), JSON.stringify({ packages: list }));
  write('package-lock.json', packages);
  const { 'part-for-others': _, ...installed } = packages;
  write('node_modules/.package-lock.json', installed);
  expect(packagesAreCurrent(folder)).toBe(true);
  write('node_modules/.package-lock.json', { tool: installed.tool });
  expect(packagesAreCurrent(folder)).toBe(false);
});
