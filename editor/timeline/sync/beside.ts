// Hands long calculations to a worker.
import type { Jobs } from './worker';

/**
 * Each call starts a worker of its own, settles with its first message or error and ends it either
 * way; with nothing in the transfer list, the arguments are copied and stay usable for the caller.
 */
export async function beside<Name extends keyof Jobs>(
  name: Name,
  ...args: Parameters<Jobs[Name]>
): Promise<ReturnType<Jobs[Name]>> {
  const worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' });
  try {
    return await new Promise((resolve, reject) => {
      worker.addEventListener('message', ({ data }) => resolve(data));
      worker.addEventListener('error', (event) => reject(new Error(event.message)));
      worker.postMessage([name, args], []);
    });
  } finally {
    worker.terminate();
  }
}
