/*
 * Checks which answers about a file are remembered, using this test file itself as the file asked
 * about.
 */
import { expect, test, vi } from 'vitest';
import { statInTime, whileAnswering } from '../../desktop/silent-drives';
import { answersByFile } from './answers-by-file';

vi.mock('../../desktop/silent-drives', { spy: true });

test('what a silent drive left unanswered is asked again, a failure is not', async () => {
  const silence = new Error('no answer');
  const ask = vi.fn(async () => false);
  const answer = answersByFile(ask);
  vi.mocked(whileAnswering).mockRejectedValueOnce(silence);
  expect(await answer(import.meta.filename)).toBeNull();
  // Who asked was less patient.
  ask.mockImplementationOnce(async () => {
    // A false answer makes the file be looked at again; when that fails too, the answer is put
    // down to the silence and forgotten.
    vi.mocked(statInTime).mockRejectedValueOnce(silence);
    return false;
  });
  expect(await answer(import.meta.filename)).toBeNull();
  expect(await answer(import.meta.filename)).toBe(false);
  expect(await answer(import.meta.filename)).toBe(false);
  // The first call failed before `ask` ran, the second and third ran it, and the fourth got the
  // remembered false.
  expect(ask).toHaveBeenCalledTimes(2);
});
