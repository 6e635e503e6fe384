/*
 * Drives the handles, the wheel and the cursor with real events on an opened page and reads the
 * results from the clip, the undo list and the preview. Each test starts with a new project and
 * selects a clip, whose box tells where to press. The coordinates are project pixels of a
 * 1920×1080 frame, so its middle is at 960, 540. The preview's zoom isn't reset between tests;
 * whoever changes it puts it back.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { addClip, drag, mouse, openPicture } from '../../../tests/page/on-picture';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, ClipTransform } from '../../model/types';
import { Preview } from '../../preview/preview';
import { _clipBox } from '../boxes/clip-box';
import { handleAt, handlesOf } from './handles';

beforeAll(openPicture);
// The playhead is reset as well, because the test of the keys leaves it at 2.
beforeEach(() => {
  S.newProject();
  S.playhead = 0;
});

/** A selected clip, half as large as the frame unless told otherwise. */
function select(transform: Partial<ClipTransform> = {}): Clip {
  const clip = addClip({ scale: 0.5, ...transform });
  S.select([clip.id]);
  return clip;
}

const boxOf = (clip: Clip) => _clipBox(clip, S.playhead, 1920, 1080)!;
/** Around the middle of the frame, 300 px away; 0° is up. */
const around = (degrees: number): [x: number, y: number] => {
  const angle = (degrees * Math.PI) / 180;
  // 90 gives 1260, 540: to the right of the middle, as y grows downwards.
  return [960 + 300 * Math.sin(angle), 540 - 300 * Math.cos(angle)];
};

test('the knob turns a clip by whole turns, up to two, and snaps to right angles', () => {
  const turn = (...degrees: number[]): number => {
    const clip = select();
    const { x, y } = handlesOf(boxOf(clip)).knob;
    drag([[x, y], ...degrees.map(around)]);
    return clip.transform.rotation;
  };
  // 93 is 3° from a right angle and snaps; 95 is 5° away and stays. -40.04 is too far from -45 and
  // is only rounded to tenths.
  expect([turn(93), turn(95), turn(-40.04)]).toEqual([90, 95, -40]);
  // Steps of 120° stay below half a turn. A jump straight to 240 would count as -120, the shorter
  // way.
  expect(turn(120, 240, 360, 480, 600, 720)).toBe(720);
  expect(turn(120, 240, 360, 480, 600, 720, 800)).toBe(720);
});

test('corners scale, and edges stretch along the axes of a turned clip, but never mirror it', () => {
  const clip = select({ rotation: 90 });
  // The clip is 540 px wide now, and its right edge lies below.
  drag([
    [690, 60],
    [825, 300],
  ]);
  // The corner goes from 270, 480 off the middle to 135, 240, half the distance, so 0.5 is halved.
  expect(clip.transform.scale).toBeCloseTo(0.25);
  drag([
    [960, 780],
    [960, 660],
  ]);
  expect([clip.transform.scaleX, clip.transform.scaleY]).toEqual([expect.closeTo(0.5), 1]);
  drag([
    [960, 660],
    [960, 300],
  ]);
  // The mouse crosses the middle, from 120 px on one side to 240 on the other. Only the distance
  // counts, so the value doubles and stays positive.
  expect(clip.transform.scaleX).toBeCloseTo(1);
  drag([
    [825, 300],
    [960, 540],
  ]);
  // At the middle the distance is 0, and the scale stops at its lower limit.
  expect(clip.transform.scale).toBe(0.05);
  expect(S._undo).toHaveLength(4);
});

test('a press on a handle changes nothing, and a drag changes the key at the playhead', () => {
  // 88 lies within the snap of 90, so a press that began a turn by mistake would show.
  const clip = select({ rotation: 88 });
  const { x, y } = handlesOf(boxOf(clip)).knob;
  drag([
    [x, y],
    [x, y],
  ]);
  expect([clip.transform.rotation, S._undo.length]).toEqual([88, 0]);
  // Equal values on both sides keep the scale at 0.5 at the playhead, so the corner lies at 1440,
  // 810.
  for (const time of [0, 4]) KF.set(clip, 'scale', time, 0.5);
  clip.transform.rotation = 0;
  S.playhead = 2;
  drag([
    [1440, 810],
    [1200, 675],
  ]);
  expect(clip.kf.scale.map(({ t, v }) => [t, v])).toEqual([
    [0, 0.5],
    [2, expect.closeTo(0.25)],
    [4, 0.5],
  ]);
});

