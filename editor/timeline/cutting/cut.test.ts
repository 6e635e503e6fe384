import { beforeEach, expect, test, vi } from 'vitest';
import { registerClipTimes } from '../../model/clips/clip-times';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, HiddenAt, Keyframe, TimelineTrack } from '../../model/types';
import { Preview } from '../../preview/preview';
import { _shiftKf, _splitClipAt, trimStart } from './cut';
import { _glueInto } from './glue';

let track: TimelineTrack;
let clip: Clip;

beforeEach(() => {
  S.newProject();
  track = S.project.tracks[1];
  clip = Object.assign(S.makeClip(null, 10, 10), { type: 'video', in: 5, speed: 2 });
  track.clips = [clip, S.makeClip(null, 20, 1)];
});

test('the pieces play on as the whole clip did', () => {
  const fade = { type: 'zoom', duration: 1, ease: 'auto', amount: 1 };
  const edges = { animIn: fade, animOut: fade, transition: { type: 'dissolve', duration: 1 } };
  Object.assign(clip, structuredClone(edges), { videoFade: { in: 1, out: 2 }, name: 'Trip' });
  Object.assign(clip.audio, { fadeIn: 2, fadeOut: 3 });
  const { id } = clip;

  const right = _splitClipAt(clip, track, 12);
  expect(track.clips.map(({ start }) => start)).toEqual([10, 12, 20]);
  expect(clip).toMatchObject({
    id,
    duration: 2,
    in: 5,
    transition: { type: 'none', duration: 0.6 },
    animIn: fade,
    animOut: { ...fade, type: 'none' },
    videoFade: { in: 1, out: 0 },
    audio: { fadeIn: 2, fadeOut: 0 },
  });
  expect(right).toMatchObject({
    duration: 8,
    in: 9,
    speed: 2,
    name: 'Trip',
    transition: edges.transition,
    animIn: { ...fade, type: 'none' },
    animOut: fade,
    videoFade: { in: 0, out: 2 },
    audio: { fadeIn: 0, fadeOut: 3 },
  });
  expect(right.id).not.toBe(id);
});

test('what starts after the cut follows the right piece', () => {
  const followers = [11, 14].map((start) => ({ ...S.makeClip(null, start, 1), follow: clip.id }));
  S.project.tracks[0].clips = followers;
  const right = _splitClipAt(clip, track, 13);
  expect(followers.map(({ follow }) => follow)).toEqual([clip.id, right.id]);
});

test('a cut still picture keeps its picture, and a cut compound clip shares no player between its halves', () => {
  Object.assign(clip, { freeze: true, children: [S.makeClip(null, 0, 20)] });
  const right = _splitClipAt(clip, track, 14);
  expect(right.in).toBe(5);
  expect(right.children![0].id).not.toBe(clip.children![0].id);
});

test.each<[what: string, keys: Keyframe[], left: Keyframe[], right: Keyframe[]]>([
  [
    'a smooth movement',
    [
      { t: 0, v: 0 },
      { t: 10, v: 100 },
    ],
    [
      { t: 0, v: 0 },
      { t: 4, v: 35.2 },
    ],
    [
      { t: 0, v: 35.2 },
      { t: 6, v: 100 },
    ],
  ],
  [
    'a linear one',
    [
      { t: 0, v: 0, e: 'linear' },
      { t: 10, v: 100 },
    ],
    [
      { t: 0, v: 0, e: 'linear' },
      { t: 4, v: 40 },
    ],
    [
      { t: 0, v: 40, e: 'linear' },
      { t: 6, v: 100 },
    ],
  ],
  [
    'on a key',
    [
      { t: 0, v: 0 },
      { t: 4.0005, v: 100, e: 'hold' },
      { t: 10, v: 0 },
    ],
    [
      { t: 0, v: 0 },
      { t: 4, v: 100 },
    ],
    [
      { t: 0, v: 100, e: 'hold' },
      { t: 6, v: 0 },
    ],
  ],
])('keys are divided: %s', (_what, keys, left, right) => {
  const near = (expected: Keyframe[]): unknown[] =>
    expected.map((key) => ({ ...key, v: expect.closeTo(key.v, 3) }));
  clip.kf = { x: keys, y: [] };
  const piece = _splitClipAt(clip, track, 14);
  expect(clip.kf).toEqual({ x: near(left), y: [] });
  expect(piece.kf).toEqual({ x: near(right), y: [] });
});

test('after the start moved the keys stand where they were in the film', () => {
  clip.kf.x = [
    { t: 0, v: 0, e: 'linear' },
    { t: 5, v: 100 },
  ];
  _shiftKf(clip, 2);
  expect(clip.kf.x).toEqual([
    { t: 0, v: 40, e: 'linear' },
    { t: 3, v: 100 },
  ]);
  _shiftKf(clip, -2);
  expect(KF.times(clip)).toEqual([2, 5]);
});

test('other times in the clip follow too', () => {
  const owner = { split: vi.fn<() => void>(), shift: vi.fn<() => void>(), scale: vi.fn<() => void>() };
  registerClipTimes(owner);
  const right = _splitClipAt(clip, track, 14);
  expect(owner.split).toHaveBeenCalledExactlyOnceWith(clip, right, 4);
  _shiftKf(right, 1);
  expect(owner.shift).toHaveBeenCalledExactlyOnceWith(right, 1);
});

test('a clip that follows another stays in its place when it is cut, trimmed and glued', () => {
  const leader = S.makeClip(null, 8, 10);
  leader.kf.x = [
    { t: 0, v: 0, e: 'linear' },
    { t: 10, v: 100 },
  ];
  S.project.tracks[0].clips = [leader];
  clip.follow = leader.id;
  clip.kf.x = [{ t: 0, v: 7 }];
  const places = (...pieces: Clip[]): number[] =>
    [12.5, 14.5, 17].map((time, i) => Math.round(Preview.transformAt(pieces[i], time).x * 1e3) / 1e3);
  const before = places(clip, clip, clip);
  expect(before).toEqual([32, 52, 77]);
  const second = _splitClipAt(clip, track, 14);
  const third = _splitClipAt(second, track, 16);
  expect(places(clip, second, third)).toEqual(before);
  trimStart(second, 14.2);
  expect(places(clip, second, third)).toEqual(before);
  trimStart(second, 14);
  _glueInto(clip, second, third);
  expect(places(clip, clip, clip)).toEqual(before);
});

test('a film in which a censor has followed a face for an hour can be cut a hundred times', () => {
  const at = Array.from({ length: 3600 }, (_, second): HiddenAt => [second, 1, 0, 0, 1, second % 7, 0]);
  const place = { by: '', of: [], isRound: false, at };
  Object.assign(clip, { start: 0, in: 0, speed: 1, duration: 3600, _hides: [place] });
  track.clips = [clip];
  let last = clip;
  for (let time = 36; time < 3600; time += 36) last = _splitClipAt(last, track, time);

  const textOf = (notes: HiddenAt[]): string => JSON.stringify(notes).slice(1, -1);
  const notes = track.clips.map(({ _hides }) => _hides![0].at);
  expect(notes.flat().length).toBeLessThan(5 * at.length);
  for (const [i, own] of notes.entries()) {
    expect(textOf(own)).toContain(textOf(at.slice(36 * i, 36 * (i + 1) + 1)));
    expect([own[0], own.at(-1)]).toEqual([at[0], at.at(-1)]);
  }
});
