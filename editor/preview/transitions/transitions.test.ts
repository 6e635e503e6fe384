/*
 * Builds small timelines in the shared project `S` and checks which clip a transition leads into,
 * when it runs and what its first clip shows past its end. The helpers make the clips and push the
 * tracks, then `next` and `Transitions` are asked about them. The answers depend on what
 * `S.project` holds, so each test starts from a project without tracks.
 */
import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip, ClipTransition, MediaItem, TrackType } from '../../model/types';
import { next } from './pairing';
import { Transitions } from './transitions';

const fade = (duration = 0.6): ClipTransition => ({ type: 'fade', duration });

function clip(id: string, start: number, duration: number, changes: Partial<Clip> = {}): Clip {
  return { ...S.makeClip({ id: 'film', type: 'video' }, start, duration), id, ...changes };
}

function track(clips: Clip[], type: TrackType = 'video', hidden = false) {
  const made = { ...S.makeTrack(type, ''), clips, hidden };
  S.project.tracks.push(made);
  return made;
}

beforeEach(() => {
  S.newProject();
  S.project.tracks = [];
});

// The gap may be as long as the transition, and 0.05 s is allowed on either side of the end in any
// case: after 0.02 s, 2.05 follows and 2.06 doesn't. A duration of 0 still bridges 0.6 s.
test.each([
  // Sums like 1.95 carry rounding errors; the first clip runs from 0 to 2.
  [1.95, 0.6, true],
  [1.94, 0.6, false],
  [2.6, 0.6, true],
  [2.7, 0.6, false],
  [2.05, 0.02, true],
  [2.06, 0.02, false],
  [2.6, 0, true],
])('a clip that begins at %d s, after a transition of %d s: %s', (start, duration, follows) => {
  const a = clip('a', 0, 2, { transition: fade(duration) });
  track([clip('b', start, 1)]);
  track([a]);
  expect(next(a)?.clip.id).toBe(follows ? 'b' : undefined);
});

test('the soonest clip follows, then the one on the same track, never a hidden one or a sound', () => {
  const a = clip('a', 1, 0.05, { transition: fade() });
  track([clip('sound', 1.05, 1)], 'audio');
  track([clip('hidden', 1.05, 1)], 'video', true);
  track([clip('later', 1.2, 1)], 'text');
  track([clip('same start', 1, 1)]);
  // `same start` lies within the tolerance of a's end at 1.05, but begins no later than `a`
  // itself, so it can't follow.
  expect(next(a)?.clip.id).toBe('later');
  track([clip('above', 1.05, 1)]);
  // A start that is 1e-9 s later counts as the same moment, and the tie goes to a's own track,
  // though `above` was added before it.
  const own = track([a, clip('beside', 1.05 + 1e-9, 1)]);
  track([clip('below', 1.05, 1)]);
  expect(next(a)).toEqual({ clip: own.clips[1], track: own });
  a.transition.type = 'none';
  expect(next(a)).toBeNull();
});

test('titles, logos and censors near a cut leave the films to each other', () => {
  const a = clip('a', 0, 2, { transition: fade() });
  const title = clip('title', 1, 1, { type: 'text', transition: fade() });
  const censor = clip('censor', 1, 1, { type: 'censor', transition: fade() });
  const [text, , main] = [
    track([title, clip('next title', 1.96, 1, { type: 'text' })], 'text'),
    Object.assign(track([clip('logo', 1.96, 1)]), { role: 'logo' }),
    track([a, clip('b', 2.2, 1)]),
    track([censor, clip('next censor', 2, 1, { type: 'censor' })], 'text'),
  ];
  const led = () => [a, title, censor].map((clip) => next(clip)?.clip.id);
  // The film passes over the title and the logo at 1.96 for `b` at 2.2. The censor gets nothing,
  // though another begins right at its end.
  expect(led()).toEqual(['b', 'next title', undefined]);
  text.clips.pop();
  main.clips[1].start = 2;
  expect(led()).toEqual(['b', 'logo', undefined]);
  // Nothing but the title leads up to the film.
  main.clips.shift();
  // With `a` off its track, the title gets `b` at 2 ahead of the logo at 1.96.
  expect(led()).toEqual(['b', 'b', undefined]);
});

