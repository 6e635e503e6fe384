import { expect, test, vi } from 'vitest';
import { awake } from './awake';

test('the computer stays awake until the work has ended, well or not, also after the window was hidden', async () => {
  const request = vi.spyOn(navigator.wakeLock, 'request');
  const locks = () =>
    Promise.all(request.mock.results.map(({ value }) => value as Promise<WakeLockSentinel>));
  const work = awake(async () => {
    const [first] = await locks();
    expect(first.released).toBe(false);
    // As the browser does.
    await first.release();
    document.dispatchEvent(new Event('visibilitychange'));
    expect((await locks()).map(({ released }) => released)).toEqual([true, false]);
    throw new Error('failed');
  });
  await expect(work).rejects.toThrow('failed');
  await vi.waitFor(async () => expect((await locks()).every(({ released }) => released)).toBe(true));
  document.dispatchEvent(new Event('visibilitychange'));
  expect(request).toHaveBeenCalledTimes(2);

  request.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'));
  expect(await awake(async () => 'done')).toBe('done');
});
