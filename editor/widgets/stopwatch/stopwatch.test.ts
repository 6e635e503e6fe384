/*
 * Tests the stopwatch in two halves: how seconds are written, and how many seconds have passed.
 * Elapsed time is checked on a plain clip, then as recording time under films of several speeds,
 * and last for a stopwatch taken out of a faster compound clip. Times given to `elapsed` count
 * from the start of the stopwatch's clip.
 */
import { expect, test } from 'vitest';
import { film } from '../../../tests/films/film';
import { registerClipTimes } from '../../model/clips/clip-times';
import { toAbs, type Compound } from '../../model/clips/compound';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { widgetTimes } from '../core/events';
import { defaults, elapsed } from './time';
import { FORMATS, formatLabel, stopwatchText } from './time-text';

/**
 * Changes the clip it is given, so a clip already on a track becomes the stopwatch there.
 */
const stopwatch = (clip: Clip, settings = {}): Clip =>
  Object.assign(clip, { type: 'text', text: { widget: { kind: 'stopwatch', ...settings } } });

test('a time is written in each format, rounded down', () => {
  const look = defaults();
  expect(FORMATS.map((format) => formatLabel(format, look))).toEqual([
    'HH:mm:ss — 01:02:05',
    'H:mm:ss — 1:02:05',
    'mm:ss — 62:05',
    'HH:mm:ss.d — 01:02:05.4',
    'HH:mm:ss.cc — 01:02:05.47',
    'mm:ss.cc — 62:05.47',
    'ss.cc — 3725.47',
  ]);
  const times = ([format, seconds]: [string, number]): string =>
    stopwatchText({ format, decSep: ',' }, seconds);
  // 59.96 must not become a full minute, and a negative time or NaN is written as zero. The empty
  // format falls back to hours, minutes and seconds.
  expect(
    (
      [
        ['ss.cc', 1.999],
        ['ss.cc', 1.1],
        ['hh:mm:ss', 59.96],
        ['', -1],
        ['', Number.NaN],
      ] as const
    ).map(([...time]) => times(time)),
  ).toEqual(['01,99', '01,10', '00:00:59', '00:00:00', '00:00:00']);
});

test('it stands at zero until its start, and from its end on', () => {
  const { A } = film('text 100-120', 'video');
  const shown = (settings: object, ...times: number[]): number[] =>
    times.map((t) => elapsed(stopwatch(A, settings), t));
  expect(shown({}, 0, 3)).toEqual([0, 3]);
  expect(shown({ startAt: 2 }, 1, 2, 3.5)).toEqual([0, 0, 1.5]);
  expect(shown({ startAt: 2, stopAt: 10 }, 9, 10, 15)).toEqual([7, 8, 8]);
  // An end that isn't after the start is ignored, so the clock runs on: 15 - 2 = 13.
  expect(shown({ startAt: 2, stopAt: 1 }, 15)).toEqual([13]);
});

test('recording time follows the topmost film, inside compound clips too', () => {
  const { A, B, C, D } = film('text 0-20', 'video 3-5', 'video 0-10 15-20');
  const recorded = (to = 10): number => elapsed(stopwatch(A, { realTime: true }), to);
  C.speed = 4;
  B.freeze = true;
  // C is on top for 8 of the first 10 seconds and counts 8 * 4 = 32, while the frozen B adds
  // nothing for its 2. Up to 20 come 5 seconds without a film and 5 of D, both at normal pace.
  expect([recorded(), recorded(20)]).toEqual([32, 42]);
  S.project.tracks[1].hidden = true;
  expect(recorded()).toBe(40);

  // Only seconds 2 to 12 of the compound clip are seen, at double speed, from second 1 of the timeline on.
  const compound = {
    ...S.makeClip(null, 1, 5),
    in: 2,
    speed: 2,
    type: 'compound' as const,
    children: [C, D],
  };
  S.project.tracks[2].clips = [compound];
  // One second passes before the compound clip. C fills its inner seconds 2 to 10, which are 8 * 4
  // of recording; the inner 10 to 12 are empty and last one timeline second, and four more follow
  // the clip.
  expect(recorded()).toBe(1 + 4 * 8 + 1 + 4);
});

test('inside a compound clip that runs faster, start and end come sooner', () => {
  // The widget's start and end must be known as times of a clip, so that they shrink along with
  // its keyframes.
  registerClipTimes(widgetTimes);
  const { A } = film('text 4-20', 'video');
  const compound = { ...S.makeClip(null, 10, 10), speed: 2, children: [A] } as Compound;
  stopwatch(A, { startAt: 4, stopAt: 10 });
  A.kf = { x: [{ t: 8, v: 100 }] };
  const shown = toAbs(compound, A);
  expect([1, 2, 3, 9].map((t) => elapsed(shown, t))).toEqual([0, 0, 1, 3]);
  // The clip inside keeps its own times; only the one made for the timeline has them halved.
  expect([shown.kf.x[0].t, A.kf.x[0].t, A.text!.widget!.startAt]).toEqual([4, 8, 4]);
});
