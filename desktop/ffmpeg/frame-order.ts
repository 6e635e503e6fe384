// Brings frames that were encoded side by side back into their order for ffmpeg.
import type { Writable } from 'node:stream';

export interface OrderedFrames<Frame> {
  /** Resolves when the frame has been written; rejects when it, or one before it, could not be. */
  add(n: number, frame: Frame): Promise<void>;
  /** Rejects what still waits and all that comes; for a cancelled or dead export. */
  stop(reason: Error): void;
}

/** `write` gets frame 0, 1, 2 … one at a time and resolves when it takes the next. */
export function orderedFrames<Frame>(write: (frame: Frame) => Promise<void>): OrderedFrames<Frame> {
  const waiting = new Map<number, { frame: Frame; resolve: () => void; reject: (e: Error) => void }>();
  let next = 0;
  let writing = false;
  let stopped: Error | undefined;

  function stop(reason: Error): void {
    stopped ??= reason;
    for (const { reject } of waiting.values()) reject(stopped);
    waiting.clear();
  }

  async function writeNext(): Promise<void> {
    const job = waiting.get(next);
    if (!job || writing) return;
    writing = true;
    try {
      await write(job.frame);
      waiting.delete(next++);
      job.resolve();
    } catch (error) {
      stop(error as Error);
    }
    writing = false;
    void writeNext();
  }

  return {
    add: (n, frame) =>
      new Promise((resolve, reject) => {
        if (stopped) return reject(stopped);
        if (n < next || waiting.has(n)) return reject(new Error(`Frame ${n} came twice`));
        waiting.set(n, { frame, resolve, reject });
        void writeNext();
      }),
    stop,
  };
}

/** Waits until the program has taken the frame, and fails when it has ended. */
export function frameWriter(input: Writable): (frame: Uint8Array) => Promise<void> {
  // Each failed write reports it too; without a listener the host would end.
  input.on('error', () => {});
  return (frame) =>
    new Promise((resolve, reject) => input.write(frame, (error) => (error ? reject(error) : resolve())));
}
