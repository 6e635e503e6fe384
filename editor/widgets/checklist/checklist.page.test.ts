import { beforeAll, beforeEach, expect, test } from 'vitest';
import { newClips, openPanel, press, show } from '../../../tests/page/panel';
import { S } from '../../model/s';
import { add } from '../core/insert';
import type { WidgetClip } from '../core/types';
import { Widgets } from '../widgets';
import { itemsOf } from './list';

beforeAll(() => {
  openPanel();
  Widgets.init();
});
beforeEach(newClips);

test('items are ticked off evenly over the clip, in one step', async () => {
  const { id } = add('checklist')!;
  const ticks = (): (number | null)[] =>
    itemsOf((S.findClip(id)!.clip as WidgetClip).text.widget).map(({ t }) => t);
  const { clip } = S.findClip(id)!;
  clip.duration = 10;
  await show('text', clip);
  press('↺');
  expect(ticks()).toEqual([null, null, null]);
  press('⚖ Spread evenly');
  expect(ticks()).toEqual([2.5, 5, 7.5]);
  S.undo();
  expect(ticks()).toEqual([null, null, null]);
});
