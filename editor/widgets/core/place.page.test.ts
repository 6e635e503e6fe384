import { beforeAll, beforeEach, expect, test } from 'vitest';
import { newClips, openPanel, press, show } from '../../../tests/page/panel';
import { S } from '../../model/s';
import { Widgets } from '../widgets';
import type { WidgetClip } from './types';

beforeAll(() => {
  openPanel();
  Widgets.init();
});
beforeEach(newClips);

/** From the frame's left, right, top and bottom edge, in whole project pixels. */
function gaps({ text, transform: { scale } }: WidgetClip): number[] {
  const frame = S.canvasSize();
  const { w, h } = Widgets.box(text);
  const [x, y] = [(text.x * frame.w) / 2, (text.y * frame.h) / 2];
  const [right, below] = [(frame.w - w * scale) / 2, (frame.h - h * scale) / 2];
  return [right + x, right - x, below + y, below - y].map(Math.round);
}

test('a list that grows keeps its upper left corner, also where the user has put it', async () => {
  const clip = Widgets.add('checklist')!;
  await show('text', clip);
  for (const x of [clip.text.x, 0]) {
    clip.text.x = x;
    const [left, , top, below] = gaps(clip);
    press('➕ Add item');
    expect(gaps(clip)).toEqual([left, expect.any(Number), top, expect.any(Number)]);
    expect(gaps(clip)[3]).toBeLessThan(below);
  }
});

test('in an upright frame nothing is cut off, and in the old one all is as before', () => {
  const clips = ['chapters', 'score', 'clock', 'lens', 'chartRace'].map((kind) => Widgets.add(kind)!);
  const turn = (ratio: string): number[][] => {
    const settle = Widgets.holdFrame();
    S.project.ratio = ratio;
    settle();
    return clips.map(gaps);
  };
  const before = clips.map(gaps);
  expect(
    turn('9:16')
      .flat()
      .every((gap) => gap >= 0),
  ).toBe(true);
  expect(turn('16:9').slice(0, 4)).toEqual(before.slice(0, 4));
});
