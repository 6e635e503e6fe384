import { expect, test, vi } from 'vitest';
import { onRedraw, redraw } from './redraw';

test('a burst of requests draws each view once, the frame last, past a view that fails', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const drawn: string[] = [];
  onRedraw('library', () => {
    throw new Error('a broken tile');
  });
  onRedraw('timeline', () => {
    drawn.push('timeline');
    redraw('frame');
  });
  onRedraw('frame', () => drawn.push('frame'));
  redraw('frame', 'timeline');
  redraw('library', 'timeline');
  expect(drawn).toEqual([]);
  await Promise.resolve();
  expect(drawn).toEqual(['timeline', 'frame']);
  expect(warn).toHaveBeenCalledOnce();

  // Views that ask for each other are served, but don't hold everything up.
  onRedraw('frame', () => redraw('timeline'));
  redraw('frame');
  while (drawn.length < 4) await new Promise((later) => setTimeout(later));
  onRedraw('frame', () => {});
});
