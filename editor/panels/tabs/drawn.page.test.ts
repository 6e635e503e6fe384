/*
 * Drives the panel's tabs for shapes, censored areas and backgrounds in a real page, and checks
 * what ends up in the clips' records. Each test puts its clips onto a track, shows them in a tab,
 * works the controls by their English labels and compares the records afterwards. The clips put
 * there are the very objects the tests read, so edits can be seen without looking them up again.
 * Several tests select clips of different kinds together, to see which of them a change reaches.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import {
  control,
  drag,
  drawn,
  find,
  newClips,
  openPanel,
  press,
  show,
  texts,
} from '../../../tests/page/panel';
import { Bg } from '../../image/backgrounds/bg';
import { S } from '../../model/s';
import type { BgSpec, Clip } from '../../model/types';
import { censorBox } from '../../preview/masks/censor';
import { Frames } from '../../text/frames/frames';
import { Shapes } from '../../text/shapes/shapes';

beforeAll(openPanel);
beforeEach(newClips);

/** Puts clips onto the upper track. */
function put(...records: Partial<Clip>[]): Clip[] {
  // Clips start at 0, 10, 20 seconds and last 5, so they never overlap. A given record replaces
  // the default one as a whole and isn't merged with it.
  const clips = records.map((record, i) => ({ ...S.makeClip(null, 10 * i, 5), ...record }));
  S.project.tracks[0].clips = clips;
  return clips;
}

async function choose(label: string, value: string, i = 0): Promise<void> {
  const list = control<HTMLSelectElement>(label, i);
  // Setting the value from code fires no event, so the change has to be announced by hand. The
  // wait lets the panel be rebuilt before the next control is looked up.
  list.value = value;
  list.dispatchEvent(new Event('change', { bubbles: true }));
  await drawn();
}

/**
 * The colour is typed into the picker's hex field, and Enter confirms it.
 */
async function pick(label: string, colour: string): Promise<void> {
  await userEvent.click(control(label));
  await userEvent.fill(find('#colorPick [data-key="hex"]'), colour);
  await userEvent.keyboard('{Enter}');
}

/**
 * Figures and frames are both clips of the type 'shape'; what tells them apart is the record
 * inside.
 */
const figure = (kind: string, more = {}): Partial<Clip> => ({
  type: 'shape',
  shape: { ...Shapes.defaults(kind), ...more },
});
const frame = (style: string): Partial<Clip> => ({ type: 'shape', shape: Frames.defaults(style) });

test('figures and frames don’t take each other’s settings', async () => {
  const clips = put(figure('rect'), figure('heart', { stroke: '#ff0000' }), frame('simple'));
  // A copy, since a change to the frame in place would alter both sides of the comparison.
  const before = structuredClone(clips[2].shape);
  await show('shape', ...clips);
  await choose('Figure', 'star');
  drag(control('Thickness'), 3);
  drag(control('Width'), 600);
  // Kind, thickness and width reach both figures, while each keeps its own stroke colour, which
  // wasn't touched.
  expect(
    clips.slice(0, 2).map(({ shape }) => [shape!.kind, shape!.stroke, shape!.strokeW, shape!.w]),
  ).toEqual([
    ['star', '#ffffff', 3, 600],
    ['star', '#ff0000', 3, 600],
  ]);
  expect(clips[2].shape).toEqual(before);
});

// From one frame style to another the changed width of 1000 stays. A marker brings its own 900 by
// 560 at a scale of 0.45, and leaving it gives the full 1920 by 1080, not the earlier 1000.
test('a frame keeps its box among frames, and a marker has its own size', async () => {
  const [clip] = put(frame('simple'));
  clip.shape!.w = 1000;
  await show('shape', clip);
  const size = (): unknown[] => [clip.shape!.w, clip.shape!.h, clip.transform.scale];
  await choose('Style', 'neon');
  expect(size()).toEqual([1000, 1080, 1]);
  await choose('Style', 'marker-circle');
  expect(size()).toEqual([900, 560, 0.45]);
  // The highest seed, so that the next press has to wrap round to 1.
  clip.shape!.seed = 997;
  press('🎲 Draw it differently');
  expect(clip.shape!.seed).toBe(1);
  await choose('Style', 'pencil');
  expect(size()).toEqual([1920, 1080, 1]);
});

test.each([
  ['polaroid', ['Paper colour', 'Margin width'], ['Second colour', 'Corner radius', 'Draw-on']],
  ['dots', ['Colour', 'Dot spacing', 'Marching dashes'], ['Second colour', 'Corner length']],
])('a frame of the style "%s" shows what can be changed', async (style, there, missing) => {
  await show('shape', ...put(frame(style)));
  const labels = texts('.prop-label');
  // Filtering leaves just the offending labels, so a failure names them.
  expect(there.filter((label) => !labels.includes(label))).toEqual([]);
  expect(missing.filter((label) => labels.includes(label))).toEqual([]);
});

