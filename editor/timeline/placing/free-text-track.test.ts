import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { ClipType, TimelineTrack, TrackType } from '../../model/types';
import { freeTextTrack, newTopTextTrack, textTrackFor } from './free-text-track';

/** Each track holds a clip from second 8 to 10. */
function trackOf(type: TrackType, changes: Partial<TimelineTrack> = {}): TimelineTrack {
  return { ...S.makeTrack(type, type), clips: [S.makeClip(null, 8, 2)], ...changes };
}

beforeEach(() => S.newProject());

test('titles land on a text track that is seen in front of the film', () => {
  const [locked, , upper, lower] = (S.project.tracks = [
    trackOf('text', { locked: true }),
    trackOf('text', { hidden: true }),
    trackOf('text'),
    trackOf('text', { clips: [] }),
    trackOf('video'),
    trackOf('text', { clips: [] }),
  ]);

  expect(freeTextTrack(10, 4)).toBe(upper);
  expect(freeTextTrack(4, 4)).toBe(upper);
  expect(freeTextTrack(9, 4)).toBe(lower);
  expect(freeTextTrack(10, 4, [upper])).toBe(lower);
  expect(freeTextTrack(9, 4, [lower])).toBeNull();

  const [second, first] = S.edit(() => [newTopTextTrack(), newTopTextTrack('Censor')]);
  expect(S.project.tracks.slice(0, 3)).toEqual([first, second, locked]);
  expect(first.name).toBe('Censor');
});

test.each<[other: ClipType, inFront: ClipType, anywhere: ClipType]>([
  ['shape', 'text', 'shape'],
  ['censor', 'shape', 'censor'],
])(
  'of the time of a %s, a new %s lies in front of it, a %s where there is room',
  (other, inFront, anywhere) => {
    const [above, , below] = (S.project.tracks = [
      trackOf('text'),
      trackOf('text', { clips: [{ ...S.makeClip(null, 4, 8), type: other }] }),
      trackOf('text', { clips: [] }),
      trackOf('video'),
    ]);
    const trackFor = (type: ClipType, start: number) => textTrackFor({ ...S.makeClip(null, start, 2), type });
    expect([trackFor(inFront, 5), trackFor(anywhere, 9), trackFor(inFront, 12)]).toEqual([
      above,
      below,
      above,
    ]);
    const added = S.edit(() => trackFor(inFront, 9));
    expect(added).toBe(S.project.tracks[0]);
    expect(S.project.tracks[1]).toBe(above);
  },
);
