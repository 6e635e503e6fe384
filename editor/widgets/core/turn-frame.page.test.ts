/*
 * Checks what a change of the frame's shape does to the clips of a project, measured in a page
 * with real canvases. Helpers put clips on the first track and change them in place, so a test
 * keeps its references and reads the new values after `turn`. Most tests measure boxes in one
 * frame, turn it, and measure again; several turn back as well, to see that the way through other
 * shapes leaves no trace. The rest cover pasting, things tied to a film, and titles.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { newClips, openPanel } from '../../../tests/page/panel';
import { _clipBox } from '../../canvas/boxes/clip-box';
import { _aabb } from '../../canvas/boxes/geometry';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, ClipTransform } from '../../model/types';
import { Preview } from '../../preview/preview';
import { Shapes } from '../../text/shapes/shapes';
import { TextClips } from '../../text/text-clips';
import { copySelected, pasteAtPlayhead } from '../../timeline/edits/clipboard';
import { pieceOf } from '../../timeline/placing/track-clips';
import { Widgets } from '../widgets';
import { add } from './insert';
import { holdPlace } from './place';
import { makeTextData } from './record';
import type { WidgetClip } from './types';

// Runs once for all tests, whereas `newClips` runs again before each of them, so clips don't pass
// from one test to the next.
beforeAll(() => {
  openPanel();
  TextClips.init();
  Shapes.init();
  Preview.ctx = document.createElement('canvas').getContext('2d')!;
  Widgets.init();
});
beforeEach(newClips);

const turn = Widgets.turnFrame;

/**
 * Puts a new object in place of `S.project`: clips held from before no longer belong to it and
 * have to be found again by their id.
 */
function reopen(): void {
  S.project = S.sanitizeProject(JSON.parse(JSON.stringify(S.project)));
}

/** From the frame's left, right, top and bottom edge, in whole project pixels. */
function gaps(clip: Clip): number[] {
  // Read at each call, so that after a turn the gaps count from the edges of the new frame.
  const { w, h } = S.canvasSize();
  // The box is taken at the clip's start; for a clip with keys, the values at that moment count.
  const { x1, x2, y1, y2 } = _aabb(_clipBox(clip, clip.start, w, h)!);
  return [x1, w - x2, y1, h - y2].map(Math.round);
}

function place(clip: Clip, at: Partial<ClipTransform>, more: Partial<Clip> = {}): Clip {
  Object.assign(clip.transform, at);
  S.project.tracks[0].clips.push(Object.assign(clip, more));
  return clip;
}

/** Of 16:9. */
const picture = (at: Partial<ClipTransform>, more?: Partial<Clip>): Clip =>
  place(S.makeClip(S.mediaById('picture')!, 0, 5), at, more);

const title = (at: Partial<ClipTransform>): Clip =>
  place(S.makeClip(null, 0, 5), at, {
    text: TextClips.makeTextData({ text: 'A title across the frame', size: 120 }),
  });

test('in an upright frame a logo keeps its corner, a presenter is whole, and a zoomed film shows the same', () => {
  const clips = [
    picture({ x: -740, y: -390, scale: 0.16 }, { _logo: true }),
    picture({ x: 700, y: 375, scale: 0.25 }),
    picture({ x: 200, scale: 1.6 }),
  ];
  // As one that pulses.
  KF.set(clips[0], 'scale', 0, 0.16);
  // In a frame of 1920 by 1080 the logo is 0.16 * 1920 = 307.2 wide around 960 - 740 = 220, so its
  // left gap is 66.4, rounded to 66.
  expect(clips.map(gaps)).toEqual([
    [66, 1546, 64, 844],
    [1420, 20, 780, 30],
    [-376, -776, -324, -324],
  ]);
  turn('9:16');
  // Scales now count from a width of 1080. The logo keeps its 66 and 64; the presenter keeps 20 at
  // the right, and its middle the same share of the height (915 of 1080, 1627 of 1920). The film
  // is 1728 wide with 211 hidden at the left, the same share as 376 of 3072.
  expect(clips.map(gaps)).toEqual([
    [66, 841, 64, 1759],
    [790, 20, 1551, 217],
    [-211, -436, 474, 474],
  ]);
});

