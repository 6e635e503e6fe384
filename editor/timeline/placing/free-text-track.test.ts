import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { TimelineTrack, TrackType } from '../../model/types';
import { freeTextTrack, newTopTextTrack } from './free-text-track';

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
