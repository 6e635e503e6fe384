/*
 * Drives the editing of a speedometer's region through a real page: mouse drags on the picture,
 * keys at the playhead, and rectangles handed to `setRegion`. A fresh project before each test
 * holds the widget clip over a film clip, and the tests read the widget's reading back from `S`.
 * The playhead stands at 2, where the film shows source second 4 + (2 - 1) × 2 = 6, so keys made
 * there carry t 6. Undo counts and `dirty` stretches show what each edit cost and what must be
 * read again.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { drag, openPicture } from '../../../../tests/page/on-picture';
import { exitModes } from '../../../canvas/picking/mode';
import { S } from '../../../model/s';
import type { MediaItem } from '../../../model/types';
import { TextClips } from '../../../text/text-clips';
import { removeEventAtLocal } from '../../core/events';
import { makeTextData } from '../../core/record';
import type { WidgetClip } from '../../core/types';
import { Widgets } from '../../widgets';
import { readingOf } from '../settings';
import type { SpeedoReading } from '../types';
import { _regionCtx } from './context';
import { jumpKey, keyHere, regionKeyLocalTimes, setAnimated } from './keys';
import { labelOf } from './overlay';
import { pickRegion, setRegion } from './pick';
import { newReading } from './region';

const film = { id: 'film', type: 'video', width: 1920, height: 1080 } as MediaItem;
const file = { path: 'w.mp4', srcIn: 3, srcDur: 20 };
const said = () => document.getElementById('toast')!.textContent;

beforeAll(() => {
  openPicture();
  TextClips.init();
  Widgets.init();
});

let id = '';
/**
 * Looked up at each call, because `id` changes with every test.
 */
const speedo = () => S.findClip(id)!.clip as WidgetClip;
const read = () => readingOf(speedo().text.widget)!;

/** The film plays from its fourth second at double speed; the digits lie in its middle, the dial below on the right. */
beforeEach(() => {
  S.newProject();
  S.media = [film];
  const text = makeTextData('speedo');
  Object.assign(text, { x: 0.8, y: 0.6 });
  text.widget.read = newReading(
    { mediaId: 'film', variant: '' },
    { x: 0.4, y: 0.45, w: 0.2, h: 0.1, rot: 0 },
  );
  const clip = { ...S.makeClip(null, 0, 8), text };
  // The widget's track comes first and the film's second, so `tracks[1]` is the film in the tests
  // below. The film covers 1 to 7 on the timeline, the widget 0 to 8, which leaves a stretch at
  // each end without film.
  S.project.tracks = [clip, { ...S.makeClip(film, 1, 6), in: 4, speed: 2 }].map((one) => ({
    ...S.makeTrack('video', ''),
    clips: [one],
  }));
  // Emptied after the setup, so that the tests count undo steps from zero.
  S._undo = [];
  S.select([(id = clip.id)]);
  S.playhead = 2;
});

/**
 * Writes past `S.edit` and so adds no undo step: the counts hold only what the tested code did.
 */
function change(changes: Partial<SpeedoReading>): void {
  Object.assign(read(), changes);
}
const key = (t: number, x: number) => ({ t, x, y: 0.45, w: 0.2, h: 0.1, rot: 0 });

test('the frame around the digits is dragged as one undo step, and its stretch is read anew', () => {
  // One pixel is below the least move, so the press changes nothing and leaves no undo step.
  drag([
    [960, 540],
    [961, 540],
  ]);
  expect([S._undo.length, read().dirty]).toEqual([0, []]);
  // 96 of 1920 pixels and 54 of 1080 are 0.05 each way. Without keys the region holds for the
  // whole film, so all of it becomes dirty.
  drag([
    [960, 540],
    [980, 550],
    [1056, 594],
  ]);
  expect(read()).toMatchObject({ x: expect.closeTo(0.45), y: expect.closeTo(0.5), dirty: [[-1e9, 1e9]] });
  expect(labelOf({ clip: speedo(), read: read(), srcT: 6, shownT: 6 })).toBe('📷 — km/h  ⚠');
  S.undo();
  expect([read().x, S._undo.length]).toEqual([0.4, 0]);
});

test('a moving region gets a key where it is dragged', () => {
  change({ keys: [key(4, 0.4), key(10, 0.4)] });
  drag([
    [960, 540],
    [980, 540],
    [1056, 540],
  ]);
  expect(read().keys.map(({ t, x }) => [t, x])).toEqual([
    [4, 0.4],
    [6, expect.closeTo(0.45)],
    [10, 0.4],
  ]);
  // Only the stretch between the neighbouring keys depends on the new one at 6.
  expect(read().dirty).toEqual([[4, 10]]);
});

