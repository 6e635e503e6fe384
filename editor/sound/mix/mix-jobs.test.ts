/*
 * Checks which clips reach the mix, and at which seconds of the timeline and of their source.
 * Clips made here go through `_collectAudioJobs`, which opens compound clips, and its jobs then go
 * to `partInRange`, which cuts them to the range. Media are looked up by id in the shared `S`, so
 * it is filled before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { _collectAudioJobs, partInRange } from './mix-jobs';

const film = { id: 'film', type: 'video', hasAudio: true } as MediaItem;
const silent = { id: 'silent', type: 'video', hasAudio: false } as MediaItem;
const track = S.makeTrack('video', '');

beforeEach(() => {
  S.media = [film, silent];
});

const clip = (start: number, duration: number, changes: Partial<Clip> = {}, media = film): Clip => ({
  ...S.makeClip(media, start, duration),
  ...changes,
});
/**
 * Takes one argument, so that `flatMap` can't pass its index on as the track.
 */
const jobs = (one: Clip) => _collectAudioJobs(one, track);

test('only clips with a sound of their own are mixed', () => {
  const others = [
    clip(0, 1, { detached: true }),
    clip(0, 1, { volume: 0 }),
    clip(0, 1, {}, silent),
    clip(0, 1, { mediaId: 'gone' }),
    S.makeClip(null, 0, 1),
  ];
  expect(others.flatMap(jobs)).toEqual([]);
  expect(_collectAudioJobs(clip(0, 1), { ...track, muted: true })).toEqual([]);
  expect(_collectAudioJobs(clip(2, 1), track, 10)).toMatchObject([{ start: 12, duration: 1 }]);
});

test('a compound clip plays what it shows of its children, at its own speed and volume', () => {
  const trimmed = clip(10, 4, {
    in: 1.5,
    volume: 0.5,
    // From 1.5 to 5.5 seconds of its own time.
    children: [clip(0, 3, { in: 7, speed: 2 }), clip(5, 9), clip(0, 1.5), clip(5.5, 1)],
  });
  trimmed.audio.gain = 0.5;
  // The first child would lie at 8.5 to 11.5; losing 1.5 seconds at speed 2 moves its `in` from 7
  // to 10. The last two merely touch the edges and drop out. The volume is the compound's 0.5
  // times its gain of 0.5.
  expect(jobs(trimmed)).toMatchObject([
    { start: 10, duration: 1.5, clip: { in: 10, speed: 2, volume: 0.25 } },
    { start: 13.5, duration: 0.5, clip: { in: 0, speed: 1 } },
  ]);
  // Inside another one that plays twice as fast, and only shows the last second of its child.
  const outer = clip(20, 1, { in: 13, speed: 2, children: [trimmed] });
  // The second child starts at 13.5 in the outer clip's own time, thus at 20 + 0.5 / 2 on the
  // timeline.
  expect(jobs(outer)).toMatchObject([{ start: 20.25, duration: 0.25, clip: { in: 0, speed: 2 } }]);
});

// In the first row 2 seconds are over before the range begins: `a` is 10 + 2 * 1.5, and the 3 left
// reach 17.5. Clips that end at 5 or start at 15 give nothing, nor does a frozen one.
test.each([
  { start: 3, duration: 5, speed: 1.5, part: { from: 0, a: 13, b: 17.5, age: 2 } },
  { start: 6, duration: 4, speed: 2, part: { from: 1, a: 10, b: 18, age: 0 } },
  { start: 13, duration: 9, speed: 1, part: { from: 8, a: 10, b: 12, age: 0 } },
  { start: 1, duration: 4, speed: 1, part: null },
  { start: 15, duration: 4, speed: 1, part: null },
  { start: 6, duration: 4, speed: 1, freeze: true, part: null },
])('what a clip from $start on plays between 5 and 15 seconds', ({ start, duration, part, ...changes }) => {
  const [job] = jobs(clip(start, duration, { in: 10, ...changes }));
  expect(partInRange(job, 5, 10)).toEqual(part && { ...part, speed: changes.speed });
});
