import { lstatSync } from 'node:fs';
import { lstat } from 'node:fs/promises';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onDrivesChanged, SILENCE_MS, SILENT, statInTime, whileAnswering } from './silent-drives';

// Without a drive that hangs: its questions end when the test says so.
vi.mock('node:fs/promises', () => ({ lstat: vi.fn() }));
vi.mock('./distant-drives', () => ({
  distantDrive: (path: string) => (path.startsWith('/nas/') ? '/nas' : undefined),
}));
const asked = vi.mocked(lstat);
const info = lstatSync('.');
const gone = Object.assign(new Error('gone'), { code: 'ENOENT' });
let sleeping: Promise<void> | undefined;
let wakeUp: () => void;
const fallAsleep = () => void (sleeping = new Promise((resolve) => (wakeUp = resolve)));

beforeEach(() => {
  vi.useFakeTimers();
  sleeping = undefined;
  asked.mockReset().mockImplementation(async (path) => {
    if (String(path).startsWith('/nas/')) await sleeping;
    if (String(path).includes('gone')) throw gone;
    return info;
  });
});
afterEach(() => void vi.useRealTimers());

test('a folder that does not answer is asked once, its files count as gone, and come back with it', async () => {
  const changed = vi.fn();
  onDrivesChanged(changed);
  fallAsleep();
  const answers = Promise.allSettled(Array.from({ length: 300 }, (_, i) => statInTime(`/nas/${i}.mp4`)));
  await vi.advanceTimersByTimeAsync(SILENCE_MS - 1);
  expect(await statInTime('/home/film.mp4')).toBe(info);
  await vi.advanceTimersByTimeAsync(1);
  expect((await answers).every(({ status }) => status === 'rejected')).toBe(true);
  await expect(statInTime('/nas/late.mp4')).rejects.toMatchObject({ code: SILENT });
  expect(asked).toHaveBeenCalledTimes(2);

  expect(changed.mock.calls).toEqual([[false]]);
  wakeUp();
  await vi.waitFor(() => expect(changed.mock.calls).toEqual([[false], [true]]));
  await expect(statInTime('/nas/gone.mp4')).rejects.toBe(gone);
  expect(await statInTime('/nas/0.mp4')).toBe(info);
});

test('however many folders a silent drive has, it holds few threads', async () => {
  fallAsleep();
  const answers = Promise.allSettled(Array.from({ length: 300 }, (_, i) => statInTime(`/nas/${i}/film.mp4`)));
  expect(asked.mock.calls.length).toBeLessThan(20);
  await vi.advanceTimersByTimeAsync(SILENCE_MS);
  expect((await answers).every(({ status }) => status === 'rejected')).toBe(true);
  wakeUp();
  await vi.waitFor(async () => expect(await statInTime('/nas/7/film.mp4')).toBe(info));
});

test('a film that is to play does not wait until the whole library has been looked at', async () => {
  const library = Array.from({ length: 300 }, (_, i) => statInTime(`/home/${i}.mp4`));
  await statInTime('/home/now.mp4');
  expect(asked.mock.calls.length).toBeLessThan(5);
  expect(await Promise.all(library)).toHaveLength(300);
});

test('a job may take long on a drive that answers; on one that falls silent it is given up and told to stop', async () => {
  const signals: AbortSignal[] = [];
  const slow = (signal: AbortSignal) => {
    signals.push(signal);
    return new Promise((resolve) => setTimeout(resolve, 3 * SILENCE_MS, 'done'));
  };
  const local = whileAnswering('/home/new.ludra', slow);
  const isGivenUp = expect(whileAnswering('/nas/old.ludra', slow)).rejects.toMatchObject({ code: SILENT });
  await vi.waitFor(() => expect(signals).toHaveLength(2));
  fallAsleep();
  await vi.advanceTimersByTimeAsync(2 * SILENCE_MS);
  await isGivenUp;
  expect(signals.map(({ aborted }) => aborted)).toEqual([false, true]);
  // What is known to be silent isn't even begun.
  await expect(whileAnswering('/nas/old.ludra', slow)).rejects.toMatchObject({ code: SILENT });
  expect(signals).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(2 * SILENCE_MS);
  expect(await local).toBe('done');
});
