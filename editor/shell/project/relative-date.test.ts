import { expect, test } from 'vitest';
import { relDate } from './relative-date';

test('how long ago a project was open', () => {
  const MINUTE = 60_000;
  const ago = (minutes: number): string => relDate(1e12 - minutes * MINUTE, 1e12);
  expect([-5, 0.9, 59.98, 60, 47 * 60, 48 * 60].map(ago)).toEqual([
    'just now',
    'just now',
    '59 min ago',
    '1 h ago',
    'yesterday',
    '2 days ago',
  ]);
  expect(relDate(new Date(2020, 2, 5).getTime())).toBe('5 March 2020');
  expect(relDate(0)).toBe('');
});