test('a small film over a cut leaves it to the films below, a large one hides them', () => {
  const a = clip('a', 0, 2, { transition: fade() });
  const over = clip('over', 1, 1, { transition: fade() });
  track([over]);
  track([a, clip('b', 2, 1)]);
  const led = () => Transitions.activeAt(2.1).map((pair) => pair.a.id);
  expect(led()).toEqual(['over']);
  over.transform.scale = 0.4;
  expect(led()).toEqual(['a']);
});

test('a transition runs from the start of the second clip, and the gap before it is bridged', () => {
  const a = clip('a', 0, 2, { transition: fade(1) });
  const b = clip('b', 2.5, 0.3);
  const aTrack = track([a]);
  const bTrack = track([b]);
  // The fade asks for 1 s, but `b` lasts only 0.3 s, which caps it: it runs from 2.5 to 2.8 and at
  // 2.65 has done 0.15 / 0.3 = 0.5.
  const pair = { a, aTrack, b, bTrack, d: 0.3 };
  const at = (time: number) => Transitions.activeAt(time);
  expect(at(1.99)).toEqual([]);
  expect(at(2)).toEqual([{ ...pair, hold: true }]);
  expect(at(2.5)).toEqual([{ ...pair, p: 0 }]);
  expect(at(2.65)[0]?.p).toBeCloseTo(0.5);
  expect(at(2.8)).toEqual([]);
  expect(Transitions.tailUntil(a)).toBe(2.8);
  expect(Transitions.tailUntil(b)).toBe(2.8);
});

test('a clip is led into by one transition at a time', () => {
  const short = clip('short', 0, 2, { transition: fade(0.2) });
  const long = clip('long', 1, 1, { transition: { type: 'not in the list', duration: 1 } });
  track([short]);
  track([long, clip('b', 2, 3)]);
  // Both run at 2.1. The short one is over at 2.2, and an unknown type doesn't keep the long one
  // from being found.
  expect([2.1, 2.5].map((time) => Transitions.activeAt(time).map(({ a }) => a.id))).toEqual([
    ['short'],
    ['long'],
  ]);
});

test('past its end a film plays its spare material, everything else stands still', () => {
  // 0.2 s lie behind the cut, the last full frame begins 0.04 s before the file's end.
  S.media = [
    { id: 'film', type: 'video', duration: 5.2, fps: 25 } as MediaItem,
    { id: 'endless', type: 'video', duration: NaN, fps: 25 } as MediaItem,
    { id: 'gone', type: 'video', duration: 9, fps: 25, missing: true } as MediaItem,
    { id: 'photo', type: 'image', duration: 9 } as MediaItem,
  ];
  // With `in` at 3, the cut at 12 is second 5 of the file. Its last frame begins at 5.16, so the
  // time stops at 12.16; at double speed those 0.16 s take 0.08 s, hence 12.08.
  const shown = (changes: Partial<Clip>, time: number) =>
    Transitions.tailTime(clip('a', 10, 2, { in: 3, ...changes }), time);
  expect(shown({}, 11)).toBe(11);
  expect(shown({}, 12.1)).toBeCloseTo(12.1);
  expect(shown({}, 13)).toBeCloseTo(12.16);
  expect(shown({ in: 1, speed: 2 }, 13)).toBeCloseTo(12.08);
  expect(shown({ mediaId: 'endless' }, 13)).toBe(13);
  const held: Partial<Clip>[] = [
    { in: 3.2 },
    { freeze: true },
    { reversed: true },
    { stabilized: true },
    { children: [] },
    { mediaId: 'gone' },
    { mediaId: 'photo' },
    { mediaId: null },
  ];
  // Without spare material the time stays 1 ms before the clip's end at 12, so it is still inside
  // the clip.
  for (const changes of held) expect(shown(changes, 13), JSON.stringify(changes)).toBeCloseTo(11.999, 9);
});
