// What must still happen in the process's last moment, however it ends.
import { rmSync } from 'node:fs';

/** In their order. */
const tasks: (() => void)[] = [];

function runAll() {
  for (const task of tasks.slice()) {
    try {
      task();
    } catch {
      // Too late for anybody to care.
    }
  }
}

function watch(task: () => void): () => void {
  if (tasks.length === 1) process.on('exit', runAll);
  return () => {
    const at = tasks.indexOf(task);
    if (at >= 0) tasks.splice(at, 1);
    if (tasks.length === 0) process.off('exit', runAll);
  };
}

/**
 * Runs `task`, which can't wait for anything, when the process ends, unless the returned function is called before. The
 * latest comes first.
 */
export function atExit(task: () => void): () => void {
  tasks.unshift(task);
  return watch(task);
}

/** Deletes the file after all such tasks: where its drive doesn't answer, nothing more happens. */
export function deleteAtExit(path: string): () => void {
  const task = () => rmSync(path, { force: true });
  tasks.push(task);
  return watch(task);
}
