import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Browser } from '../types';
import { attachToPage } from './page-session';

vi.mock('node:timers/promises', () => ({
  setTimeout: <T>(ms: number, value: T) => new Promise((resolve) => setTimeout(resolve, ms, value)),
}));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a page that hangs is let go, and held again as soon as it is heard of', async () => {
  let hangs = false;
  let lines = 0;
  const send = vi.fn(async (method: string) => {
    if (method === 'Target.attachToTarget') return { sessionId: `line ${++lines}` };
    if (method === 'Runtime.evaluate' && hangs) await new Promise(() => {});
    return {};
  });
  const browser = { send, on: () => {}, ended: new Promise(() => {}) } as unknown as Browser;
  const page = await attachToPage(browser, 'page', async () => {});
  page.watch();
  hangs = true;
  await vi.advanceTimersByTimeAsync(9000);
  expect(send.mock.lastCall![0]).toBe('Target.detachFromTarget');

  hangs = false;
  await page.regain();
  expect([lines, page.owns('line 2')]).toEqual([2, true]);
});
