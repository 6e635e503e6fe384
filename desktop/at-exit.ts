// What must still happen in the process's last moment, however it ends.

const tasks = new Set<() => void>();

function runAll() {
  for (const task of [...tasks].reverse()) {
    try {
      task();
    } catch {
      // Too late for anybody to care.
    }
  }
}

/**
 * Runs `task`, which can't wait for anything, when the process ends, unless the returned function is called before. The
 * latest comes first.
 */
export function atExit(task: () => void): () => void {
  tasks.add(task);
  if (tasks.size === 1) process.on('exit', runAll);
  return () => {
    if (tasks.delete(task) && tasks.size === 0) process.off('exit', runAll);
  };
}
