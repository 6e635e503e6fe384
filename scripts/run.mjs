// Runs a program of the installed packages and collects what it prints.
import { spawn } from 'node:child_process';
import { join } from 'node:path';

/**
 * @param {string} program a name in node_modules/.bin
 * @param {string[]} args
 * @returns {Promise<{ ok: boolean, output: string }>}
 */
export function run(program, args) {
  const child = spawn(join('node_modules', '.bin', program), args, {
    stdio: ['ignore', 'pipe', 'pipe'],
    // Tests run under a NODE_ENV of their own, which must not leak into a build.
    env: { ...process.env, NODE_ENV: 'production' },
    shell: process.platform === 'win32',
  });
  /** @type {Buffer[]} */
  const printed = [];
  child.stdout.on('data', (part) => printed.push(part));
  child.stderr.on('data', (part) => printed.push(part));
  return new Promise((resolve, reject) => {
    child.on('error', reject);
    child.on('close', (code) =>
      resolve({ ok: code === 0, output: Buffer.concat(printed).toString().trim() }),
    );
  });
}
