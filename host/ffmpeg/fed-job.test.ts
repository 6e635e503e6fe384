import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { fedJob } from './fed-job';
import { probeMedia } from '../sources/probe';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-fed-'));
afterAll(() => rmSync(folder, { recursive: true }));

const film = join(folder, 'film.mp4');
const FRAMES = `-y -f rawvideo -pix_fmt rgb24 -s 64x64 -r 30 -i - -c:v mpeg4 ${film}`.split(' ');
const frame = new Uint8Array(64 * 64 * 3);
const NOT_RUNNING = 'Export is not running';

beforeEach(() => void (state.currentLang = 'en'));

test('frames become a film; only one is made at a time', async () => {
  const job = fedJob();
  const onLog = vi.fn();
  expect(await job.finish()).toBe(false);
  void job.start(FRAMES, onLog);
  expect(() => job.start(FRAMES)).toThrow('Export already in progress');
  for (let n = 0; n < 15; n++) await job.write(frame);
  expect(job.isRunning()).toBe(true);
  expect(await job.finish()).toBe(true);
  expect(job.isRunning()).toBe(false);
  expect(await probeMedia(film)).toMatchObject({ nbFrames: 15 });
  expect(onLog.mock.calls.join()).toContain('mpeg4');
});

test('a crash is told once, with its reason, whoever asks next', async () => {
  const job = fedJob();
  const crash = async () => {
    void job.start(['-f', 'nonsense', '-i', '-']);
    await vi.waitFor(() => expect(job.isRunning()).toBe(false));
  };
  const reason = /^ffmpeg exited with code \d+\n[^]*Unknown input format: 'nonsense'/;
  await crash();
  await expect(job.write(frame)).rejects.toThrow(reason);
  await expect(job.write(frame)).rejects.toThrow(NOT_RUNNING);
  await crash();
  await expect(job.finish()).rejects.toThrow(reason);
  expect(await job.finish()).toBe(false);
  await crash();
  void job.start(FRAMES);
  job.cancel();
  expect(await job.finish()).toBe(false);
});

test('frames that no longer reach the encoder fail with its reason, not with that of the pipe', async () => {
  const job = fedJob();
  void job.start(['-f', 'nonsense', '-i', '-']);
  const large = new Uint8Array(10_000_000);
  const results = await Promise.allSettled([job.write(large), job.write(large)]);
  expect(results.map((result) => result.status === 'rejected' && result.reason.message)).toEqual([
    expect.stringContaining('nonsense'),
    NOT_RUNNING,
  ]);
});

test('an encoder that fails at the end says so', async () => {
  const job = fedJob();
  void job.start(FRAMES);
  await job.write(frame.subarray(1));
  await expect(job.finish()).rejects.toThrow(/^ffmpeg exited with code \d+\n./);
  expect(await job.finish()).toBe(false);
});

test('a cancelled job leaves no crash and does not touch the next one', async () => {
  const job = fedJob();
  expect(job.cancel()).toBe(true);
  void job.start(FRAMES);
  await job.write(frame);
  const finishing = expect(job.finish()).rejects.toThrow(/^cancelled$/);
  job.cancel();
  expect(job.isRunning()).toBe(false);
  await expect(job.write(frame)).rejects.toThrow(NOT_RUNNING);
  void job.start(FRAMES);
  await finishing;
  await sleep(50);
  await job.write(frame);
  expect(await job.finish()).toBe(true);
});
