/*
 * Checks where clips come to lie on a track, which tracks take them and how long their sources
 * last. Clips are written as pairs of start and end in seconds, made real by `clip` and read back
 * by `spans`. The shared `track` is set anew before each test and filled directly, without an
 * edit.
 */
import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip, MediaItem, TimelineTrack, TrackType } from '../../model/types';
import {
  _compatible,
  _resolvedStart,
  _roboczy,
  resolveOverlap,
  resolveOverlapRipple,
  srcLen,
  trimBounds,
} from './overlap';

type Span = [start: number, end: number];

let track: TimelineTrack;
const clip = ([start, end]: Span): Clip => S.makeClip(null, start, end - start);
const spans = (clips: Clip[]): number[][] => clips.map(({ start, duration }) => [start, start + duration]);

beforeEach(() => {
  S.newProject();
  track = S.project.tracks[1];
});

// `pushed` is where `resolveOverlap` moves the clip while the others stay, `rippled` the whole
// track after `resolveOverlapRipple`. Into the middle, 14 goes to 20 and on to 24, as 20 to 23 is
// taken too. With ripple it stops at 20, and what follows moves by 23 - 20 = 3.
test.each<[what: string, others: Span[], dropped: Span, pushed: Span, rippled: Span[]]>([
  [
    'free space',
    [[0, 5]],
    [5, 8],
    [5, 8],
    [
      [0, 5],
      [5, 8],
    ],
  ],
  [
    'into the middle',
    [
      [10, 20],
      [20, 24],
      [30, 31],
    ],
    [14, 17],
    [24, 27],
    [
      [10, 20],
      [20, 23],
      [23, 27],
      [33, 34],
    ],
  ],
  [
    'over the next start',
    [
      [10, 20],
      [25, 30],
    ],
    [8, 11],
    [20, 23],
    [
      [8, 11],
      [11, 21],
      [26, 31],
    ],
  ],
  [
    'a gap too small',
    [
      [0, 4],
      [6, 8],
    ],
    [3, 6],
    [8, 11],
    [
      [0, 4],
      [4, 7],
      [7, 9],
    ],
  ],
  [
    'beside another, rounding apart',
    [
      [0, 5],
      [8, 9],
    ],
    [4.99995, 8],
    [4.99995, 8],
    [
      [0, 5],
      [4.99995, 8],
      [8, 9],
    ],
  ],
])('a clip dropped: %s', (_what, others, dropped, pushed, rippled) => {
  track.clips = others.map(clip);
  const moving = clip(dropped);
  resolveOverlap(track, moving);
  expect(spans([moving])).toEqual([pushed]);
  expect(spans(track.clips)).toEqual(others);

  // The first half has moved the clip, so it goes back to where it was dropped. From here on it
  // also lies on the track, and must not count as its own neighbour.
  moving.start = dropped[0];
  track.clips.push(moving);
  const foreseen = _resolvedStart(track, moving, moving.start);
  resolveOverlapRipple(track, moving);
  expect(moving.start).toBe(foreseen);
  // The ripple changes starts but not the order of the list, where the clip was pushed last.
  S.sortTrack(track);
  expect(spans(track.clips)).toEqual(rippled);
});

test('the edges of a clip go as far as its neighbours', () => {
  track.clips = [
    [2, 9],
    [10, 15],
    [18, 20],
  ].map((span) => clip(span as Span));
  expect(trimBounds(track, track.clips[1])).toEqual({ minStart: 9, maxEnd: 18 });
  track.clips = [track.clips[1]];
  expect(trimBounds(track, track.clips[0])).toEqual({ minStart: 0, maxEnd: Infinity });
});

test('each kind of clip has its kinds of track', () => {
  const media = (id: string, type: MediaItem['type']) => ({ id, type }) as MediaItem;
  S.media = [media('v', 'video'), media('i', 'image'), media('a', 'audio')];
  const kinds: [Partial<Clip>, TrackType[]][] = [
    [{ type: 'text' }, ['text']],
    [{ type: 'censor' }, ['text']],
    [{ type: 'shape' }, ['text', 'video']],
    [{ type: 'bg' }, ['video']],
    [{ type: 'compound', children: [] }, ['video']],
    [{ type: 'video', mediaId: 'v' }, ['video']],
    [{ type: 'video', mediaId: 'v', audioOnly: true }, ['audio']],
    [{ type: 'image', mediaId: 'i' }, ['video']],
    [{ type: 'audio', mediaId: 'a' }, ['audio']],
    [{ type: 'video', mediaId: 'gone' }, []],
  ];
  // `filter` keeps this order, so the lists above must name their kinds in it too.
  const types: TrackType[] = ['text', 'video', 'audio'];
  for (const [fields, allowed] of kinds) {
    const some = { ...S.makeClip(null, 0, 1), ...fields };
    expect(types.filter((type) => _compatible(some, S.makeTrack(type, '')))).toEqual(allowed);
  }
});

test('a working file is as long as its section, any other source as its media', () => {
  const media = { duration: 60 } as MediaItem;
  const file = (srcDur: number) => ({ path: '/w.mp4', srcIn: 5, srcDur });
  const plain = S.makeClip(null, 0, 5);
  const reversed = { ...plain, reversed: true, reverse: file(6) };
  const both = { ...reversed, stabilized: true, stab: file(7) };
  const switchedOff = { ...both, reversed: false, stabilized: false };
  // The stabilised file counts before the reversed one, so `both` gives 7, not 6. Files that are
  // kept but switched off don't count, and the media's 60 seconds hold again.
  expect([plain, reversed, both, switchedOff].map((some) => [srcLen(some, media), _roboczy(some)])).toEqual([
    [60, false],
    [6, true],
    [7, true],
    [60, false],
  ]);
  expect(srcLen(plain, undefined)).toBe(Infinity);
});
