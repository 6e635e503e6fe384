// The page's half of a plugin's thread: starts it, waits for its answers, and ends it when it doesn't come back.
import { BUDZET_PREPARE, ZA_DLUGO } from '../limits';
import prelude from '../prelude/prelude?script';
import { ANSWERS, type Call, type Start, type Started } from './messages';
import { clear, newMemory, watch, write } from './shared-text';

/** Milliseconds by which a plugin may overrun its limits in all before its thread is ended. */
const PATIENCE = 1000;
/** Milliseconds beyond a limit that mean nothing: other programs keep the computer busy too. */
const BUSY = 50;
/** Milliseconds for all files of a plugin to run for the first time. */
const TO_START = 5 * BUDZET_PREPARE;

export interface Thread {
  worker: Worker;
  calls: SharedArrayBuffer;
  answers: SharedArrayBuffer;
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
  const [calls, answers] = [newMemory(), newMemory()];
  const thread: Thread = { worker, calls, answers, patience: PATIENCE, ended: null };
  let timer;
  try {
    const started = await new Promise<Started>((resolve, reject) => {
      timer = setTimeout(() => reject(new Error(ZA_DLUGO)), TO_START);
      worker.addEventListener('message', ({ data }) => resolve(data));
      worker.addEventListener('error', ({ message }) => reject(new Error(message)));
      worker.postMessage({ engine, prelude, files, calls, answers } satisfies Start);
    });
    return { thread, started };
  } catch (error) {
    worker.terminate();
    throw error;
  } finally {
    clearTimeout(timer);
  }
}

const failed = (blad: string, ms: number): Failed => ({ ok: false, blad, ms, zaDlugo: blad === ZA_DLUGO });

/** Blocks the page until the answer is there. */
export function ask(thread: Thread, call: Call): CallResult {
  if (thread.ended) return failed(thread.ended, 0);
  const started = performance.now();
  clear(thread.answers);
  if (!write(thread.calls, JSON.stringify(call))) return failed('logika dostałaby za dużo danych', 0);
  const answer = watch(thread.answers, call.budget + thread.patience);
  const ms = performance.now() - started;
  if (ms > call.budget + BUSY) thread.patience -= ms - call.budget;
  if (!answer) {
    endThread(thread, ZA_DLUGO);
    return failed(ZA_DLUGO, ms);
  }
  const { text } = answer;
  const kind = ANSWERS[answer.sign];
  if (kind === 'result') return { ok: true, wynik: text, ms };
  if (kind === 'broken') endThread(thread, text);
  return failed(text, ms);
}
