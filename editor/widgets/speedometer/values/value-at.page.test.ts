/*
 * Lays film clips on the timeline and asks a speedometer for its value there, so the way from
 * timeline second to clip, to file second, to sample is tested as a whole. The samples equal the
 * film's seconds, which lets each expected value be read as the moment of the film that is shown.
 * The last test leaves the readings out and uses keyframes.
 */
import { beforeEach, expect, test } from 'vitest';
import { mediaSecond } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { makeTextData } from '../../../text/record';
import type { WidgetClip } from '../../core/types';
import { newReading } from '../region/region';
import { defaults } from '../settings';
import { _targetAt, _variant } from './film-clips';
import { valueAt } from './value-at';

const film = { id: 'film', type: 'video' } as MediaItem;

/** The value is the film's second. */
const read = () => ({
  ...newReading({ mediaId: 'film', variant: '' }, { x: 0, y: 0, w: 1, h: 1, rot: 0 }),
  segs: [{ t0: 0, dt: 1, v: Array.from({ length: 60 }, (_, i) => i) }],
});

/**
 * Smoothing is off unless a test turns it on, so a value comes from a single moment and not from a
 * mean.
 */
function speedo(settings: object): WidgetClip {
  const widget = { kind: 'speedo', ...defaults(), smooth: 0, ...settings };
  return { ...S.makeClip(null, 0, 60), text: { ...makeTextData({}), widget } };
}

/**
 * Replaces all tracks, so what an earlier call laid is gone.
 */
function lay(...tracks: Clip[][]): void {
  S.project.tracks = tracks.map((clips) => ({ ...S.makeTrack('video', ''), clips }));
}

beforeEach(() => {
  S.newProject();
  S.media = [film];
});

test('the needle follows the film wherever it lies', () => {
  const clip = speedo({ read: read() });
  lay([{ ...S.makeClip(film, 10, 5), in: 20, speed: 2 }]);
  // Two seconds into the clip at double speed is 20 + 2 * 2 = 24; at 3 the clip hasn't begun.
  expect([12, 3].map((t) => valueAt(clip, t))).toEqual([24, null]);
  lay([{ ...S.makeClip(film, 10, 5), in: 20, freeze: true }]);
  expect(valueAt(clip, 12)).toBe(20);
  const inside = { ...S.makeClip(film, 3, 10), in: 5 };
  lay([{ ...S.makeClip(null, 20, 6), type: 'compound', in: 1, speed: 2, children: [inside] }]);
  // Two seconds into the compound clip, its inside stands at 1 + 2 * 2 = 5. The child began there
  // at 3 with its own second 5, so it shows 5 + 2 = 7.
  expect(valueAt(clip, 22)).toBe(7);
  S.project.tracks[0].hidden = true;
  expect(valueAt(clip, 22)).toBeNull();
});

const back = { reversed: true, reverse: { path: 'r.mp4', srcIn: 10, srcDur: 10 } };
/**
 * The seconds of a working file count from its `srcIn`: with 12.5, a clip at its second 1.5 shows
 * the film's 14th. In the reversed file they run down from 20, so its second 6 is the 14th too.
 */
const steady = (srcIn: number) => ({ stabilized: true, stab: { path: 's.mp4', srcIn, srcDur: 8 } });
const clipWith = (changes: object): Clip => ({ ...S.makeClip(film, 0, 5), ...changes });

test('the needle goes on when the film is stabilised, turned round or back again', () => {
  // At their first second all show the film's 14th.
  const clips = [
    clipWith({ in: 13 }),
    clipWith({ in: 0.5, ...steady(12.5) }),
    clipWith({ in: 5, ...back }),
    clipWith({ in: 3, ...steady(2), ...back }),
  ];
  const files = clips.map(_variant);
  expect(files).toEqual([
    '',
    'stab:@12.500+8.000',
    'rev@10.000+10.000',
    'stab:rev@2.000+8.000@10.000+10.000',
  ]);
  for (const [i, variant] of files.entries()) {
    // Each file's samples hold the film's second that it shows, so a reading made in one file must
    // give the same values under the other clips.
    const v = Array.from({ length: 20 }, (_, second) => mediaSecond(clips[i], second));
    const clip = speedo({ read: { ...read(), variant, segs: [{ t0: 0, dt: 1, v }] } });
    const shown = clips.map((one) => (lay([one]), [1, 2].map((t) => valueAt(clip, t))));
    expect(shown, variant).toEqual([
      [14, 15],
      [14, 15],
      [14, 13],
      [14, 13],
    ]);
  }
});

test('old projects don’t tell which part of a film was read', () => {
  // The clip's name is cut at its first '@' before the comparison, which leaves 'stab:' here and
  // '' for the plain clip below.
  lay([clipWith(steady(0))]);
  expect(_targetAt({ mediaId: 'film', variant: 'stab:' }, 1)).not.toBeNull();
  lay([clipWith({})]);
  expect(_targetAt({ mediaId: 'film', variant: 'stab:' }, 1)).toBeNull();
});

test('without readings the needle moves between keys', () => {
  const clip = speedo({ manual: 30 });
  expect(valueAt(clip, 5)).toBe(30);
  clip.kf = { gauge: [0, 100, 100, 50].map((v, t) => ({ t, v })) };
  expect(valueAt(clip, 1.5)).toBe(100);
  clip.text.widget.smooth = 1;
  // The mean reaches from 0.5 to 1.5, and its samples before the key at 1 are still on their way
  // up to 100.
  expect(valueAt(clip, 1)).toBeLessThan(100);
});
