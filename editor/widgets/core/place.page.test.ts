import { beforeAll, beforeEach, expect, test } from 'vitest';
import { newClips, openPanel, press, show } from '../../../tests/page/panel';
import { _clipBox } from '../../canvas/boxes/clip-box';
import { S } from '../../model/s';
import { TextClips } from '../../text/text-clips';
import { Widgets } from '../widgets';
import { add } from './insert';
import { box } from './painting';
import type { WidgetClip } from './types';

beforeAll(() => {
  openPanel();
  TextClips.init();
  Widgets.init();
});
beforeEach(newClips);

/** From the frame's left, right, top and bottom edge, in whole project pixels. */
function gaps({ text, transform: { scale, ...moved } }: WidgetClip): number[] {
  const frame = S.canvasSize();
  const { w, h } = box(text);
  const [x, y] = [(text.x * frame.w) / 2 + moved.x, (text.y * frame.h) / 2 + moved.y];
  const [right, below] = [(frame.w - w * scale) / 2, (frame.h - h * scale) / 2];
  return [right + x, right - x, below + y, below - y].map(Math.round);
}

test('a list that grows keeps its upper left corner, also where the user has put it', async () => {
  const clip = add('checklist')!;
  await show('text', clip);
  for (const x of [clip.text.x, 0]) {
    clip.text.x = x;
    const [left, , top, below] = gaps(clip);
    press('➕ Add item');
    expect(gaps(clip)).toEqual([left, expect.any(Number), top, expect.any(Number)]);
    expect(gaps(clip)[3]).toBeLessThan(below);
  }
});