test('back in a frame of the first shape all is as it was, also in a project that was closed meanwhile', () => {
  for (const kind of ['chapters', 'score', 'chartRace']) add(kind);
  title({ x: 100 });
  // Hangs over the edge.
  title({ x: 500, y: 490 });
  // `picture` puts the clip itself into the project; the clone stays as it was in the first frame,
  // whatever the turns do.
  const logo = structuredClone(picture({ x: 740, y: -390, scale: 0.16 }, { _logo: true }));
  const before = structuredClone(S.project);
  turn('9:16');
  reopen();
  turn('4:3');
  // Cut from the logo while the frame is 4:3. Turned back, it must equal the untouched clone
  // except for its id, so a piece has to carry along what leads back to the first frame.
  const piece = pieceOf(S.findClip(logo.id)!.clip);
  S.project.tracks[0].clips.push(piece);
  turn('16:9');
  before.tracks[0].clips.push({ ...logo, id: piece.id });
  expect(S.project).toEqual(before);
});

test('in an upright frame nothing is cut off, and in the old one all is as before unless it was changed', () => {
  const kinds = ['chapters', 'score', 'clock', 'lens', 'chartRace', 'countdown'];
  const clips = kinds.map((kind) => add(kind)!);
  const [chart, moved] = clips.slice(-2);
  // In a frame of 1920 by 1080, 0.75 of half the width is 720 and 0.6 of half the height is 324:
  // the transform below takes back just that, which leaves the countdown in the middle.
  Object.assign(moved.text, { x: 0.75, y: 0.6 });
  // Dragged from there to the middle.
  Object.assign(moved.transform, { x: -720, y: -324 });
  const before = clips.map(gaps);
  turn('9:16');
  expect(Math.min(...clips.flatMap(gaps))).toBeGreaterThanOrEqual(0);
  const [left, right, top, below] = gaps(moved);
  // Equal gaps on opposite sides mean that it is still in the middle, although two offsets make up
  // its place and both depend on the frame.
  expect([left, top]).toEqual([right, below]);
  turn('1:1');
  turn('16:9');
  expect(clips.map(gaps)).toEqual(before);
  turn('9:16');
  // A change made in the turned frame counts: turning back must not bring the earlier scale over
  // it.
  chart.transform.scale = 0.3;
  turn('16:9');
  expect(chart.transform.scale).toBe(0.3);
});

test('titles keep all their letters in a narrower frame, unless keys move them', () => {
  // `cut` already hangs over the edge in the wide frame and isn't pulled in; `keyed` fits at
  // first, but its key on the scale keeps it from being fitted to the narrow one.
  const [whole, turned, cut, keyed] = [{}, { rotation: 90, x: -800, scale: 0.7 }, { x: 500 }, {}].map(title);
  KF.set(keyed, 'scale', 0, 1);
  // As in old projects.
  Reflect.deleteProperty(turned.text!, 'x');
  const letters = document.createElement('canvas').getContext('2d')!;
  const isInside = (clip: Clip): boolean => {
    const { w: W, h: H } = S.canvasSize();
    // For a box turned by 90° the height is what reaches across the frame; other angles would need
    // more than this.
    const { cx, w, h, rot } = _clipBox(clip, 0, W, H, letters)!;
    return Math.abs(cx - W / 2) + (rot ? h : w) / 2 <= W / 2;
  };
  const clips = [whole, turned, cut, keyed];
  expect(clips.map(isInside)).toEqual([true, true, false, true]);
  turn('9:16');
  expect(clips.map(isInside)).toEqual([true, true, false, false]);
});

test('what was copied before the frame was turned is pasted as if it had been there', () => {
  title({ x: 700, scale: 0.3 });
  place(S.makeClip(null, 0, 4), { x: 500, y: 280 }, { type: 'censor', censor: { shape: 'pixel-rect' } });
  const [titles, films] = S.project.tracks;
  const clips = [...titles.clips, films.clips[0]];
  S.select(clips.map(({ id }) => id));
  copySelected();
  turn('9:16');
  S.playhead = 60;
  pasteAtPlayhead();
  // Sorted by x, since the order of the selected clips doesn't matter. The originals in `clips`
  // were turned with the frame and serve as the measure.
  const transforms = (all: Clip[]) =>
    all.map(({ transform, text }) => ({ ...transform, at: text?.x })).sort((a, b) => a.x - b.x);
  expect(transforms(S.selectedClips().map(({ clip }) => clip))).toEqual(transforms(clips));
});