test('larger pixels are fewer, and black hides everything without further settings', async () => {
  const [clip] = put({ type: 'censor', censor: { shape: 'pixel-rect', pixels: 14 } });
  await show('censor', clip);
  // Dragging to the largest size stores 44 - 40 = 4 blocks.
  drag(control('Pixel size'), 40);
  expect(clip.censor!.pixels).toBe(4);
  await choose('Shape', 'black-circle');
  expect(texts('.sec:first-of-type .prop-label')).toEqual(['Shape']);
});

const background = (bg: BgSpec): Partial<Clip> => ({ type: 'bg', bg });

test('what a record lacks, or has from elsewhere, shows as it is drawn', async () => {
  // 'fog' is no known shape and is treated as a pixel one, which the pixel size field shows. The
  // landscape has one colour of its top part and nothing of its bottom.
  const [censor, landscape] = put(
    { type: 'censor', censor: { shape: 'fog' } },
    background({ kind: 'split', top: { edge: '#000000' } }),
  );
  await show('censor', censor);
  expect(texts('.sec:first-of-type .prop-label')).toEqual(['Shape', 'Pixel size']);
  const place = { x: 0, y: 0, scale: 1, scaleX: 1, scaleY: 1, rotation: 0, opacity: 1 };
  expect(censorBox(censor, place, 1000, 1000)).toEqual({ w: 432, h: 320 });
  await show('bg', landscape);
  // One row for each label, with the top part first and the bottom second. The stored black stays,
  // and the other three come from the defaults.
  const colours = ['Colour at the frame edge', 'Colour at the boundary'].map((label) =>
    [0, 1].map((i) => control(label, i).value),
  );
  expect(colours).toEqual([
    ['#000000', '#2e6b1f'],
    ['#cfeeff', '#7fcf4f'],
  ]);
});

test('a gradient becomes a landscape and one again, without the other selected ones', async () => {
  const clips = put(
    background({ kind: 'gradient', c1: '#00d5b0', c2: '#00204a' }),
    background({ kind: 'gradient', c1: '#111111', c2: '#222222' }),
  );
  const other = structuredClone(clips[1].bg);
  await show('bg', ...clips);
  await choose('Type', 'split');
  // The gradient's first colour becomes the top's outer edge and its second the bottom's colour at
  // the boundary; the other two are derived from them.
  expect(clips[0].bg).toEqual({
    kind: 'split',
    top: { grad: true, edge: '#00d5b0', near: '#8cecdb' },
    bottom: { grad: true, near: '#00204a', edge: '#001229' },
    line: 0.62,
    shape: 'line',
  });
  await choose('Boundary shape', 'mountains');
  expect([clips[0].bg!.amp, clips[0].bg!.waves]).toEqual([0.18, 3]);
  clips[0].bg!.seed = 997;
  press('🎲 Another layout');
  expect(clips[0].bg!.seed).toBe(1);
  await choose('Type', 'gradient');
  // The way back takes the two outer colours, so the second one is now #001229 and not the #00204a
  // it began with. All that belongs to a landscape is dropped.
  expect(clips[0].bg).toEqual({ kind: 'gradient', c1: '#00d5b0', c2: '#001229', angle: 180 });
  expect(clips[1].bg).toEqual(other);
});

test('touching one colour of a ready-made gradient leaves the other', async () => {
  const { spec } = Bg.PRESETS.find(({ id }) => id === 'sunset')!;
  const landscape = Bg.splitSpec();
  // The two gradients get their own deep copies, so that editing them can't change the preset
  // itself.
  const clips = put(
    background(structuredClone(spec)),
    background(structuredClone(spec)),
    background({ ...landscape }),
  );
  await show('bg', ...clips);
  expect([control('Color 1').value, control('Color 2').value]).toEqual(['#0d1b2a', '#ff8c42']);
  await pick('Color 2', '#ffffff');
  // The colour reaches both gradients, while the first colour and the preset's angle of 160 stay.
  for (const { bg } of clips.slice(0, 2))
    expect(bg).toEqual({ kind: 'gradient', angle: 160, c1: '#0d1b2a', c2: '#ffffff' });
  await choose('Type', 'solid');
  // Unlike the change to a landscape above, this one reaches every selected gradient. The
  // landscape, being of another kind, is left out.
  expect(clips.map(({ bg }) => bg!.kind)).toEqual(['solid', 'solid', 'split']);
  expect(clips[2].bg).toEqual(landscape);
});
