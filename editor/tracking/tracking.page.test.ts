import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { addClip, openPicture } from '../../tests/page/on-picture';
import { KF } from '../model/keyframes';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { Preview } from '../preview/preview';
import { _splitClipAt } from '../timeline/cutting/cut';
import { addSoundOf } from '../timeline/edits/detach';
import { watchCuts } from '../timeline/placing/pieces';
import { removeClip } from '../timeline/placing/track-clips';
import { filmUnder } from './film-place';
import { frameToProject, markIn } from './mark';
import { cancel, run } from './run';
import { followBothWays } from './search';
import { shownNow } from './shown-now';
import type { Film, Sample } from './types';
import { writeKeys } from './write-keys';

vi.mock(import('./search'), () => ({ followBothWays: vi.fn<typeof followBothWays>() }));
const search = vi.mocked(followBothWays);

beforeAll(openPicture);
beforeEach(() => S.newProject());

const media = { id: 'film', type: 'video', width: 960, height: 540 } as MediaItem;

function addFilm(...args: Parameters<typeof addClip>): Film {
  const [transform, changes] = args;
  const clip = addClip(transform, { type: 'video', mediaId: 'film', ...changes });
  S.media = [media];
  return { clip, media, parent: undefined, w: 960, h: 540 };
}

test('the topmost film that is seen under the marked place is the one', () => {
  const below = addFilm();
  const corner = addFilm({ x: 600, y: -300, scale: 0.25 });
  const hidden = addFilm();
  S.project.tracks[0].hidden = true;
  const at = (x: number, y: number, follower = '') => filmUnder({ x, y }, follower)?.clip.id;
  expect(at(960, 540)).toBe(below.clip.id);
  expect(at(1560, 240)).toBe(corner.clip.id);
  expect(at(1560, 240, corner.clip.id)).toBe(below.clip.id);
  expect(at(1560, 240)).not.toBe(hidden.clip.id);
  expect(at(-5, 0)).toBeUndefined();
});

test.each([
  ['as it is', {}, 0, { x: 240, y: 200, w: 40, h: 20 }, 0],
  ['smaller', { scale: 0.5 }, 0, { x: 160, y: 220, w: 80, h: 40 }, 0],
  ['mirrored', { flipH: true }, 30, { x: 400, y: 200, w: 40, h: 20 }, -30],
  ['on its head', { rotation: 180 }, 0, { x: 400, y: 160, w: 40, h: 20 }, 0],
])('a marked box is found in a film %s', (_, transform, rot, expected, angle) => {
  const film = addFilm(transform);
  const { angle: found, ...box } = markIn(film, { x: 660, y: 570, w: 120, h: 60 }, rot, 0);
  for (const [side, value] of Object.entries(expected))
    expect(box[side as keyof typeof box]).toBeCloseTo(value);
  expect((found * 180) / Math.PI).toBeCloseTo(angle);
});

const sampleOf =
  (film: Film) =>
  (t: number, cx: number, cy: number, scale = 1): Sample => ({
    film,
    t,
    cx,
    cy,
    scale,
    isWeak: false,
  });

function write(clip: Clip, samples: Sample[], start: Sample, isPart?: boolean): void {
  const place = Preview.transformAt(clip, start.t);
  writeKeys({ was: structuredClone(clip), place, clips: [clip] }, samples, start, isPart);
}

test('the follower keeps its place beside the object, in one undo step', () => {
  const sample = sampleOf(addFilm({ rotation: 90 }));
  const clip = addClip({ x: 100, y: 50, scale: 2 });
  S.media.push(media);
  KF.set(clip, 'x', 0, 300);
  KF.set(clip, 'scale', 0, 2);
  const start = sample(1, 100, 100);
  write(clip, [sample(0, 90, 100), start, sample(2, 100, 110, 1.02)], start);
  expect(clip.kf.x.map(({ t, v, e }) => [t, Math.round(v), e])).toEqual([
    [0, 300, 'linear'],
    [1, 300, 'linear'],
    [2, 270, 'linear'],
  ]);
  expect(clip.kf.y.map(({ v }) => Math.round(v))).toEqual([20, 50, 50]);
  expect(clip.kf.scale).toHaveLength(1);
  expect(S._undo).toHaveLength(1);

  write(clip, [start, ...[2, 3, 4, 5].map((t) => sample(t, 100, 100, 1.5))], start);
  expect(clip.kf.scale.at(-1)).toEqual({ t: 5, v: 3, e: 'linear' });
});

test('what a cancelled run did not reach stays as an earlier one left it', () => {
  const sample = sampleOf(addFilm());
  const clip = addClip();
  const first = [0, 1, 2, 3, 4].map((t) => sample(t, 100 + 10 * t, 100));
  write(clip, first, first[0]);
  const before = clip.kf.x.map(({ v }) => v);
  const second = [sample(1, 100, 100), sample(2, 100, 100, 2)];
  write(clip, second, second[0], true);
  expect(clip.kf.x.map(({ t }) => t)).toEqual([0, 1, 2, 3, 4]);
  expect([0, 3, 4].map((i) => clip.kf.x[i].v)).toEqual([0, 3, 4].map((i) => before[i]));
  expect(clip.kf.scale.map(({ v }) => v)).toEqual([1, 1.5, 1.5, 1, 1]);
});