test('the dial is moved where it lies over the digits', () => {
  // Puts the digits' middle at (1824, 864), so the press at (1728, 864) is inside the region but
  // away from its sides, where the dial goes first.
  change({ x: 0.85, y: 0.75 });
  drag([
    [1728, 864],
    [1700, 800],
    [1600, 700],
  ]);
  expect([read().x, speedo().transform.x]).toEqual([0.85, expect.closeTo(-128)]);
});

test('keys are added, found and taken out at the playhead', () => {
  const clip = speedo();
  change({ keys: [key(4, 0.2), key(8, 0.6), key(99, 0.6)] });
  // Key 4 lies at 1 and key 8 at 1 + (8 - 4) / 2 = 3; the film ends at source second 16, so key 99
  // is never seen.
  expect(regionKeyLocalTimes(clip)).toEqual([1, 3]);
  keyHere(clip);
  expect(read().keys[1]).toMatchObject({ t: 6, x: expect.closeTo(0.4) });
  // The new key lies on the path halfway between 0.2 and 0.6, so the region moves as before and
  // nothing needs reading again.
  expect([read().dirty, S._undo.length]).toEqual([[], 1]);
  jumpKey(clip, 1);
  expect(S.playhead).toBe(3);
  keyHere(clip, true);
  // Taking out key 8 changes the path between its neighbours, 6 and 99.
  expect([read().keys.map(({ t }) => t), read().dirty]).toEqual([[4, 6, 99], [[6, 99]]]);
  expect(keyHere(clip, true)).toBe(false);
  expect([said(), S._undo.length]).toEqual(['There is no area point at this moment.', 2]);
});

test('the last key leaves the region where it was', () => {
  change({ keys: [key(6, 0.1)] });
  // The widget starts at 0, so its local second 2 is source second 6, where the key is.
  removeEventAtLocal(speedo(), 2);
  expect(read()).toMatchObject({ x: 0.1, keys: [], dirty: [[-1e9, 1e9]] });
  setAnimated(speedo(), true);
  expect(read().keys).toMatchObject([{ t: 6, x: 0.1 }]);
});

test('digits are marked where no transition hides the film', () => {
  const [first, second] = [S.makeClip(film, 0, 2), S.makeClip(film, 2, 6)];
  first.transition = { type: 'fade', duration: 1 };
  S.project.tracks[1].clips = [first, second];
  pickRegion(speedo());
  // The fade covers 2 to 3, and the playhead goes one frame past its end, hence the loose
  // comparison.
  expect(S.playhead).toBeCloseTo(3, 1);
  exitModes();
});

test.for([
  [
    'in smooth slow motion',
    { speed: 0.5, stabilized: true, stab: { ...file, strength: '', smooth: 60 } },
    '',
  ],
  ['turned round', { in: 2, reversed: true, reverse: file }, ''],
  ['stabilised', { stabilized: true, stab: file }, 'stab:@3.000+20.000'],
] as const)('digits marked on a film that is %s are read where they stand', ([, changes, variant]) => {
  // The third entry of each case is the variant expected for the new reading.
  const [clip] = S.project.tracks[1].clips;
  Object.assign(clip, { in: 1, ...changes });
  setRegion(id, { x: 192, y: 108, w: 192, h: 108 }, 0);
  expect(read()).toMatchObject({ variant, x: expect.closeTo(0.1) });
  // A point in time lies where it was set.
  setAnimated(speedo(), true);
  expect(regionKeyLocalTimes(speedo())).toEqual([2]);
  expect(_regionCtx(2)).not.toBeNull();
  // Stabilised later, the film has them in other places.
  Object.assign(clip, { reversed: false, stabilized: true, stab: { ...file, srcDur: 8 } });
  // A region marked on the unstabilised picture is no longer shown, while one marked on a
  // stabilised film stays, though `srcDur` went from 20 to 8.
  expect(_regionCtx(2) === null).toBe(variant === '');
});

test('a rectangle drawn on the film becomes the region', () => {
  const rect = { x: 192, y: 108, w: 192, h: 108 };
  change({ keys: [key(4, 0.4)], segs: [{ t0: 4, dt: 1, v: [1] }] });
  setRegion(id, rect, 0);
  // A moving region gains a key and keeps its readings; without keys, as next, a new reading takes
  // the place of the old one.
  expect(read()).toMatchObject({ keys: [{ t: 4 }, { t: 6, x: expect.closeTo(0.1) }], segs: [{ t0: 4 }] });
  change({ keys: [] });
  setRegion(id, rect, 0);
  expect(read()).toMatchObject({ x: expect.closeTo(0.1), w: expect.closeTo(0.1), segs: [], stats: null });
  // The film has ended at 7, though the widget lasts until 8.
  S.playhead = 7.5;
  setRegion(id, rect, 0);
  expect(said()).toContain('There is no video under the widget here');
});
