import { expect, test, vi } from 'vitest';
import { S } from '../model/s';
import { Media } from './media';

test('what took long reaches the film after an export, and no other project', async () => {
  vi.useFakeTimers();
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  const reached = vi.fn<(made: string | null) => void>();
  for (const isOther of [false, true]) {
    S.newProject();
    exporting.mockReturnValue(true);
    void Media.beforeEdit(Promise.resolve('a film')).then(reached);
    await vi.advanceTimersByTimeAsync(10_000);
    expect(reached).not.toHaveBeenCalled();
    if (isOther) S.newProject();
    exporting.mockReturnValue(false);
    await vi.advanceTimersByTimeAsync(1000);
    expect(reached).toHaveBeenCalledExactlyOnceWith(isOther ? null : 'a film');
    reached.mockClear();
  }
});
