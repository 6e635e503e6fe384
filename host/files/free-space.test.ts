import { spawnSync } from 'node:child_process';
import { mkdtempSync, readdirSync, rmSync, statfsSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { temporaryName } from '../../desktop/safe-write';
import { freeSpace } from './free-space';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-space-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('room is measured in the nearest folder that exists', async () => {
  state.TEMP_DIR = folder;
  const { out, temp, tenSamDysk } = await freeSpace(join(folder, 'not', 'yet', 'film.mp4'));
  const { blocks, bsize } = statfsSync(folder);
  expect(out).toMatchObject({ dir: folder, total: blocks * bsize });
  expect(temp).toEqual({ ...out, free: expect.any(Number) });
  expect(out.free).toBeGreaterThan(0);
  expect(out.free).toBeLessThanOrEqual(out.total!);
  expect(tenSamDysk).toBe(true);
});

test('what a killed export left there takes no room from the next', async () => {
  const { pid } = spawnSync('true');
  writeFileSync(temporaryName(folder, '', pid), 'half a film');
  await freeSpace(join(folder, 'film.mp4'));
  expect(readdirSync(folder)).toEqual([]);
});

test.runIf(process.platform === 'linux')('two disks below one root are two disks', async () => {
  state.TEMP_DIR = '/dev/shm';
  expect((await freeSpace('/film.mp4')).tenSamDysk).toBe(false);
});
