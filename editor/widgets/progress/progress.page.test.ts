/*
 * Checks progress widgets in a real page, from their computed sizes through the painted pixels to
 * the panel that edits them. `makeText` builds the text data, `draw` paints it on a canvas at a
 * chosen progress, and `extent` measures the result. The panel tests add clips, show them and
 * press the controls by their English labels. They rely on the panel and the widgets being set up
 * once, and on fresh clips before each test.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { control, drawn, newClips, openPanel, press, show } from '../../../tests/page/panel';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import { add } from '../core/insert';
import { box, paint } from '../core/painting';
import { makeTextData } from '../core/record';
import type { WidgetClip } from '../core/types';
import { Widgets } from '../widgets';
import { _progLayout } from './layout';
import { PROG_STYLES, readProgress } from './settings';

beforeAll(() => {
  openPanel();
  Widgets.init();
});
beforeEach(newClips);

/**
 * `settings` go into the widget, `look` into the text around it.
 */
function makeText(settings: object, look: object = {}) {
  const t = { ...makeTextData('progress'), ...look };
  Object.assign(t.widget, settings);
  return t;
}

const [W, H] = [900, 500];

/** The picture of a widget that got so far, from 0 to 1. */
function draw(settings: object, p: number): CanvasRenderingContext2D {
  const g = Object.assign(document.createElement('canvas'), { width: W, height: H }).getContext('2d')!;
  // Widgets are painted around the origin, so it is moved to the middle of the canvas.
  g.translate(W / 2, H / 2);
  // A shadow would count as drawn pixels and spoil the measuring.
  const text = makeText(settings, { shadow: false });
  const clip = { ...S.makeClip(null, 0, 10), text };
  // With the default linear ease over 10 seconds, the time `10 * p` gives exactly the progress
  // `p`.
  paint(g, text, { tl: 10 * p, dur: 10, clip });
  return g;
}

/** Width and height of what is drawn. */
function extent(g: CanvasRenderingContext2D): [number, number] {
  const { data } = g.getImageData(0, 0, W, H);
  // The fourth byte of a pixel is its alpha; the threshold drops faint edges.
  const drawn = Array.from({ length: W * H }, (_, i) => i).filter((i) => data[4 * i + 3] > 100);
  const [xs, ys] = [drawn.map((i) => i % W), drawn.map((i) => Math.floor(i / W))];
  // Both end pixels count, hence the 1. `reduce` is used because spreading up to 450000 places
  // into `Math.max` could exceed the limit on arguments. Nothing drawn gives 0.
  const span = (places: number[]): number =>
    places.length > 0
      ? places.reduce((a, b) => Math.max(a, b)) - places.reduce((a, b) => Math.min(a, b)) + 1
      : 0;
  return [span(xs), span(ys)];
}

test('the parts of each style have their sizes', () => {
  const layout = (settings: object) => {
    const t = makeText(settings);
    return _progLayout(t, readProgress(t.widget));
  };
  // A ring at size 70 has R = 1.5 × 70 = 105, and half its stroke of 23.1 lies outside on each
  // side: 210 + 23.1 = 233.1.
  expect(layout({})).toMatchObject({ R: 105, w: expect.closeTo(233.1), h: expect.closeTo(233.1) });
  // The widget's box has 24 pixels more than the layout, the room added around it.
  expect(box(makeText({})).w).toBeCloseTo(257.1);
  expect(layout({ style: 'barH' })).toMatchObject({
    L: 490,
    th: expect.closeTo(30.8),
    numSize: expect.closeTo(50.4),
    gap: 21,
    pos: 'end',
  });
  // The number goes inside from a thickness of 0.55 × 70 = 38.5. The three bars are 30.8, 42 and
  // again 30.8 thick, as 0 falls back to the default.
  const places = [0.22, 0.3, 0].map((thick) => layout({ style: 'stripes', thick }));
  expect(places.map(({ pos }) => pos)).toEqual(['end', 'inside', 'end']);
  // A length of 100 is held to 60 sizes of the text.
  expect(layout({ style: 'barH', len: 100 }).L).toBe(60 * 70);
  // Every plain object inherits a member of this name; the layout must treat it as any unknown
  // style and measure a bar.
  expect(layout({ style: 'constructor' }).L).toBe(490);
});

