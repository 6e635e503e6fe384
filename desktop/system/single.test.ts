import { once } from 'node:events';
import { mkdtempSync, renameSync, rmSync, symlinkSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir, userInfo } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { lockInstance } from './single';

function dataFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-single-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  return folder;
}

/** What a killed program leaves behind. */
async function leaveStaleSocket(folder: string): Promise<void> {
  const path = join(folder, 'instance.sock');
  const server = createServer().listen(path);
  await once(server, 'listening');
  renameSync(path, `${path}.kept`);
  await new Promise((closed) => server.close(closed));
  renameSync(`${path}.kept`, path);
}

test.each([
  ['an ordinary folder', ''],
  ['a path too long for a socket', 'long '.repeat(30)],
])('a second start tells the first one: %s', async (_, inner) => {
  const folder = join(dataFolder(), inner);
  const first = await lockInstance(folder);
  const comeForward = vi.fn(async () => true);
  first.onSecondStart(comeForward);
  await expect(lockInstance(folder)).rejects.toThrow(/^Tavelo is already running\.$/);
  expect(comeForward).toHaveBeenCalledOnce();
  comeForward.mockResolvedValue(false);
  await expect(lockInstance(folder)).rejects.toThrow(`kill ${process.pid} `);
  first.release();
  (await lockInstance(folder)).release();
});

test('no lock is taken in a folder that somebody else has prepared', async () => {
  const shared = dataFolder();
  vi.stubEnv('TMPDIR', shared);
  onTestFinished(() => void vi.unstubAllEnvs());
  const taken = join(shared, `tavelo-${userInfo().uid}`);
  symlinkSync(dataFolder(), taken);
  await expect(lockInstance(join(dataFolder(), 'long '.repeat(30)))).rejects.toThrow(taken);
});

test('a start while the first one is closing waits and takes its place', async () => {
  const folder = dataFolder();
  const first = await lockInstance(folder);
  const asked = new Promise<void>((resolve) =>
    first.onSecondStart(async () => {
      resolve();
      throw new Error('closed');
    }),
  );
  const second = lockInstance(folder);
  await asked;
  first.release();
  (await second).release();
});

test('after a crash just one of several starts gets the lock', async () => {
  for (let round = 0; round < 20; round++) {
    const folder = dataFolder();
    await leaveStaleSocket(folder);
    const starts = await Promise.allSettled([1, 2].map(() => lockInstance(folder)));
    const locks = starts.flatMap((start) => (start.status === 'fulfilled' ? [start.value] : []));
    expect(locks).toHaveLength(1);
    locks[0].release();
  }
});
