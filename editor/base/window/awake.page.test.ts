import { expect, test, vi } from 'vitest';
import { stayAwake } from './awake';

test('the computer stays awake until the work has ended, also after the window was hidden', async () => {
  const request = vi.spyOn(navigator.wakeLock, 'request');
  const locks = () =>
    Promise.all(request.mock.results.map(({ value }) => value as Promise<WakeLockSentinel>));
  const sleep = stayAwake();
  const [first] = await locks();
  expect(first.released).toBe(false);
  // As the browser does.
  await first.release();
  document.dispatchEvent(new Event('visibilitychange'));
  expect((await locks()).map(({ released }) => released)).toEqual([true, false]);
  sleep();
  await vi.waitFor(async () => expect((await locks()).every(({ released }) => released)).toBe(true));
  document.dispatchEvent(new Event('visibilitychange'));
  expect(request).toHaveBeenCalledTimes(2);
});
