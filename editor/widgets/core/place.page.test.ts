import { beforeAll, beforeEach, expect, test } from 'vitest';
import { newClips, openPanel, press, show } from '../../../tests/page/panel';
import { _clipBox } from '../../canvas/boxes/clip-box';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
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

function turn(ratio: string): void {
  const settle = Widgets.holdFrame();
  S.project.ratio = ratio;
  settle();
}

test('in an upright frame nothing is cut off, and in the old one all is as before unless it was changed', () => {
  const kinds = ['chapters', 'score', 'clock', 'lens', 'chartRace', 'countdown'];
  const clips = kinds.map((kind) => add(kind)!);
  const [chart, moved] = clips.slice(-2);
  Object.assign(moved.text, { x: 0.75, y: 0.6 });
  // Dragged from there to the middle.
  Object.assign(moved.transform, { x: -720, y: -324 });
  const before = clips.map(gaps);
  turn('9:16');
  expect(Math.min(...clips.flatMap(gaps))).toBeGreaterThanOrEqual(0);
  const [left, right, top, below] = gaps(moved);
  expect([left, top]).toEqual([right, below]);
  turn('1:1');
  turn('16:9');
  expect(clips.map(gaps)).toEqual(before);
  turn('9:16');
  chart.transform.scale = 0.3;
  turn('16:9');
  expect(chart.transform.scale).toBe(0.3);
});

test('titles keep all their letters in a narrower frame, unless keys move them', () => {
  const [whole, turned, cut, keyed] = [{}, { rotation: 90, x: -800, scale: 0.7 }, { x: 500 }, {}].map(
    (place) => {
      const text = TextClips.makeTextData({ text: 'A title across the frame', size: 120 });
      const clip: Clip = { ...S.makeClip(null, 0, 5), type: 'text', text };
      Object.assign(clip.transform, place);
      S.project.tracks[0].clips.push(clip);
      return clip;
    },
  );
  KF.set(keyed, 'scale', 0, 1);
  // As in old projects.
  Reflect.deleteProperty(turned.text!, 'x');
  const letters = document.createElement('canvas').getContext('2d')!;
  const isInside = (clip: Clip): boolean => {
    const { w: W, h: H } = S.canvasSize();
    const { cx, w, h, rot } = _clipBox(clip, 0, W, H, letters)!;
    return Math.abs(cx - W / 2) + (rot ? h : w) / 2 <= W / 2;
  };
  const clips = [whole, turned, cut, keyed];
  expect(clips.map(isInside)).toEqual([true, true, false, true]);
  turn('9:16');
  expect(clips.map(isInside)).toEqual([true, true, false, false]);
});
