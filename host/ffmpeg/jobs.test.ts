import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { runFfmpeg } from './ffmpeg';
import { freeSpace } from '../files/free-space';
import { kopieAnulowane, sledzKopie, workCopyCancel } from './jobs';
import { state } from '../state';

const ENDLESS = '-re -f lavfi -i testsrc2 -f null -'.split(' ');

test('a cancel stops the working copies that run, not those that begin later', async () => {
  const begun = kopieAnulowane;
  const copies = [0, 1].map(() => runFfmpeg(ENDLESS, undefined, sledzKopie));
  expect([workCopyCancel(), workCopyCancel()]).toEqual([true, true]);
  expect((await Promise.allSettled(copies)).map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(kopieAnulowane).toBe(begun + 2);
  await runFfmpeg('-f lavfi -i testsrc2=d=0.1 -f null -'.split(' '), undefined, sledzKopie);
});

test('free space is measured where the film will lie', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-space-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  state.TEMP_DIR = folder;
  const space = await freeSpace(join(folder, 'not', 'yet', 'there', 'film.mp4'));
  expect(space.out).toEqual({ ...space.temp, free: expect.any(Number) });
  expect(space.out.dir).toBe(folder);
  expect(space.out.free).toBeGreaterThan(0);
  expect(space.out.free).toBeLessThanOrEqual(space.out.total!);
  expect(space.tenSamDysk).toBe(true);
});

test.runIf(process.platform === 'linux')('two disks below one root are two disks', async () => {
  state.TEMP_DIR = '/dev/shm';
  expect((await freeSpace('/film.mp4')).tenSamDysk).toBe(false);
});
