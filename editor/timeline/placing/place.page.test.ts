/*
 * Drives the ways by which media reach the timeline and compares the resulting spans, and often
 * the notice shown, with what is expected. Each test starts with four empty tracks, from the top a
 * text, two video and an audio track, which `fill` gives clips without an edit. That keeps the
 * undo list free for counting what the inserting itself records.
 */
import { beforeEach, expect, test } from 'vitest';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { MediaItem, TimelineTrack } from '../../model/types';
import {
  appendMedia,
  dblclickMedia,
  insertMedia,
  insertMediaAt,
  insertOverlayAt,
  type InsertOptions,
} from './place';

type Span = [start: number, end: number];

const item = (type: MediaItem['type'], duration: number) => ({ id: type, type, duration }) as MediaItem;
const film = item('video', 5);
/**
 * Takes 4 seconds on the timeline all the same, since a picture's own duration is ignored.
 */
const photo = item('image', 60);
const song = item('audio', 7);

let title: TimelineTrack, upper: TimelineTrack, main: TimelineTrack, sound: TimelineTrack;

const fill = (track: TimelineTrack, ...spans: Span[]): void => {
  track.clips = spans.map(([start, end]) => S.makeClip(null, start, end - start));
};
const spans = ({ clips }: TimelineTrack): Span[] =>
  clips.map(({ start, duration }) => [start, start + duration]);

function expectNotice(key: TextKey, values = {}): void {
  // The notice is read from the page, so the box made in `beforeEach` has to be there before
  // anything is inserted.
  const box = document.getElementById('toast')!;
  expect(box.textContent).toBe(I18N.t(key, values));
}

beforeEach(() => {
  document.body.innerHTML = '<div id="toast"></div>';
  S._listeners = {};
  S.newProject();
  S.media = [film, photo, song];
  S.project.tracks = (['text', 'video', 'video', 'audio'] as const).map((type) => S.makeTrack(type, type));
  [title, upper, main, sound] = S.project.tracks;
  S.knowAllTracks();
});

// Without options, room is made only where the place is taken. At 14 the clip goes behind the one
// it would start in, to 20, and the clip at 30 moves by the film's 5 seconds; with `ripple: false`
// that one stays. The time 12.0078125 is within 0.01 of the last end, so the small gap remains; it
// is 12 + 1/128, which a float holds exactly, so the sums compare equal.
test.each<[what: string, before: Span[], time: number, options: InsertOptions | undefined, after: Span[]]>([
  [
    'far behind the last clip',
    [[0, 12]],
    30,
    undefined,
    [
      [0, 12],
      [12, 17],
    ],
  ],
  [
    'just behind the last clip',
    [[0, 12]],
    12.0078125,
    undefined,
    [
      [0, 12],
      [12.0078125, 17.0078125],
    ],
  ],
  ['on an empty track', [], 30, undefined, [[30, 35]]],
  [
    'into a gap',
    [
      [0, 2],
      [9, 12],
    ],
    3,
    undefined,
    [
      [0, 2],
      [3, 8],
      [9, 12],
    ],
  ],
  [
    'into a clip',
    [
      [10, 20],
      [30, 31],
    ],
    14,
    undefined,
    [
      [10, 20],
      [20, 25],
      [35, 36],
    ],
  ],
  [
    'into a clip with Alt',
    [
      [10, 20],
      [30, 31],
    ],
    14,
    { ripple: false },
    [
      [10, 20],
      [20, 25],
      [30, 31],
    ],
  ],
])('media dropped %s', (_what, before, time, options, after) => {
  fill(main, ...before);
  insertMedia(film, main, time, options);
  expect(spans(main)).toEqual(after);
  // Adding the clip and moving the others must be a single step for undo.
  expect(S._undo).toHaveLength(1);
});

test('inserting at the playhead cuts the film there and moves everything behind it, but not on locked tracks', () => {
  fill(title, [15, 25], [30, 31]);
  fill(upper, [8, 16]);
  fill(main, [10, 20]);
  fill(sound, [14, 15]);
  sound.locked = true;
  insertMediaAt(film, 14);
  // The film takes 5 seconds from 14. Two clips are cut, on `upper` and `main`, and their second
  // parts begin at 19, as 14 + 5. The title begins later and moves whole, while the locked sound
  // stays and isn't counted.
  expect([title, upper, main, sound].map(spans)).toEqual([
    [
      [20, 30],
      [35, 36],
    ],
    [
      [8, 14],
      [19, 21],
    ],
    [
      [10, 14],
      [14, 19],
      [19, 25],
    ],
    [[14, 15]],
  ]);
  expectNotice('tl.rippleInsertedSplit', { t: '0:14', n: 2 });

  // Too close to the edge for a cut; the title lies across the place where the clip lands.
  S.undo();
  // Taken from the project again, so that the checks look at what the undo has left there.
  [title, upper, main, sound] = S.project.tracks;
  upper.clips = [];
  // The clip lands at 20, behind the one it would have started in, and only what begins from there
  // on moves. So the title at 30 goes to 35, while the one from 15 to 25 stays and is the 1 in the
  // notice.
  insertMediaAt(film, 10.02);
  expect([title, main].map(spans)).toEqual([
    [
      [15, 25],
      [35, 36],
    ],
    [
      [10, 20],
      [20, 25],
    ],
  ]);
  expectNotice('tl.rippleInsertedStraddle', { t: '0:20', n: 1 });
});

