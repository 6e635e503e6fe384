import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, onTestFinished, test } from 'vitest';
import { sharedFiles } from './shared-files';

test('files that are shared at the same time are all found', async () => {
  const profile = mkdtempSync(join(tmpdir(), 'tavelo-shared-'));
  const files = sharedFiles(profile);
  onTestFinished(() => {
    files.close();
    rmSync(profile, { recursive: true, force: true });
  });
  const folder = join(profile, 'Default', 'File System', '00');
  mkdirSync(folder, { recursive: true });
  const names = Array.from({ length: 30 }, (_, n) => `file ${n}`.padEnd(20));
  for (const [n, name] of names.entries()) writeFileSync(join(folder, String(n)), name);
  // The search for the last ones sees the first ones vanish.
  const found = await Promise.all(
    names.map(async (name, n) => {
      await sleep(n);
      return files.share(name, name.length);
    }),
  );
  expect(found).toEqual(names.map(() => true));
});
