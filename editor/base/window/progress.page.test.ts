import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { progress } from './progress';

vi.mock('../../i18n/i18n', () => ({
  I18N: { t: (key: string, vars?: { t: string }) => (vars ? `~${vars.t} left` : key) },
}));

const part = (name: string): HTMLElement => document.querySelector(`.progress-${name}`)!;
const isOpen = (id: string): boolean => document.getElementById(id)!.classList.contains('open');

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = `<div id="shield"></div><div id="progressPanel">
    <b class="progress-title"></b><i class="progress-fill"></i><i class="progress-pct"></i>
    <i class="progress-eta"></i><button class="progress-cancel"></button></div>`;
});
afterEach(() => {
  progress.done();
  vi.useRealTimers();
});

test('a job that starts right after another keeps the panel', () => {
  progress.start('One');
  progress.block(true);
  progress.done();
  expect(isOpen('shield')).toBe(false);
  vi.advanceTimersByTime(100);
  progress.start('Two');
  vi.advanceTimersByTime(1000);
  expect(isOpen('progressPanel')).toBe(true);
  expect(part('title').textContent).toBe('Two');
  progress.done();
  vi.advanceTimersByTime(300);
  expect(isOpen('progressPanel')).toBe(false);
});

test('the time left waits until it can be known', () => {
  progress.start('Job');
  vi.advanceTimersByTime(1400);
  progress.set(50);
  expect(part('eta').textContent).toBe('');
  vi.advanceTimersByTime(600);
  progress.set(2);
  expect(part('eta').textContent).toBe('');
  progress.set(4);
  expect(part('eta').textContent).toBe('~0:48 left');
  progress.set(null, 'clip 1 of 2');
  expect(part('pct').textContent).toBe('clip 1 of 2');
  expect(part('fill').style.width).toBe('4%');
  progress.set(140);
  expect(part('pct').textContent).toBe('100%');
});

test('cancelling reaches only the job that is showing, and only once', () => {
  const first = vi.fn<() => void>();
  const second = vi.fn(() => Promise.reject(new Error('already over')));
  const button = part('cancel') as HTMLButtonElement;
  progress.start('One', first);
  progress.start('Two', second);
  button.click();
  button.click();
  expect(first).not.toHaveBeenCalled();
  expect(second).toHaveBeenCalledTimes(1);
  progress.start('Three');
  expect(button.hidden).toBe(true);
});

test('without a running job, news and the end of one do nothing', () => {
  progress.set(50);
  progress.done();
  vi.advanceTimersByTime(300);
  expect(isOpen('progressPanel')).toBe(false);
  expect(part('pct').textContent).toBe('');
});
