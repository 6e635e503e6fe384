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

test('what is told while the window is minimised waits until it is seen', () => {
  vi.useFakeTimers();
  const box = el('div');
  box.id = 'toast';
  document.body.replaceChildren(box);
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  toast('no sound', true);
  toast('saved');
  vi.advanceTimersByTime(60_000);
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
  vi.advanceTimersByTime(4900);
  expect([box.textContent, box.classList.contains('show')]).toEqual(['no sound', true]);
  vi.advanceTimersByTime(100);
  expect(box.classList.contains('show')).toBe(false);
});
