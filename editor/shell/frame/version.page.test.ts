import { beforeEach, expect, test, vi } from 'vitest';
import { S } from '../../model/s';
import { _isNewer, initVersion } from './version';
import topbar from './topbar.html?raw';

const host = vi.hoisted(() => ({ version: '' }));
vi.mock('../../base/bridge', () => ({ zx: host }));

const label = (): HTMLElement => document.getElementById('appVersion')!;

beforeEach(() => {
  document.body.innerHTML = topbar;
  S.newProject();
});

test.each([
  ['0.7.10', '0.7.9', true],
  ['0.7.9', '0.7.10', false],
  ['1.0', '1.0.0', false],
  ['1.0.1', '1.0', true],
  ['0.29.0', '', true],
  ['1.beta', '1.0', false],
])('%s is newer than %j: %s', (a, b, newer) => expect(_isNewer(a, b)).toBe(newer));

test('edits are counted over program starts, and anew in a newer version', () => {
  const start = (version: string): string => {
    S._listeners = {};
    host.version = version;
    initVersion();
    return label().textContent;
  };
  expect(start('0.29.0')).toBe('v0.29.0 · #0');
  S.edit(() => (S.project.name = 'Trip'));
  expect([label().textContent, label().className]).toEqual(['v0.29.0 · #1', 'topbar-version num on']);
  expect(start('0.29.0')).toBe('v0.29.0 · #1');
  expect(start('0.28.0')).toBe('v0.28.0 · #1');
  expect(start('0.29.0')).toBe('v0.29.0 · #0');
});