test('what begins just before the place moves too, as sound before its film, but not what ends there', () => {
  fill(upper, [13.98, 14], [14, 15]);
  fill(main, [10, 14], [14, 20]);
  fill(sound, [13.98, 20]);
  // The sound begins 0.02 seconds before the cut and moves whole, to 18.98, so it keeps its lead
  // over the film. The short clip on `upper` begins at the same time but ends at 14, and stays.
  insertMediaAt(film, 14);
  expect([upper, sound].map(spans)).toEqual([
    [
      [13.98, 14],
      [19, 20],
    ],
    [[18.98, 25]],
  ]);
});

test('a double click finds free space, first on the main track, and makes a track when there is none', () => {
  S.playhead = 8;
  const trackOf = (media: MediaItem): string => S.findClip(dblclickMedia(media)!.id)!.track.name;
  // Both tracks have the same name, so the spans below tell them apart: the film takes `main`, and
  // the photo, finding that taken at 8, goes to `upper`.
  expect([trackOf(film), trackOf(photo)]).toEqual(['video', 'video']);
  expect([spans(main), spans(upper)]).toEqual([[[8, 13]], [[8, 12]]]);
  const overlay = (n: number): string => I18N.t('tl.overlayTrackName', { n });
  // A video of length 0 gets 4 seconds. It fills the first new track from 8 to 12, so the film
  // after it needs a second one.
  expect([trackOf(item('video', 0)), trackOf(film)]).toEqual([overlay(1), overlay(2)]);
  expect([trackOf(song), trackOf(song)]).toEqual(['audio', S.defaultTrackName('audio', 2)]);
  expect(S.project.tracks.map(({ type, clips }) => `${type} ${clips[0]?.duration ?? ''}`)).toEqual([
    'text ',
    'video 5',
    'video 4',
    'video 4',
    'video 5',
    'audio 7',
    'audio 7',
  ]);
  expectNotice('tl.freeInsertedNew', { t: '0:08', name: S.defaultTrackName('audio', 2) });
});

test('nothing lands on the background by itself, and overlays look from the top', () => {
  // It lies below `main`, where the lowest video track would otherwise be taken for that of the
  // main film.
  const background = { ...S.makeTrack('video', 'Below'), role: 'bg' as const };
  S.project.tracks.splice(3, 0, background);
  S.knowAllTracks();
  appendMedia(film);
  appendMedia(photo);
  insertOverlayAt(photo, 1);
  insertOverlayAt(song, 1);
  expect([upper, main, background, sound].map(spans)).toEqual([
    [[1, 5]],
    [
      [0, 5],
      [5, 9],
    ],
    [],
    [],
  ]);
});

test('a track refuses what it cannot hold, and nothing changes', () => {
  const refusals: [MediaItem, TimelineTrack, TextKey][] = [
    [song, main, 'tl.dropAudioOnAudioTrack'],
    [film, sound, 'tl.dropVideoOnVideoTrack'],
    [photo, title, 'tl.textTrackNoMedia'],
    [film, upper, 'tl.trackLocked'],
  ];
  upper.locked = true;
  for (const [media, track, key] of refusals) {
    insertMedia(media, track, 0);
    expectNotice(key);
  }
  // A refusal comes before the edit begins, so not even an empty undo step is left.
  expect([S._undo, S.project.tracks.flatMap(spans)]).toEqual([[], []]);
});

test('where no track takes a file, it gets one of its own, and nothing moves', () => {
  fill(main, [0, 12]);
  fill(title, [9, 10]);
  // Each of the three states keeps a track from being chosen by itself.
  upper.hidden = main.locked = sound.muted = true;
  appendMedia(film);
  insertMediaAt(song, 3);
  // The film still goes behind the locked clip, at 12, because the end is then looked for on all
  // tracks of its kind. The song asks for room at 3, but on a track of its own it needs none, so
  // the title at 9 stays.
  expect(S.project.tracks.map(spans)).toEqual([[[9, 10]], [[12, 17]], [], [[0, 12]], [], [[3, 10]]]);
});
