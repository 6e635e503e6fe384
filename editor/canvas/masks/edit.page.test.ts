/*
 * Edits masks in a page by mouse events at places of a 1920 × 1080 frame, then checks the mask,
 * its keys, the undo steps or the rendered pixels. Every test begins with a new project and the
 * playhead at 0; masked then adds a clip, fills in its mask and starts the mode that takes the
 * mouse events after it. Where a stroke lies is judged by isSeen, which renders the frame with a
 * white picture, and shapes are judged by the numbers in the clip's mask.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { addClip, click, drag, openPicture } from '../../../tests/page/on-picture';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, ClipMask, ClipTransform } from '../../model/types';
import { Preview } from '../../preview/preview';
import { Canvas } from '../canvas';
import { startMaskEdit } from './edit';

beforeAll(openPicture);
beforeEach(() => {
  // The mode of the test before holds the id of a clip that the new project doesn't have.
  Canvas.exitModes();
  S.newProject();
  S.playhead = 0;
});

/** Its mask is half as large as the picture, unless told otherwise. */
function masked(mask: Partial<ClipMask>, transform: Partial<ClipTransform> = {}): Clip {
  const clip = addClip(transform);
  Object.assign(clip.mask, { feather: 0 }, mask);
  startMaskEdit(clip);
  return clip;
}

const white = Object.assign(document.createElement('canvas'), { width: 320, height: 180 });
const g = white.getContext('2d')!;
g.fillStyle = '#fff';
g.fillRect(0, 0, 320, 180);

/** Whether the white picture is seen at a place of the frame. */
function isSeen([x, y]: readonly [number, number]): boolean {
  // A quarter of the project's 1920 × 1080, which is why places are divided by 4.
  const frame = new OffscreenCanvas(480, 270).getContext('2d')!;
  Preview.renderFrame(0, { getFrame: () => white }, frame as unknown as CanvasRenderingContext2D);
  return frame.getImageData(x / 4, y / 4, 1, 1).data[0] > 128;
}

test.each([
  ['as it is', {}],
  ['turned', { rotation: 90, x: 100 }],
  ['mirrored', { flipH: true, rotation: 30 }],
  ['stretched', { scaleX: 0.5, scaleY: 1.5, flipV: true, rotation: -50, y: 40 }],
])('a stroke lies under the mouse on a picture that is %s', (_, transform) => {
  masked({ type: 'brush', brushSize: 0.03 }, transform);
  const path = [
    [900, 500],
    [960, 440],
    [1060, 500],
  ] as const;
  drag(path);
  expect(path.map(isSeen)).toEqual([true, true, true]);
  // On the picture as it is the radius is 0.03 × 1080 = 32.4 px, and these places are at least 56
  // px away from the path.
  expect(
    (
      [
        [960, 540],
        [900, 420],
        [1060, 580],
      ] as const
    ).map(isSeen),
  ).toEqual([false, false, false]);
});

test('each stroke is one undo step, without points that add nothing', () => {
  const clip = masked({ type: 'brush', brushSize: 0.1 });
  const painted = () => S.findClip(clip.id)!.clip.mask.strokes?.map(({ x, down }) => [x, down]);
  // A third of the radius is 36 px.
  drag([
    [960, 540],
    [990, 540],
    [1056, 540],
  ]);
  click([1056, 540]);
  // The point at 990 is only 30 px from the first and is left out; 1056 is 96 px away, and 96 /
  // 1920 = 0.05. `down` marks the start of a stroke, so the click adds a point even in the same
  // place.
  const line = [
    [expect.closeTo(0.5), true],
    [expect.closeTo(0.55), undefined],
  ];
  expect(painted()).toEqual([...line, [expect.closeTo(0.55), true]]);
  S.undo();
  expect(painted()).toEqual(line);
  click([0, 0]);
  expect(painted()).toHaveLength(3);
  // The clip isn't seen there.
  addClip({}, { start: 6 });
  S.playhead = 7;
  click([960, 540]);
  expect(painted()).toHaveLength(3);
});

test('the brush is put away when another clip is selected', () => {
  const other = addClip();
  const clip = masked({ type: 'brush' });
  S.select([other.id]);
  click([960, 540]);
  expect(clip.mask.strokes).toBeUndefined();
});

test('the oldest points make room for new ones', () => {
  const strokes = Array.from({ length: 20_000 }, (_, i) => ({ x: i, y: 0, r: 0.1 }));
  const clip = masked({ type: 'brush', strokes });
  // The click drops the 2000 oldest points at once and adds its own. The x of a point is its
  // index, so the first one left has 2000.
  click([960, 540]);
  expect([clip.mask.strokes!.length, clip.mask.strokes![0].x]).toEqual([18_001, 2000]);
});

const sizeOf = ({ mask: { w, h } }: Clip) => [w, h].map((side) => Number(side.toFixed(3)));

test('corners size each axis by itself, edges one of them, and nothing is mirrored', () => {
  const clip = masked({ type: 'rect' });
  // The mask reaches from 480 to 1440 and from 270 to 810. Its corner ends 240 px instead of 480
  // from the middle, and 216 instead of 270: 0.5 × 0.5 = 0.25 and 0.5 × 0.8 = 0.4.
  drag([
    [1440, 810],
    [1200, 810],
    [1200, 756],
  ]);
  expect(sizeOf(clip)).toEqual([0.25, 0.4]);
  // The right edge goes through the middle and ends 480 px beyond it, twice its 240, so the width
  // doubles.
  drag([
    [1200, 540],
    [960, 800],
    [480, 800],
  ]);
  expect(sizeOf(clip)).toEqual([0.5, 0.4]);
  drag([
    [960, 324],
    [500, 540],
  ]);
  expect(sizeOf(clip)).toEqual([0.5, 0.02]);
  expect([S._undo.length, S.selection]).toEqual([3, [clip.id]]);
  // Beside the mask.
  click([100, 100]);
  expect([S._undo.length, S.selection]).toEqual([3, [clip.id]]);
});

test('a mask turns with the mouse, on a mirrored picture too', () => {
  const turn = (degrees: number, transform?: Partial<ClipTransform>): number => {
    const clip = masked({ type: 'rect' }, transform);
    const angle = (degrees * Math.PI) / 180;
    drag([
      [960, 234],
      [960 + 300 * Math.sin(angle), 540 - 300 * Math.cos(angle)],
    ]);
    return clip.mask.rotation!;
  };
  // 42° is pulled to 45°, while 40.9° is too far from it.
  expect([turn(42), turn(40.9), turn(60, { flipH: true })]).toEqual([45, 40.9, -60]);
});

test('a mask is moved in its picture, a band only across, and keys are set where there are some', () => {
  const clip = masked({ type: 'circle' }, { flipH: true });
  KF.set(clip, 'maskCy', 4, 0.5);
  drag([
    [960, 540],
    [1152, 648],
  ]);
  // 192 / 1920 = 0.1, taken off because the picture is mirrored. The constant `cy` stays, since
  // the new value goes into a key at 0.
  expect([clip.mask.cx, clip.mask.cy]).toEqual([expect.closeTo(0.4), 0.5]);
  expect(clip.kf.maskCy.map(({ t, v }) => [t, v])).toEqual([
    [0, expect.closeTo(0.6)],
    [4, 0.5],
  ]);
  const band = masked({ type: 'linear' });
  drag([
    [960, 540],
    [1152, 648],
  ]);
  expect([band.mask.cx, band.mask.cy]).toEqual([0.5, expect.closeTo(0.6)]);
});
