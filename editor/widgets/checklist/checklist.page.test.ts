import { beforeAll, beforeEach, expect, test } from 'vitest';
import { control, drawn, newClips, openPanel, press, show, type } from '../../../tests/page/panel';
import { S } from '../../model/s';
import { box } from '../core/painting';
import type { WidgetClip } from '../core/types';
import { Widgets } from '../widgets';
import { itemsOf } from './list';

beforeAll(() => {
  openPanel();
  Widgets.init();
});
beforeEach(newClips);

test('items are ticked off evenly over the clip, in one step', async () => {
  const { id } = Widgets.add('checklist')!;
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

test('long words don’t push the list out of the frame, and a new item waits for its words', async () => {
  const clip = Widgets.add('checklist')!;
  const left = (): number => (clip.text.x * S.canvasSize().w - box(clip.text).w) / 2;
  await show('text', clip);
  const before = left();
  await type(control('Title'), ' of what we will learn');
  expect(left()).toBeCloseTo(before);
  press('➕ Add item');
  await drawn();
  expect(document.activeElement).toHaveProperty('value', 'Item 4');
});
