import { afterEach, expect, test, vi } from 'vitest';
import { useUtf8 } from './locale';

afterEach(() => vi.unstubAllEnvs());

test.runIf(process.platform === 'linux').each([
  ['C', 'C.UTF-8'],
  ['xy_XY.UTF-8', 'C.UTF-8'],
  ['C.utf8', 'C.utf8'],
])('where LC_ALL is %s, programs get %s', (given, expected) => {
  vi.stubEnv('LC_ALL', given);
  useUtf8();
  expect(process.env.LC_ALL).toBe(expected);
});
