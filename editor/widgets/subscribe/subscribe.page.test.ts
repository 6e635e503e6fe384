/*
 * Checks which sounds a subscribe clip yields, as times from its start, while its settings and
 * length change.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { newClips, openPanel } from '../../../tests/page/panel';
import { add } from '../core/insert';
import { Widgets } from '../widgets';
import { soundsOf } from './panel';

beforeAll(() => {
  openPanel();
  Widgets.init();
});
beforeEach(newClips);

test('every click within the clip is heard, and the bell rings after its own', () => {
  const clip = add('subscribe')!;
  const heard = (): string[] =>
    soundsOf(clip).map(({ id, time }) => `${id} ${(time - clip.start).toFixed(2)}`);
  expect(heard()).toEqual(['click 1.00', 'click 1.80', 'click 2.60', 'ding 2.64']);
  // Clicks at 1 and 1.8 are halved; the ring's delay of 0.04 s is not.
  Object.assign(clip.text.widget, { speed: 2, showLike: false });
  expect(heard()).toEqual(['click 0.50', 'click 0.90', 'ding 0.94']);
  // Cuts off the bell's click at 0.9, and its ring with it.
  clip.duration = 0.7;
  expect(heard()).toEqual(['click 0.50']);
});
