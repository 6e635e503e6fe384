import { beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { snapshot } from '../../model/history';
import { S } from '../../model/s';
import type { Clip, Keyframe } from '../../model/types';
import { glueSelected } from './glue';
import { canGlue } from './glue-plan';
import { splitAtPlayhead } from './at-playhead';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const ask = vi.spyOn(U, 'ask');

let clip: Clip;

const clips = (): Clip[] => S.project.tracks[0].clips;

function splitAt(...times: number[]): void {
  for (const time of times) {
    S.select([]);
    S.playhead = time;
    splitAtPlayhead();
  }
}

const selectAll = (): void => S.select(clips().map(({ id }) => id));

beforeEach(() => {
  vi.clearAllMocks();
  ask.mockResolvedValue(true);
  clip = film('video 10-20', 'audio').A;
  Object.assign(clip, { in: 3, animOut: { ...clip.animOut, type: 'zoom' } });
  clip.transition = { type: 'dissolve', duration: 1 };
  clip.audio.fadeOut = 2;
  clip.videoFade = { in: 1, out: 1 };
});

const SMOOTH = [
  { t: 0, v: 0 },
  { t: 10, v: 100 },
];

test.each<[what: string, keys: Keyframe[], cuts: number[]]>([
  ['once', SMOOTH, [14]],
  ['left to right', SMOOTH, [12, 14, 17]],
  ['right to left', SMOOTH, [17, 14, 12]],
  ['before, on and behind the keys', [3, 5, 7].map((t) => ({ t, v: t * t, e: 'in' })), [11, 15, 19]],
  ['on the only key', [{ t: 4, v: 7 }], [14]],
])('glue takes back a cut without a question: %s', async (_what, keys, cuts) => {
  clip.kf.x = keys;
  const before = structuredClone(clip);
  splitAt(...cuts);
  selectAll();
  await glueSelected();
  expect(ask).not.toHaveBeenCalled();
  expect(toast).toHaveBeenLastCalledWith(`🧴 Glued — cuts removed: ${cuts.length}`);
  const rounded = (key: Keyframe): unknown => ({
    ...key,
    t: expect.closeTo(key.t),
    v: expect.closeTo(key.v),
  });
  expect(clips()).toEqual([{ ...before, duration: expect.closeTo(10), kf: { x: keys.map(rounded) } }]);
  expect(S.selection).toEqual([clip.id]);
});

test('pieces that were animated separately keep the later key at the join', async () => {
  clip.kf.x = SMOOTH;
  splitAt(15);
  const right = clips()[1];
  right.kf.x[0].v = -40;
  await glueSelected();
  expect(clips()[0].kf.x).toEqual([
    { t: 0, v: 0 },
    { t: 5, v: -40 },
    { t: 10, v: 100 },
  ]);
});

test('keys that a trim left behind the end of a piece do not mix with those of the next', async () => {
  clip.kf.x = [1, 3, 4].map((t) => ({ t, v: t * 10 }));
  Object.assign(clip, { duration: 2, in: 0 });
  const next = { ...structuredClone(clip), id: 'next', start: 12, in: 2 };
  next.kf.x = [0, 2, 9].map((t) => ({ t, v: t }));
  clips().push(next);
  selectAll();
  await glueSelected();
  expect(clip.kf.x.map(({ t }) => t)).toEqual([1, 2, 4, 11]);
});

test('a clip selected alone is glued on both sides, and what followed a piece follows the whole', async () => {
  splitAt(12, 15);
  const [, middle, last] = clips();
  const follower = { ...S.makeClip(null, 0, 1), follow: last.id };
  clips().unshift(follower);
  S.select([middle.id]);
  await glueSelected();
  expect(written()[0]).toBe('video 0-1 10-20');
  expect(follower.follow).toBe(clip.id);
});

test('the user is asked when the pieces differ, and can leave them', async () => {
  splitAt(15);
  const [left, right] = clips();
  left.audio.fadeOut = 0.5;
  right.effects.blur = 3;
  right.kf.x = SMOOTH;
  left.transition.type = 'dissolve';
  const before = snapshot();
  const steps = S._undo.length;
  ask.mockResolvedValue(false);
  await glueSelected();
  expect(ask.mock.lastCall![0].match(/^• .*(transition|fade|settings|keyframe)/gm)).toHaveLength(4);
  expect([snapshot(), S._undo.length]).toEqual([before, steps]);

  ask.mockResolvedValue(true);
  await glueSelected();
  expect(clips()).toHaveLength(1);
  expect(clip).toMatchObject({
    audio: { fadeOut: 2 },
    effects: { blur: 0 },
    kf: { x: [{ t: 5 }, { t: 15 }] },
  });
});

test.each<[what: string, joins: boolean, change: (right: Clip, left: Clip) => void]>([
  ['a gap of a frame', true, (right) => (right.start += 0.02)],
  ['a longer gap', false, (right) => (right.start += 0.05)],
  ['another speed', false, (right) => (right.speed = 2)],
  ['a jump in the source', false, (right) => (right.in += 1)],
  ['sound only', false, (right) => (right.audioOnly = true)],
  ['a frozen piece', false, (right) => (right.freeze = true)],
  [
    'a jump in a picture',
    true,
    (right, left) =>
      [left, right].forEach((piece) => Object.assign(piece, { type: 'image', mediaId: 'image' })),
  ],
  [
    'another working file',
    false,
    (right) => Object.assign(right, { reversed: true, reverse: { path: 'r.mp4', srcIn: 0, srcDur: 9 } }),
  ],
  ['a locked track', false, () => (S.project.tracks[0].locked = true)],
])('%s: can be glued %s', async (_what, joins, change) => {
  splitAt(15);
  const [left, right] = clips();
  change(right, left);
  expect(canGlue()).toBe(joins);
  if (joins) return;
  const before = snapshot();
  await glueSelected();
  expect(toast.mock.lastCall![0]).toMatch(/^Nothing to glue/);
  expect(snapshot()).toEqual(before);
});
