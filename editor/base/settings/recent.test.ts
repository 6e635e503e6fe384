import { beforeEach, expect, test, vi } from 'vitest';
import { Recent } from './recent';

const store = vi.hoisted(() => new Map<string, string>());
vi.mock('./settings', () => ({
  settings: {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => store.set(key, value),
    removeItem: (key: string) => store.delete(key),
  },
}));
beforeEach(() => store.clear());

test('the newest comes first, once, and the ninth pushes the oldest out', () => {
  for (const key of ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'a', '', 'i']) Recent.push('fx', key);
  expect(Recent.get('fx')).toEqual(['i', 'a', 'h', 'g', 'f', 'e', 'd', 'c']);
  expect(Recent.get('sfx')).toEqual([]);
  Recent.clear();
  expect(Recent.get('fx')).toEqual([]);
});

test.each(['{', '"abc"', 'null', '[1, null, "a"]'])(
  'a damaged list (%s) does not stop new entries',
  (text) => {
    store.set('zx-recent-bg', text);
    expect(Recent.get('bg')).toEqual(text.startsWith('[') ? ['a'] : []);
    Recent.push('bg', 'b');
    expect(Recent.get('bg')[0]).toBe('b');
  },
);
