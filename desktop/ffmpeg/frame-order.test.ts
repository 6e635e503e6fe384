/*
 * Checks that frames handed over out of order are written in order, and that a failure reaches
 * everyone who waits. The first two tests use writers made of bare promises, the last one a real
 * process.
 */
import { spawn } from 'node:child_process';
import { expect, test } from 'vitest';
import { frameWriter, orderedFrames } from './frame-order';

const frame = (n: number) => new Uint8Array([n]);

test('frames are written in order, one at a time, and acknowledged only when written', async () => {
  const written: number[] = [];
  const acknowledged: number[] = [];
  let release: (() => void) | undefined;
  const frames = orderedFrames(async ([n]: Uint8Array) => {
    await new Promise<void>((resolve) => (release = resolve));
    written.push(n);
  });
  const sent = [2, 0, 1].map(async (n) => {
    await frames.add(n, frame(n));
    acknowledged.push(n);
  });
  // Each round lets settled promises run on, compares, then releases the write in hand. The first
  // finds nothing, because frame 0 still hangs in its write although 2 came before it.
  for (const expected of [[], [0], [0, 1], [0, 1, 2]]) {
    await new Promise(setImmediate);
    expect([written, acknowledged]).toEqual([expected, expected]);
    release?.();
  }
  await Promise.all(sent);
  await expect(frames.add(1, frame(1))).rejects.toThrow('twice');
});

test('a failed or stopped run rejects what waits and what comes', async () => {
  const failing = orderedFrames<Uint8Array>(() => Promise.reject(new Error('koder padł')));
  // Frame 1 waits for frame 0, so it is never written itself; the failure of 0 rejects both.
  const later = expect(failing.add(1, frame(1))).rejects.toThrow('koder padł');
  await expect(failing.add(0, frame(0))).rejects.toThrow('koder padł');
  await later;
  await expect(failing.add(2, frame(2))).rejects.toThrow('koder padł');

  const stopped = orderedFrames<Uint8Array>(() => new Promise(() => {}));
  const waiting = expect(stopped.add(0, frame(0))).rejects.toThrow('cancelled');
  stopped.stop(new Error('cancelled'));
  await waiting;
});

test('a program that ends while frames are written fails the frame, not the host', async () => {
  const program = spawn(process.execPath, ['-e', 'process.stdin.once("data", () => process.exit(1))']);
  const write = frameWriter(program.stdin);
  await expect(
    (async () => {
      // The program exits only when data has arrived, so early writes may succeed; the loop goes
      // on until one fails.
      for (;;) await write(new Uint8Array(1_000_000));
    })(),
  ).rejects.toThrow();
});
