/*
 * Checks in a child process that `endProcess` ends Node.js even while opening a file never
 * finishes.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';

test.skipIf(process.platform === 'win32')('a file that never opens keeps no process from ending', () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-end-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  // It opens once somebody writes to it: never.
  const pipe = join(folder, 'pipe');
  spawnSync('mkfifo', [pipe]);
  const script = `
    import { open } from 'node:fs';
    import { endProcess } from './end-process.js';
    open('${pipe}', () => {});
    setTimeout(endProcess, 100);`;
  // If the child hangs, it is killed after 20 seconds and `error` is set. The exit code is not
  // compared, as the helper may have ended the child by a signal.
  const { error } = spawnSync(process.execPath, ['--input-type=module', '-e', script], {
    cwd: import.meta.dirname,
    timeout: 20_000,
    killSignal: 'SIGABRT',
  });
  expect(error).toBeUndefined();
});
