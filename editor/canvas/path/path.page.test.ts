/*
 * Checks position keys from their times up to what the mouse does with them, partly by calling the
 * path functions and partly by pressing on the picture. Each test starts with an empty project at
 * 30 frames a second and the playhead at 0. Points are project pixels of a 1920 by 1080 frame, so
 * a clip at position 0, 0 has its middle at 960, 540. The length of `S._undo` shows how many steps
 * the gestures left.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { addClip, click, drag, mouse, openPicture } from '../../../tests/page/on-picture';
import { ease, KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import { Timeline } from '../../timeline/timeline';
import { _clipBox } from '../boxes/clip-box';
import { Canvas } from '../canvas';
import { _kfBar } from './key-bar';
import { _posTimes } from './key-times';
import { _motionPath } from './motion-path';

beforeAll(() => {
  openPicture();
  vi.spyOn(Timeline, 'scrollToPlayhead').mockReturnValue();
});
beforeEach(() => {
  S.newProject();
  S.project.fps = 30;
  S.playhead = 0;
});

/** A small selected clip with position keys: seconds, x, y. */
function keyed(...keys: [t: number, x: number, y: number][]): Clip {
  const clip = addClip({ scale: 0.1 });
  for (const [t, x, y] of keys) {
    KF.set(clip, 'x', t, x);
    KF.set(clip, 'y', t, y);
  }
  S.select([clip.id]);
  return clip;
}

/**
 * Reads the playhead at each call, so the box belongs to the moment a test has just set.
 */
const boxOf = (clip: Clip) => _clipBox(clip, S.playhead, 1920, 1080)!;
const pathOf = (clip: Clip) => _motionPath(clip, S.playhead, boxOf(clip));
/**
 * `i` follows the order of `_kfBar`: 0 is previous, 1 the key, 2 next.
 */
const button = (clip: Clip, i: number): [x: number, y: number] => {
  const { x, y } = _kfBar(boxOf(clip), 1920, 1080, 2)[i];
  return [x, y];
};

test('keys of both axes in one frame are one point of the path', () => {
  const clip = addClip();
  for (const t of [2, 0, 1]) KF.set(clip, 'x', t, t);
  // 0.01 s from the x key at 1, less than a frame of 1/30 s, so it adds no fourth time.
  KF.set(clip, 'y', 1.01, 5);
  expect(_posTimes(clip)).toEqual([0, 1, 2]);
  expect(pathOf(addClip())).toBeNull();
});

test('the path shows easing and the way of a followed clip, wherever the playhead is', () => {
  const leader = keyed([0, 0, 0], [4, 0, 100]);
  const clip = keyed([0, 0, 0], [2, 200, 0]);
  clip.kf.x[0].e = 'hold';
  clip.follow = leader.id;
  for (const playhead of [0, 1.5]) {
    S.playhead = playhead;
    const { pts, line } = pathOf(clip)!;
    expect(pts.map(({ x, y }) => [x, y])).toEqual([
      [960, 540],
      [1160, 590],
    ]);
    // 14 samples between the two keys, plus the end. Sample 7 lies at 1 s: x is still held at 0,
    // while the leader has done a quarter of its 4 s.
    expect(line).toHaveLength(15);
    expect([line[7].x, line[7].y]).toEqual([960, expect.closeTo(540 + 100 * ease(0.25))]);
  }
});

test('the buttons add a key, step between keys, and take the last one out without moving the clip', () => {
  const clip = keyed();
  const other = addClip({ x: 300, scale: 0.1 });
  KF.set(other, 'x', 0, 7);
  S.select([clip.id, other.id]);
  clip.transform.x = 40;
  click(button(clip, 1));
  // The first clip decides that keys are added. The other already has one at this time, so it
  // keeps its 7 and gets no y key, and both clips share one undo step.
  expect([clip.kf, other.kf, S._undo.length]).toEqual([
    { x: [{ t: 0, v: 40 }], y: [{ t: 0, v: 0 }] },
    { x: [{ t: 0, v: 7 }] },
    1,
  ]);
  KF.set(clip, 'x', 2, 90);
  click(button(clip, 2));
  expect(S.playhead).toBe(2);
  // Leaves the x key at 2 as the last one. Its value of 90 must replace the 40 in `transform` when
  // the click removes it.
  KF.removeAt(clip, 'x', 0);
  KF.removeAt(clip, 'y', 0);
  click(button(clip, 1));
  expect([KF.hasAny(clip), clip.transform.x]).toEqual([false, 90]);
});

test('what is being typed counts where the playhead was before a press moves it', () => {
  const clip = keyed([0, 0, 0], [2, 400, 0]);
  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  // NaN would fail the comparison if the blur never came.
  let moment = Number.NaN;
  field.addEventListener('blur', () => (moment = S.playhead), { once: true });
  click(button(clip, 2));
  expect([moment, S.playhead]).toEqual([0, 2]);
  field.remove();
});

test('a key is dragged wherever the playhead stands, and a click goes to it', () => {
  const clip = keyed([0, 0, 0], [2, 400, 0]);
  mouse('pointermove', [1360, 540]);
  expect([Canvas._kfHot, Canvas._kfNear, Preview.canvas.style.cursor]).toEqual([2, true, 'grab']);
  drag(
    [
      [1360, 540],
      [1400, 570.4],
      [1420, 590.4],
    ],
    { shiftKey: true },
  );
  // The drag ends 60 to the right and 50.4 down. Shift keeps the larger axis, so x becomes 400 +
  // 60.
  expect(clip.kf.x[1].v).toBe(460);
  drag([
    [1420, 540],
    [1420, 570.4],
  ]);
  // 30.4 is rounded to 30; each drag is one undo step, and the playhead hasn't moved.
  expect([clip.kf.y[1].v, S.playhead, S._undo.length]).toEqual([30, 0, 2]);
  // So small a movement still counts as a click: it seeks to the key and adds no undo step.
  drag([
    [1420, 570],
    [1424, 570],
    [1420, 570],
  ]);
  expect([S.playhead, S._undo.length]).toEqual([2, 2]);
});

test('who takes a clip by its middle moves it, and not the key that lies there', () => {
  const clip = keyed([0, 0, 0]);
  S.playhead = 2;
  drag(
    [
      [960, 540],
      [960, 400],
    ],
    { altKey: true },
  );
  // The old key stays as it was, and the move writes a new one at the playhead: 400 - 540 = -140.
  expect(clip.kf.y).toEqual([
    { t: 0, v: 0 },
    { t: 2, v: -140 },
  ]);
});
