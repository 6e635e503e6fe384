import { expect, test, vi } from 'vitest';
import { ask, confirm } from './questions';

const host = vi.hoisted(() => ({ ask: vi.fn<(...args: unknown[]) => Promise<boolean>>() }));
vi.mock('../../bridge', () => ({ zx: host }));

test('questions go to the host, and to the page only when the host fails', async () => {
  const page = vi.spyOn(window, 'confirm').mockReturnValue(true);
  host.ask.mockResolvedValueOnce(false);
  expect(await ask('Save?', 'Save', 'Leave')).toBe(false);
  expect(host.ask).toHaveBeenCalledWith('Save?', undefined, 'Save', 'Leave');
  expect(page).not.toHaveBeenCalled();
  host.ask.mockRejectedValueOnce(new Error('closed'));
  expect(await confirm('Delete?')).toBe(true);
  expect(page).toHaveBeenCalledWith('Delete?');
});
