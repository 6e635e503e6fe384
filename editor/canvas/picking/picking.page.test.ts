/*
 * Drives the colour pick and the rectangle pick with mouse, wheel and keyboard events on the
 * picture. Both tools occupy the same single mode, so starting one ends the other, and a visible
 * hint means that a mode is still on. The colour tests replace the drawing of frames with two flat
 * halves, which makes the sampled colour predictable. The rectangle tests watch the callback,
 * which must stay silent whenever the pick is dropped.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { addClip, click, drag, mouse, openPicture } from '../../../tests/page/on-picture';
import { S } from '../../model/s';
import type { Clip, ClipChroma } from '../../model/types';
import { Playback } from '../../playback/playback';
import { Preview } from '../../preview/preview';
import type { PickRect } from '../types';
import { Canvas } from '../canvas';
import { startColorPick } from './colour-pick';
import { startRectPick } from './rect-pick';

const hint = () => document.getElementById('pickHint')!;
const said = () => document.getElementById('toast')!.textContent;

beforeAll(openPicture);
beforeEach(() => {
  // The mode outlives a project, so one left over from the test before has to be ended here.
  Canvas.exitModes();
  S.newProject();
  S.playhead = 0;
});

/** The picture's left half is green, the right half red; what is keyed out is black. */
function showHalves({ id }: Clip): ClipChroma[] {
  // One entry for each draw, with the settings in force at that moment; the clip has its own back
  // by the time a test looks.
  const drawn: ClipChroma[] = [];
  const rendered = vi.spyOn(Playback, 'renderNow').mockImplementation(() => {
    // Looked up at each draw, since an undo replaces the record.
    const { chroma } = S.findClip(id)!.clip;
    drawn.push({ ...chroma });
    const { width, height } = Preview.canvas;
    Preview.ctx.resetTransform();
    [0, 1].forEach((half) => {
      // With keying on, everything is black, so a sample is right only if keying was switched off
      // before the pixel was read.
      Preview.ctx.fillStyle = chroma.enabled ? '#000' : ['#20c040', '#c02020'][half];
      Preview.ctx.fillRect((half * width) / 2, 0, width / 2, height);
    });
  });
  onTestFinished(() => rendered.mockRestore());
  return drawn;
}

test('a colour is tried while the mouse is over it, but only a click gives it to the clip, as one undo step', () => {
  const clip = addClip();
  // A copy, because the click changes the clip's own `chroma` object in place.
  const before = { ...clip.chroma };
  const drawn = showHalves(clip);
  startColorPick(clip);
  mouse('pointermove', [100, 500]);
  // Each sample draws twice, first without keying to read the colour and then with it; the last
  // entry is the second draw.
  expect(drawn.at(-1)).toMatchObject({ enabled: true, color: '#20c040' });
  expect([clip.chroma, S._undo.length]).toEqual([before, 0]);
  // The last column.
  click([1920, 1080]);
  expect(clip.chroma).toMatchObject({ enabled: true, color: '#c02020' });
  expect([said(), hint().hidden]).toEqual([expect.stringContaining('#c02020'), true]);
  S.undo();
  expect([S.findClip(clip.id)!.clip.chroma, S._undo.length]).toEqual([before, 0]);
});

test('a colour reaches the record that an undo has put in the place of the old one', () => {
  const clip = addClip();
  showHalves(clip);
  // Gives the undo below a step to take back while the pick is running. `clip` is then the old
  // record, so the result is read through `findClip`.
  S.edit(() => (clip.volume = 0.5));
  startColorPick(clip);
  S.undo();
  click([100, 500]);
  expect(S.findClip(clip.id)!.clip.chroma.color).toBe('#20c040');
});

test('a right click puts the tool away, and so do another tool and the end of its clip', () => {
  const clip = addClip();
  const { chroma } = clip;
  startColorPick(clip);
  mouse('pointerdown', [100, 500], { button: 2, buttons: 2 });
  mouse('contextmenu', [100, 500], { button: 2 });
  expect([clip.chroma, S.selection, hint().hidden]).toEqual([chroma, [], true]);

  const picked = vi.fn<(rect: PickRect, rot: number) => void>();
  startRectPick(picked);
  startColorPick(clip);
  // Takes the clip away under the running pick, which is noticed at the next use of the mouse.
  S.newProject();
  click([100, 500]);
  expect([picked.mock.calls, hint().hidden]).toEqual([[], true]);

  startRectPick(picked, { clipId: 'gone' });
  drag([
    [100, 100],
    [300, 300],
  ]);
  expect([picked.mock.calls, hint().hidden]).toEqual([[], true]);
});

test('marking for a clip ends when another one is selected, but not while none is', () => {
  const [clip, other] = [addClip(), addClip()];
  const isMarking = (...selection: Clip[]): boolean => {
    startRectPick(() => {}, { clipId: clip.id });
    S.select(selection.map(({ id }) => id));
    // `modeAt` asks whether a mode is over when the mouse is used, so the pointer moves before the
    // hint is read.
    mouse('pointermove', [100, 100]);
    return !hint().hidden;
  };
  expect([isMarking(), isMarking(clip), isMarking(other)]).toEqual([true, true, false]);
});

// Dragging up and to the left still gives the top left corner and positive sides. A side of 12 is
// enough, while 11.9 drops the rectangle however high it is.
test.each([
  ['down', [100, 100], [112, 112], { x: 100, y: 100, w: 12, h: 12 }],
  ['up', [400, 300], [100, 200], { x: 100, y: 200, w: 300, h: 100 }],
  ['too narrow', [100, 100], [111.9, 300], null],
] as const)('a rectangle is drawn %s', (_, from, to, expected) => {
  const picked = vi.fn<(rect: PickRect, rot: number) => void>();
  startRectPick(picked);
  // The point between has no height yet, so only where the drag ends may decide the result.
  drag([from, [from[0] + 50, from[1]], to]);
  const close = (rect: PickRect) =>
    Object.fromEntries(Object.entries(rect).map(([side, at]) => [side, expect.closeTo(at)]));
  expect(picked.mock.calls).toEqual(expected ? [[close(expected), 0]] : []);
  expect(hint().hidden).toBe(true);
});

test('the wheel turns the rectangle, and Escape drops it in the middle of a drag', () => {
  const turned = (notches: number): number => {
    let degrees = NaN;
    startRectPick((_, rot) => (degrees = rot));
    const event = { deltaY: 100 * Math.sign(notches), bubbles: true, cancelable: true };
    for (let i = 0; i < Math.abs(notches); i++) Preview.canvas.dispatchEvent(new WheelEvent('wheel', event));
    drag([
      [100, 100],
      [300, 300],
    ]);
    return degrees;
  };
  // A notch is 3 degrees, and the result is kept from -180 up to but not including 180: 61 notches
  // back make -183, which becomes 177, and 60 forward make 180, which becomes -180.
  expect([turned(2), turned(-60), turned(-61), turned(60)]).toEqual([6, -180, 177, -180]);

  const picked = vi.fn<(rect: PickRect, rot: number) => void>();
  startRectPick(picked);
  mouse('pointerdown', [100, 100], { buttons: 1 });
  mouse('pointermove', [300, 300], { buttons: 1 });
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  // The button is released only after Escape, and this late release must not report a rectangle.
  mouse('pointerup', [300, 300]);
  expect([picked.mock.calls, hint().hidden]).toEqual([[], true]);
});
