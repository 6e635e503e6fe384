import { beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { control, drag, find, newClips, openPanel, press, show } from '../../../tests/page/panel';
import { Canvas } from '../../canvas/canvas';
import { S } from '../../model/s';
import type { Clip, ClipTransform } from '../../model/types';
import { Preview } from '../../preview/preview';
import preview from '../../preview/view/preview.html?raw';
import { sizeOf } from '../../text/presets/fit';
import { TextClips } from '../../text/text-clips';
import { Widgets } from '../widgets';
import { add } from './insert';
import { box } from './painting';
import { applyLook } from '../looks/apply';
import type { WidgetClip } from './types';

beforeAll(async () => {
  openPanel();
  document.body.insertAdjacentHTML('beforeend', preview);
  S.newProject();
  Preview.init();
  TextClips.init();
  Widgets.init();
  await TextClips.loadBundledFonts();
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

test('words too wide for an upright film make their widget smaller, until there is room again', async () => {
  S.project.ratio = '9:16';
  const clip = add('score')!;
  const type = async (...names: string[]): Promise<void> => {
    for (const [i, name] of names.entries()) await userEvent.fill(control(`Team ${i + 1}`), name);
  };
  const long = ['Borussia Dortmund', 'W'.repeat(18)];
  await show('text', clip);
  await type('Home', 'Away');
  // Where the user has put it.
  for (const x of [0, 300]) {
    clip.transform.x = x;
    const before = gaps(clip);
    await type(...long);
    expect(gaps(clip)).toEqual([43, 43, 43, expect.any(Number)]);
    await type('Home', 'Away');
    expect([gaps(clip), clip.transform.scale]).toEqual([before, 1]);
  }
  await type(...long);
  clip.transform.y = 900;
  Widgets.turnFrame('16:9');
  expect(clip.transform.scale).toBe(1);
});

const LONG = 'My summer in the mountains';

/** In an upright frame. */
async function showTitle(at: Partial<ClipTransform> = {}): Promise<Clip> {
  S.project.ratio = '9:16';
  const clip = { ...S.makeClip(null, 0, 4), text: TextClips.makeTextData({ text: 'Hi', size: 90 }) };
  Object.assign(clip.transform, at);
  S.project.tracks[0].clips.push(clip);
  await show('text', clip);
  return clip;
}

/** How large its letters are, in project pixels, and how far it is from the frame's left and right edge. */
function lookOf({ id }: Clip): number[] {
  const { text, transform } = S.findClip(id)!.clip;
  const { w } = sizeOf(text!);
  const [x, half] = [transform.x + text!.x * 540, (w * transform.scale) / 2];
  return [text!.size * transform.scale, 540 + x - half, 540 - x - half].map(Math.round);
}

test.each([
  ['in the panel', () => control('Content')],
  [
    'on the picture',
    (clip: Clip) => {
      Canvas.typeInto(clip);
      return find<HTMLTextAreaElement>('#typing');
    },
  ],
])(
  'a title typed %s stays inside the frame, and all is as before once it is short again',
  async (_, open) => {
    for (const x of [0, 300]) {
      const clip = await showTitle({ x });
      const before = structuredClone(clip);
      const field = open(clip);
      await userEvent.fill(field, LONG);
      expect(lookOf(clip)).toEqual([expect.closeTo(70, -1), 43, 43]);
      await userEvent.fill(field, `My summer\nin the mountains`);
      expect(lookOf(clip)[0]).toBe(90);
      await userEvent.fill(field, 'Hi');
      expect(clip).toEqual(before);
      field.blur();
    }
  },
);

test('a title grows again after its project was closed, but not beyond the size that the user gave its letters', async () => {
  const { id } = await showTitle();
  const type = async (words: string): Promise<number> => {
    const { clip } = S.findClip(id)!;
    await show('text', clip);
    await userEvent.fill(control('Content'), words);
    return lookOf(clip)[0];
  };
  await type(LONG);
  S.project = S.sanitizeProject(JSON.parse(JSON.stringify(S.project)));
  expect(await type('Hi')).toBe(90);
  await type(LONG);
  drag(control('Size'), 45);
  const [byHand] = lookOf(S.findClip(id)!.clip);
  expect(await type('Hi')).toBe(byHand);
});

test.each([
  [60, '9:16'],
  [150, '9:16'],
  [60, '16:9'],
  [150, '16:9'],
])(
  'letters resized to %s, of a long title from a frame of %s, have that size again when the frame is turned there and back',
  async (size, ratio) => {
    const clip = await showTitle();
    S.project.ratio = ratio;
    await userEvent.fill(control('Content'), LONG);
    Widgets.turnFrame('9:16');
    drag(control('Size'), size);
    const before = lookOf(clip);
    for (const ratio of ['16:9', '9:16']) Widgets.turnFrame(ratio);
    expect(lookOf(clip)).toEqual(before);
  },
);

test('a title in a frame turned by an earlier version stays inside it, however long it gets', async () => {
  const clip = await showTitle();
  clip.text!.content = LONG;
  S.project.ratio = '16:9';
  Widgets.turnFrame('9:16');
  delete clip._turned!.was.size;
  await userEvent.fill(control('Content'), `${LONG} and by the sea with my friends`);
  expect(lookOf(clip).slice(1)).toEqual([43, 43]);
});

test('another look doesn’t cut a title off', async () => {
  const clip = await showTitle();
  await userEvent.fill(control('Content'), LONG);
  find('.text-styles .tile[title="Neon"]').click();
  expect(lookOf(clip).slice(1)).toEqual([43, 43]);
});

test('who drags the size of a widget gets it, and back at the old size the widget is where it was', async () => {
  const clip = add('stopwatch')!;
  await show('text', clip);
  const { size } = clip.text;
  Widgets.turnFrame('9:16');
  clip.transform.x = -300;
  const before = gaps(clip);
  const sizes = Array.from({ length: 50 }, (_, i) => size + 5 * i);
  drag(control('Size'), ...sizes);
  expect([gaps(clip)[0] < 0, clip.transform.scale]).toEqual([true, 1]);
  drag(control('Size'), ...sizes.reverse());
  expect(gaps(clip)).toEqual(before);
  // Moved where it is too large, it has no place to go back to.
  drag(control('Size'), 300);
  clip.transform.x += 10;
  drag(control('Size'), size);
  expect(Math.min(...gaps(clip))).toBe(43);
});

test.each(['this', 'an earlier'])(
  'back from a frame turned by %s version a widget has its corner where it was, whatever was typed there',
  async (version) => {
    const clip = add('score')!;
    clip.transform.x = 300;
    const [left, , top] = gaps(clip);
    Widgets.turnFrame('9:16');
    if (version === 'an earlier') delete clip._turned!.was.size;
    await show('text', clip);
    await userEvent.fill(control('Team 1'), 'Borussia Dortmund');
    Widgets.turnFrame('16:9');
    expect(gaps(clip)).toEqual([left, expect.any(Number), top, expect.any(Number)]);
  },
);

test('charts are fitted into the frame by their own width, and may fill it', () => {
  const look = { id: 'mine', kind: 'chartRace', style: {}, widget: { cw: 1080, ch: 1080 } };
  S.project.ratio = '1:1';
  const clips = [add('chartRace')!, add('chartRace', look)!];
  expect(clips.map(({ text, transform }) => [text.widget.cw, transform.scale])).toEqual([
    [994, 1],
    [1080, 1],
  ]);
  applyLook(clips, 'chartRace', null);
  expect(clips.map(({ text, transform }) => [text.widget.cw, transform.scale])).toEqual([
    [994, 1],
    [994, 1],
  ]);
});