test.each([false, true])(
  'a film and its follower may be cut while the object is searched for, or afterwards; cancelled: %s',
  async (isCancelled) => {
    /** Where the follower is, whichever piece shows it. */
    const places = async (isMeanwhile: boolean): Promise<number[][]> => {
      S.newProject();
      const film = addFilm({}, { kf: { x: [0, 5].map((t) => ({ t, v: 100 * t, e: 'linear' })) } });
      const clip = addClip({}, { kf: { x: [0, 5].map((t) => ({ t, v: 300 - 40 * t, e: 'linear' })) } });
      S.media.push(media);
      S.playhead = 1;
      const pieces = watchCuts([clip]);
      /** Takes the third second out of both, cuts the follower once more, and detaches the film's sound. */
      const cut = (): void =>
        S.edit(() => {
          for (const one of [film.clip, clip]) {
            const { track } = S.findClip(one.id)!;
            const middle = _splitClipAt(one, track, 2);
            _splitClipAt(middle, track, 3).start = 2;
            removeClip({ clip: middle, track });
          }
          const last = [...pieces().keys()].at(-1)!;
          _splitClipAt(last, S.findClip(last.id)!.track, 2.8);
          addSoundOf(S.findClip(film.clip.id)!);
        });
      search.mockImplementationOnce(async (_pieces, home, { x, y }) => {
        if (isMeanwhile) cut();
        if (isCancelled) cancel();
        const sample = sampleOf(home.film);
        const at = (t: number): Sample => sample(t, x + 20 * (t * t - 1), y);
        return { before: [0.5].map(at), after: [1.5, 2, 2.5, 2.9, 3.5, 4].map(at) };
      });
      await run(clip, film, { x: 900, y: 500, w: 99, h: 99 }, 0);
      if (!isMeanwhile) cut();
      for (const { kf } of pieces().keys()) {
        const times = kf.x.map(({ t }) => t);
        expect(times).toEqual(
          [...new Set(times)].filter((t) => t >= 0).toSorted((one, other) => one - other),
        );
      }
      return [0, 30, 59, 60, 61, 83, 84, 85, 100].map((frame) => {
        const t = frame / 30;
        const shown = [...pieces().keys()].findLast(({ start }) => start < t + 1e-6)!;
        const { x, y } = Preview.transformAt(shown, t);
        return [x, y].map(Math.round);
      });
    };
    expect(await places(true)).toEqual(await places(false));
  },
);

test('of a censor that is cut while it is tracked, the piece that is left follows the object', async () => {
  const film = addFilm();
  const clip = addClip({ x: 50 });
  S.media.push(media);
  search.mockImplementationOnce(async (_pieces, home, { x, y }, _start, isOver) => {
    const right = S.edit(() => _splitClipAt(clip, S.findClip(clip.id)!.track, 2));
    S.edit(() => removeClip(S.findClip(clip.id)!));
    expect([isOver(), right.start]).toEqual([false, 2]);
    return { before: [], after: [1, 2, 3].map((t) => sampleOf(home.film)(t, x + 10 * t, y)) };
  });
  await run(clip, film, { x: 900, y: 500, w: 99, h: 99 }, 0);
  const left = [...S.everyClip()].filter(({ kf }) => kf.x);
  expect(left.map(({ start, kf }) => [start, kf.x.map(({ t, v }) => [t, Math.round(v)])])).toEqual([
    [
      2,
      [
        [0, 110],
        [1, 140],
      ],
    ],
  ]);
});

test('a piece of the film that is laid on another track meanwhile is not told as lost', async () => {
  const film = addFilm();
  const clip = addClip();
  S.media.push(media);
  search.mockImplementationOnce(async (_pieces, home, { x, y }) => {
    S.edit(() => {
      const { track } = S.findClip(film.clip.id)!;
      const right = _splitClipAt(film.clip, track, 2);
      removeClip({ clip: right, track });
      S.project.tracks.push({ ...S.makeTrack('video', ''), clips: [right] });
    });
    return { before: [], after: [1, 2, 3, 4, 4.9].map((t) => sampleOf(home.film)(t, x + 50 * t, y)) };
  });
  await run(clip, film, { x: 900, y: 500, w: 99, h: 99 }, 0);
  expect(document.getElementById('toast')!.textContent).toContain('Tracking done');
});

test('what was seen in a still keeps its times; one that is frozen meanwhile shows a moment of it', () => {
  const film = addFilm({}, { freeze: true });
  const times = (changes: Partial<Clip> = {}): number[] => {
    const samples = [0, 1, 2].map((t) => sampleOf({ ...film, clip: { ...film.clip, ...changes } })(t, 0, 0));
    return shownNow(samples, watchCuts([film.clip])()).map(({ t }) => t);
  };
  expect([times(), times({ freeze: false })]).toEqual([[0, 1, 2], [0]]);
});

test('a zoom of the film carries the follower along', () => {
  const film = addFilm();
  KF.set(film.clip, 'scale', 0, 1);
  KF.set(film.clip, 'scale', 2, 2);
  const clip = addClip();
  const sample = sampleOf(film);
  const start = sample(0, 420, 180);
  write(clip, [start, sample(2, 420, 180, 1.2)], start);
  expect(clip.kf.x.map(({ v }) => Math.round(v))).toEqual([0, 300]);
  expect(frameToProject(film, 0).transformPoint({ x: 320, y: 180 })).toMatchObject({ x: 960, y: 540 });
});
