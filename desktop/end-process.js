// Ends the program for certain; plain JavaScript, so that a test can end a process of its own.
import { spawn } from 'node:child_process';

/** Milliseconds for what must still happen in the last moment. */
const LIMIT_MS = 3000;

/**
 * Node.js itself waits at its end for files on drives that don't answer: then a small second process, which ends with this
 * one, ends it by force.
 */
export function endProcess() {
  const script = `
    setTimeout(() => process.kill(${process.pid}, 'SIGKILL'), ${LIMIT_MS});
    process.stdin.resume().on('end', () => process.exit());`;
  spawn(process.execPath, ['-e', script], {
    detached: true,
    stdio: ['pipe', 'ignore', 'ignore'],
    windowsHide: true,
  });
  process.exit();
}
