import { mkdtempSync, rmSync, statfsSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { freeSpace } from './free-space';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-space-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('room is measured in the nearest folder that exists', async () => {
  state.TEMP_DIR = folder;
  const { out, temp, tenSamDysk } = await freeSpace(join(folder, 'not', 'yet', 'film.mp4'));
  const { blocks, bsize } = statfsSync(folder);
  expect(out).toMatchObject({ dir: folder, total: blocks * bsize });
  expect(temp.dir).toBe(folder);
  expect(tenSamDysk).toBe(true);
});

test('what a failed export left there counts as free for the next', async () => {
  const part = join(folder, 'film.part.mp4');
  writeFileSync(part, '');
  // Takes no room, but would stand out on any disk.
  const size = 2 ** 42;
  truncateSync(part, size);
  const { out, temp } = await freeSpace(join(folder, 'film.mp4'));
  expect(out.free! - temp.free!).toBeGreaterThan(size / 2);
});
