import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { atExit, deleteAtExit } from './at-exit';

test('a drive that hangs with a file to delete keeps no other process from being ended', () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-exit-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const path = join(folder, 'half.mp4');
  writeFileSync(path, '');
  const wasThere: boolean[] = [];
  const look = () => atExit(() => wasThere.push(existsSync(path)));
  const releases = [look(), deleteAtExit(path), look()];
  process.listeners('exit').at(-1)!(0);
  for (const release of releases) release();
  expect([wasThere, existsSync(path)]).toEqual([[true, true], false]);
});
