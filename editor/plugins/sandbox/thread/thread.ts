// The page's half of a plugin's thread: starts it, waits for its answers, and ends it when it doesn't come back.
import { BUDZET_PREPARE, ZA_DLUGO } from '../limits';
import prelude from '../prelude/prelude?script';
import { expectAnswer, newMemory, waitForAnswer } from './answer';
import type { Call, Start, Started } from './messages';

/** Milliseconds by which a plugin may overrun its limits in all before its thread is ended. */
const PATIENCE = 1000;
/** Milliseconds beyond a limit that mean nothing: other programs keep the computer busy too. */
const BUSY = 50;
/** Milliseconds for all files of a plugin to run for the first time. */
const TO_START = 5 * BUDZET_PREPARE;

export interface Thread {
  worker: Worker;
  memory: SharedArrayBuffer;
  patience: number;
  /** Why it was ended. */
  ended: string | null;
}

export interface Failed {
  ok: false;
  /** Why, in words. */
  blad: string;
  ms: number;
  /** The time was up. */
  zaDlugo: boolean;
}

/** `wynik`: the text that came back. */
export type CallResult = { ok: true; wynik: string; ms: number } | Failed;

export function endThread(thread: Thread, why: string): void {
  thread.worker.terminate();
  thread.ended ??= why;
}

/** Rejects when the thread doesn't start, or a file works on without end. */
export async function startThread(
  engine: WebAssembly.Module,
  files: Record<string, string>,
): Promise<{ thread: Thread; started: Started }> {
  const worker = new Worker(new URL('./interpreter.ts', import.meta.url), { type: 'module' });
  const thread: Thread = { worker, memory: newMemory(), patience: PATIENCE, ended: null };
  let timer;
  try {
    const started = await new Promise<Started>((resolve, reject) => {
      timer = setTimeout(() => reject(new Error(ZA_DLUGO)), TO_START);
      worker.addEventListener('message', ({ data }) => resolve(data));
      worker.addEventListener('error', ({ message }) => reject(new Error(message)));
      worker.postMessage({ engine, prelude, files, memory: thread.memory } satisfies Start);
    });
    return { thread, started };
  } catch (error) {
    worker.terminate();
    throw error;
  } finally {
    clearTimeout(timer);
  }
}

/** Blocks the page until the answer is there. */
export function ask(thread: Thread, call: Call): CallResult {
  if (thread.ended) return { ok: false, blad: thread.ended, ms: 0, zaDlugo: thread.ended === ZA_DLUGO };
  const started = performance.now();
  expectAnswer(thread.memory);
  thread.worker.postMessage(call);
  const answer = waitForAnswer(thread.memory, call.budget + thread.patience);
  const ms = performance.now() - started;
  if (ms > call.budget + BUSY) thread.patience -= ms - call.budget;
  if (!answer) endThread(thread, ZA_DLUGO);
  else if (answer.kind === 'broken') endThread(thread, answer.text);
  if (answer?.kind === 'result') return { ok: true, wynik: answer.text, ms };
  return { ok: false, blad: answer?.text ?? ZA_DLUGO, ms, zaDlugo: !answer || answer.kind === 'late' };
}