test.each([
  ['in the frame', {}],
  ['as large as the frame', { scale: 1 }],
  ['enlarged', { scale: 3, x: 400 }],
  ['enlarged and turned', { scale: 2, rotation: 30 }],
  ['upside down', { rotation: 180 }],
  ['at the border', { x: 480, y: -270 }],
])('every handle of a clip can be seen and taken: %s', (_, transform) => {
  const clip = select(transform);
  const { knob, corners, sides } = handlesOf(boxOf(clip));
  const others = [...corners, ...sides.x, ...sides.y];
  for (const { x, y } of [knob, ...others])
    expect(x > 0 && x < 1920 && y > 0 && y < 1080, `${x} ${y}`).toBe(true);
  const kindAt = (point: typeof knob) => handleAt(point, 0)?.kind;
  expect(kindAt(knob)).toBe('rotate');
  // The knob is tested first, so one that overlapped another handle would take its presses.
  expect(others.map(kindAt)).not.toContain('rotate');
  expect(others.map(kindAt)).not.toContain(undefined);
});

test.each([
  ['at the top', { scaleX: 0.5, y: -480 }],
  ['as wide as the frame, at the top', { y: -480 }],
  ['upside down', { rotation: 180 }],
])('the middle of a low clip moves it, and its knob turns it: %s', (_, transform) => {
  // At full width the box is 108 px high; with `y` -480 it spans 6 to 114, which leaves no room
  // for a knob above.
  const clip = select({ scale: 1, scaleY: 0.1, ...transform });
  const { rotation, y } = clip.transform;
  drag([
    [960, 540 + y],
    [1000, 540 + y],
  ]);
  expect([clip.transform.rotation, clip.transform.x]).toEqual([rotation, 40]);
  const { knob } = handlesOf(boxOf(clip));
  drag([[knob.x, knob.y], around(45)]);
  // `around` circles the frame's middle, not that of a clip at the top, so only a change is
  // expected, not 45.
  expect(clip.transform.rotation).not.toBe(rotation);
});

test('a clip on a locked track has no handles, and the wheel leaves it alone', () => {
  const clip = select();
  const { knob } = handlesOf(boxOf(clip));
  S.findClip(clip.id)!.track.locked = true;
  expect(handleAt(knob, 0)).toBeNull();
  Preview.canvas.dispatchEvent(new WheelEvent('wheel', { deltaY: -100 }));
  expect(clip.transform.scale).toBe(0.5);
});

test('a small clip can still be moved by its middle, and magnified handles stay as large', () => {
  const clip = select({ scale: 0.03 });
  expect(handleAt({ x: 960, y: 540 }, 0)).toBeNull();
  const { w, h } = boxOf(clip);
  // About 14 px from the corner, outside the box, where the reach isn't cut down. In project
  // pixels the reach shrinks as the zoom grows, so at 4 it falls short.
  const beside = { x: 960 + w / 2 + 10, y: 540 + h / 2 + 10 };
  expect(handleAt(beside, 0)?.kind).toBe('scale');
  Preview.setZoom(4);
  expect(handleAt(beside, 0)).toBeNull();
  Preview.setZoom(1);
});

test('one swipe of the wheel is one undo step, however small its movements are', () => {
  const clip = select();
  const wheel = (init: WheelEventInit): boolean =>
    Preview.canvas.dispatchEvent(new WheelEvent('wheel', { cancelable: true, ...init }));
  const press = (key: string, repeat = false) =>
    window.dispatchEvent(new KeyboardEvent('keydown', { key, repeat }));
  for (let i = 0; i < 10; i++) wheel({ deltaY: -10 });
  // Ten movements of 10 are a fifth of a notch each, two notches in all.
  expect(clip.transform.scale).toBeCloseTo(0.5 * 1.05 ** 2);
  press('Shift');
  for (let i = 0; i < 50; i++) {
    // With Shift the browser turns the wheel to the side.
    wheel({ deltaX: 1, shiftKey: true });
    // The repeats of a held key must not end the swipe, or there would be fifty undo steps.
    press('Shift', true);
  }
  // Each movement turns by 0.04°, which would vanish if the sum were rounded to tenths every time.
  expect(clip.transform.rotation).toBe(2);
  // Any new key ends the swipe at once, without waiting for the pause.
  press('z');
  expect(S._undo).toHaveLength(2);
  S.select([]);
  // True means that nobody prevented the default: without a clip the wheel is left to the page.
  expect(wheel({ deltaY: 100 })).toBe(true);
  expect(wheel({ deltaY: -100, ctrlKey: true })).toBe(false);
  // -100 would be two notches, but one event counts as one at most.
  expect(Preview.zoom).toBeCloseTo(1.15);
  Preview.setZoom(1);
});

test('the mouse shows what a press would do', () => {
  select();
  const shapes = (
    [
      [960, 235],
      [1440, 270],
      [480, 540],
      [960, 810],
      [900, 500],
      [10, 10],
    ] as const
  ).map((spot) => {
    mouse('pointermove', spot);
    return Preview.canvas.style.cursor;
  });
  expect(shapes).toEqual(['grab', 'nwse-resize', 'ew-resize', 'ns-resize', 'move', 'default']);
});
