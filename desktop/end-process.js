// Ends the program for certain; plain JavaScript, so that a test can end a process of its own.
import { spawn } from 'node:child_process';

/** Milliseconds for what must still happen in the last moment. */
const LIMIT_MS = 3000;

/**
 * Node.js itself waits at its end for files on drives that don't answer: then a small second process, which ends with this
 * one, ends it by force.
 */
export function endProcess() {
  // As Ctrl+C does it where nobody listens: the terminal then says nothing of a process that was killed.
  process.removeAllListeners('SIGINT');
  const script = `
    setTimeout(() => process.kill(${process.pid}, 'SIGINT'), ${LIMIT_MS});
    process.stdin.resume().on('end', () => process.exit());`;
  spawn(process.execPath, ['-e', script], {
    detached: true,
    stdio: ['pipe', 'ignore', 'ignore'],
    windowsHide: true,
  });
  process.exit();
}
