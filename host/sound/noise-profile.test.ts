/*
 * Feeds made-up rows of piece levels to the search for a pause, without any recording.
 */
import { expect, test } from 'vitest';
import { quietestPause } from './noise-profile';

// Twelve pieces of words, twelve of pause and twelve of words put the -50 dB pause at piece 36;
// later windows of equal level don't replace it.
test('noise is learnt from a steady pause only', () => {
  const words = [-15, -40, -12, -30, -18, -14, -35, -13, -25, -16, -15, -38];
  const pause = (level: number) => Array.from({ length: 12 }, () => level);
  expect(quietestPause([...words, ...pause(-45), ...words, ...pause(-50), ...words])).toEqual({
    piece: 36,
    level: expect.closeTo(-50),
  });
  // Words alone, digital silence, and music that never stops.
  for (const levels of [[...words, ...words], [...words, ...pause(-Infinity)], pause(-20), []])
    expect(quietestPause(levels)).toBeNull();
});