test('what hides, frames or follows something in a film stays there in every frame', () => {
  const [film] = S.project.tracks[1].clips;
  Object.assign(film.transform, { x: 650, y: 300, scale: 0.3 });
  const at = { x: 690, y: 280, scale: 0.2 };
  const element = (type: Clip['type'], more: Partial<Clip>): Clip =>
    place(S.makeClip(null, 0, 4), at, { type, ...more });
  // The order counts: further down, the clips are picked by their index, 3 for the text and 4 for
  // the lens.
  const [censor] = [
    element('censor', { censor: { shape: 'pixel-rect' } }),
    element('shape', { shape: { kind: 'frame', style: 'simple', w: 500, h: 500 } }),
    element('shape', { shape: { kind: 'arrow', w: 480, h: 480 } }),
    element('text', { text: TextClips.makeTextData({ text: 'Anna', size: 100, x: 0.1 }) }),
    element('text', { text: makeTextData('lens') }),
  ];
  const clips = S.project.tracks[0].clips;
  const lens = clips[4] as WidgetClip;
  const spot = { tx: 0.75, ty: 0.5 };
  Object.assign(lens.text.widget, { source: 'point', ...spot });
  // At second 1, when `places` measures, x is 600 + 40 = 640; at second 3 it is 720.
  for (const clip of [censor, clips[3]]) for (const t of [1, 3]) KF.set(clip, 'x', t, 600 + 40 * t);
  /** In the film's picture. */
  const places = (): number[][] => {
    const { w: W, h: H } = S.canvasSize();
    // Hides the helper of the same name within this function.
    const picture = _clipBox(film, 1, W, H)!;
    const { tx, ty } = lens.text.widget as unknown as typeof spot;
    const shown = { cx: (W / 2) * (1 + tx), cy: (H / 2) * (1 + ty), w: 0, h: 0 };
    // Offsets from the film's middle in thousandths of its width, so the frame's size drops out.
    // At first the lens's spot is at 960 * 1.75 = 1680 and 540 * 1.5 = 810, which is 70 to the
    // right of the film's middle and 30 above it.
    return [shown, ...clips.map((clip) => _clipBox(clip, 1, W, H)!)].map(({ cx, cy, w, h }) =>
      [cx - picture.cx, cy - picture.cy, w, h].map((size) => Math.round((1000 * size) / picture.w)),
    );
  };
  /** Keys may return with a trace of rounding. */
  const rounded = () =>
    JSON.stringify(S.project, (_, value) => (typeof value === 'number' ? Number(value.toFixed(3)) : value));
  const before = [rounded(), places()];
  for (const ratio of ['9:16', '1:1', '16:9']) {
    turn(ratio);
    expect(places()).toEqual(before[1]);
  }
  expect(rounded()).toBe(before[0]);
  // The frame and the arrow have no keys and must return exactly, without the rounding allowed
  // above.
  for (const clip of clips.slice(1, 3)) expect(clip.transform).toMatchObject(at);
  turn('9:16');
  const hold = holdPlace(lens);
  lens.text.widget.label = 'Click here, then wait';
  hold();
  // The longer label may change the size of the box, so only its middle is compared.
  expect(places().at(-1)!.slice(0, 2)).toEqual(before[1].at(-1)!.slice(0, 2));
});

test('a censor that was moved in a turned frame has its size again after further turns', () => {
  const censor = place(
    S.makeClip(null, 0, 4),
    { scale: 0.2 },
    { type: 'censor', censor: { shape: 'pixel-rect' } },
  );
  turn('9:16');
  censor.transform.x += 50;
  // Read after the move, as this is the size to which the way over 1:1 has to lead back.
  const { scale } = censor.transform;
  for (const ratio of ['1:1', '9:16']) turn(ratio);
  expect(censor.transform.scale).toBeCloseTo(scale);
});

test('a magnifier beside its film goes on to show the same part of it', () => {
  turn('9:16');
  const { text } = place(S.makeClip(null, 0, 4), { y: -700 }, { text: makeTextData('lens') }) as WidgetClip;
  Object.assign(text.widget, { source: 'point', tx: 0.5, ty: 0.1 });
  turn('16:9');
  // Upright, the film is 607.5 high, and 0.1 of half the frame is 96 below its middle, or 0.316 of
  // half the film. In the wide frame the film fills the height, so that share is `ty` itself; `tx`
  // stays, as the film spans the width in both.
  expect(text.widget).toMatchObject({
    tx: expect.closeTo(0.5),
    ty: expect.closeTo((0.1 * 16 * 16) / (9 * 9)),
  });
});
