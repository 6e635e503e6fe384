import { expect, test, vi } from 'vitest';
import { el } from './elements';
import { toast } from './toast';

test('a notice shows for its own full time, an error longer, and never as markup', () => {
  vi.useFakeTimers();
  const box = el('div');
  box.id = 'toast';
  document.body.append(box);
  toast('first');
  vi.advanceTimersByTime(2000);
  toast('<b>second</b>');
  vi.advanceTimersByTime(2500);
  expect(box.className).toBe('show');
  expect(box.textContent).toBe('<b>second</b>');
  vi.advanceTimersByTime(100);
  expect(box.className).toBe('');
  toast('broken', true);
  vi.advanceTimersByTime(4900);
  expect(box.className.split(' ').toSorted()).toEqual(['error', 'show']);
  toast('fine');
  expect(box.className).toBe('show');
});