test('all styles look different, also with damaged settings', () => {
  // Each value has a wrong type or is out of range, and must neither throw nor make two styles
  // look the same.
  const damage = { color: 'red;', color2: {}, track: null, count: 'many', thick: -1, len: Infinity };
  for (const settings of [{}, { color2: '#7b2ff7', glow: true }, damage]) {
    const pictures = PROG_STYLES.map((style) => draw({ ...settings, style }, 0.55).canvas.toDataURL());
    expect(new Set(pictures).size).toBe(PROG_STYLES.length);
  }
});

test('a short fill soon becomes as long as the bar is thick', () => {
  // Leaves only the fill to be measured.
  const bare = { showNum: false, trackAlpha: 0 };
  const fill = (style: string, p: number) => extent(draw({ ...bare, style }, p));
  // At a length of 490 this is about 0.2 pixels, too little to count as begun.
  expect(fill('barH', 0.0004)).toEqual([0, 0]);
  expect(fill('barH', 0.001)[0]).toBeLessThanOrEqual(3);
  // 5 % is 24.5 pixels across and 12.25 upright, both less than the thickness of 30.8, yet the
  // fill must measure 30.8 both ways.
  for (const style of ['barH', 'barV'])
    for (const side of fill(style, 0.05)) expect(Math.abs(side - 30.8)).toBeLessThan(1.5);
  const [length] = fill('barH', 0.5);
  expect(Math.abs(length - 245)).toBeLessThan(1.5);
});

test('a battery is red, yellow or green', () => {
  // In the middle of its height, just within its left end.
  const charge = (p: number): number[] => [
    ...draw({ style: 'battery', showNum: false }, p).getImageData(W / 2 - 100, H / 2, 1, 1).data,
  ];
  // A precision of -1 lets each channel differ by less than 5. The added 255 is the alpha.
  const nearly = (colour: number[]) => [...colour, 255].map((channel) => expect.closeTo(channel, -1));
  // The limits belong to the upper colour: 0.2 is already yellow and 0.5 already green.
  expect([0.19, 0.2, 0.5].map(charge)).toEqual(
    [
      [255, 59, 48],
      [255, 204, 0],
      [52, 199, 89],
    ].map(nearly),
  );
});

test('a bar is made as wide as the frame', async () => {
  const clip = add('progress')!;
  clip.text.widget.style = 'barH';
  // The keyframe and the scale are there to be dealt with: the clip must end up centred, without
  // keyframes of x, in a single step of undo.
  KF.set(clip, 'x', 1, 200);
  clip.transform.scale = 2;
  await show('text', clip);
  const steps = S._undo.length;
  press('↔ Full frame width');
  const { w } = _progLayout(clip.text, readProgress(clip.text.widget));
  // The layout doesn't know the clip's scale, so its width is doubled to compare it with the
  // frame.
  expect(2 * w).toBeCloseTo(1804.8);
  expect([clip.text.x, clip.transform.x, clip.kf.x, S._undo.length]).toEqual([0, 0, undefined, steps + 1]);
});

test('the panel offers what the style has, and reaches all selected widgets of progress', async () => {
  const clips = [add('progress')!, add('progress')!, add('stopwatch')!];
  // A widget without a stored style counts as a ring and must still take part in the changes.
  delete clips[1].text.widget.style;
  await show('text', ...clips);
  const choose = async (label: string, value: string): Promise<void> => {
    const list = control<HTMLSelectElement>(label);
    list.value = value;
    list.dispatchEvent(new Event('change', { bubbles: true }));
    await drawn();
  };
  const offered = () =>
    ['Number position', 'Length', 'Number of ticks', 'Thickness'].filter((label) => control(label));
  expect(offered()).toEqual(['Thickness']);
  await choose('Look', 'radial');
  expect(offered()).toEqual(['Number of ticks', 'Thickness']);
  await choose('Look', 'scrub');
  expect(offered()).toEqual(['Number position', 'Length', 'Thickness']);
  press('Show the percentage number');
  await drawn();
  expect(offered()).toEqual(['Length', 'Thickness']);
  // The stopwatch is selected too, but must not receive a style.
  expect(clips.map((clip: WidgetClip) => clip.text.widget.style)).toEqual(['scrub', 'scrub', undefined]);
});
