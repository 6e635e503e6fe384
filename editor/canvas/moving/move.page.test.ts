/*
 * Selects and moves clips in a page by mouse events, and checks the selection, the places and the
 * undo steps. Places are project pixels of a 1920 × 1080 frame, in which a clip fills the whole
 * and one with a scale of 0.5 spans 480 to 1440 and 270 to 810. Most drags hold Alt, so that their
 * distances arrive in the clips without snapping.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { addClip, click, drag, mouse, openPicture } from '../../../tests/page/on-picture';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import { Canvas } from '../canvas';

beforeAll(openPicture);
beforeEach(() => {
  S.newProject();
  S.playhead = 0;
});

/** Free of the handles, and of everything to snap to. */
const ALT = { altKey: true };

/** Undo puts new records in the place of the old ones. */
const now = ({ id }: Clip) => S.findClip(id)!.clip;
const placeOf = (clip: Clip) => [now(clip).transform.x, now(clip).transform.y];
/**
 * Unlike placeOf, this includes keys and what a followed clip passes on.
 */
const shownAt = (clip: Clip, time = S.playhead) => {
  const { x, y } = Preview.transformAt(now(clip), time);
  return [x, y];
};

test('a click selects, and a trembling one changes nothing', () => {
  const below = addClip();
  const above = addClip({ scale: 0.5 });
  click([100, 100]);
  expect(S.selection).toEqual([below.id]);
  // 6 px are more than CLICK_REACH, so it is the distance on the screen that keeps this a click. A
  // drag would have moved the selected clip below and left the selection as it was.
  drag([
    [960, 500],
    [966, 506],
    [960, 500],
  ]);
  expect(S.selection).toEqual([above.id]);
  click([960, 500], ALT);
  expect(S.selection).toEqual([below.id]);
  click([960, 500], { ctrlKey: true });
  expect(S.selection).toEqual([below.id, above.id]);
  click([960, 500], { shiftKey: true });
  expect(S.selection).toEqual([below.id]);
  expect(S._undo).toEqual([]);
  S.project.tracks.at(-1)!.clips = [];
  S.project.tracks[1].locked = true;
  click([100, 100]);
  expect(S.selection).toEqual([]);
});

test('a drag takes the selected clip under another one, and is one undo step', () => {
  const below = addClip();
  addClip({ scale: 0.5 });
  S.select([below.id]);
  // The way counts from the press: 1000 - 900 and 530 - 500, whatever lies between.
  drag(
    [
      [900, 500],
      [950, 500],
      [1000, 530],
    ],
    ALT,
  );
  expect(placeOf(below)).toEqual([100, 30]);
  expect(S._undo).toHaveLength(1);
  S.undo();
  expect(placeOf(below)).toEqual([0, 0]);
});

test('Escape takes a drag back, and no other key gets in between', () => {
  const clip = addClip();
  mouse('pointerdown', [900, 500], { buttons: 1 });
  mouse('pointermove', [800, 500], { buttons: 1, ...ALT });
  expect(Canvas._moving).toBe(true);
  let heard = 0;
  document.addEventListener('keydown', () => heard++, { once: true });
  for (const key of ['Delete', 'Escape'])
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  mouse('pointermove', [700, 500], { buttons: 1 });
  mouse('pointerup', [700, 500]);
  // The keys would bubble up to the document, but none is heard there. The move and the release
  // after Escape change nothing either.
  expect([placeOf(clip), S._undo.length, Canvas._moving, heard]).toEqual([[0, 0], 0, false, 0]);
});

test('selected clips move together, but for those on locked tracks, and followers only once', () => {
  const film = addClip();
  const locked = addClip();
  const leader = addClip({ scale: 0.5 });
  const follower = addClip({ scale: 0.5 }, { follow: leader.id });
  const keyed = addClip({ scale: 0.5 });
  KF.set(keyed, 'x', 0, 5);
  KF.set(keyed, 'x', 4, 5);
  const afterKeyed = addClip({ scale: 0.5 }, { follow: keyed.id });
  S.project.tracks.find(({ clips }) => clips.includes(locked))!.locked = true;
  S.playhead = 2;
  // Followers stand before their leaders here; the result must not depend on that order, though
  // leaders have to be written first.
  S.select([afterKeyed, follower, locked, film, keyed, leader].map(({ id }) => id));
  drag(
    [
      [900, 500],
      [1000, 500],
    ],
    ALT,
  );
  const moved = [film, locked, leader, follower, keyed, afterKeyed].map((clip) => shownAt(clip)[0]);
  // `keyed` goes from 5 to 105 by a new key at 2 s. That movement of 100 is passed on to
  // `afterKeyed`, which gets 0 of its own, while `leader` has no keys and `follower` is moved
  // itself.
  expect(moved).toEqual([100, 0, 100, 100, 105, 100]);
  // It is carried: it has no movement of its own.
  expect([placeOf(afterKeyed), KF.hasAny(now(afterKeyed))]).toEqual([[0, 0], false]);
});

test('clips without keys get some beside one that has a path, and go parallel to it', () => {
  const main = addClip();
  for (const [time, x] of [
    [1, 0],
    [3, 300],
  ])
    KF.set(main, 'x', time, x);
  const other = addClip({ x: 40, scale: 0.5 }, { start: 0.5 });
  S.playhead = 2;
  S.select([main.id, other.id]);
  // The press is to the left of the smaller clip, which begins at 520, so it takes the main one.
  drag(
    [
      [200, 500],
      [200, 600],
    ],
    ALT,
  );
  // Keys count from the clip's start at 0.5 s: those of the main clip at 1 and 3 s land at 0.5 and
  // 2.5, and the playhead at 1.5.
  expect(now(other).kf.y).toEqual([
    { t: 0.5, v: 0 },
    { t: 1.5, v: 100 },
    { t: 2.5, v: 0 },
  ]);
  expect(now(other).kf.x.map(({ v }) => v)).toEqual([40, 40, 40]);
  expect(S._undo).toHaveLength(1);
});

test('a background is selected and stays', () => {
  const back = addClip({}, { type: 'bg' });
  drag([
    [500, 500],
    [700, 700],
  ]);
  // A press selects a background, but its drag never begins, so there is no undo step.
  expect([S.selection, placeOf(back), S._undo.length]).toEqual([[back.id], [0, 0], 0]);
});
