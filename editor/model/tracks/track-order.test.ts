/*
 * Checks where `reorderTracks` puts new tracks, and that placed ones keep their order within their
 * group. Each case is a string with one letter per track, top row first; it is turned into tracks,
 * reordered and read back from their names.
 */
import { beforeEach, expect, test } from 'vitest';
import { S } from '../s';
import type { TimelineTrack, TrackType } from '../types';

const TYPES: Record<string, TrackType> = { T: 'text', t: 'text', A: 'audio', a: 'audio' };

/** Capital letters are placed tracks, small ones are new: T text, V, P, Q video, B background, A sound. */
function ordered(letters: string): string {
  S.project.tracks = [...letters].map((name) => {
    const track: TimelineTrack = S.makeTrack(TYPES[name] ?? 'video', name);
    if (name.toUpperCase() === 'B') track.role = 'bg';
    if (name === name.toUpperCase()) S.knowTrack(track);
    return track;
  });
  S.reorderTracks();
  const result = S.project.tracks.map((track) => track.name).join('');
  // The first pass has made every track known, so a second one must change nothing.
  S.reorderTracks();
  expect(S.project.tracks.map((track) => track.name).join('')).toBe(result);
  return result;
}

beforeEach(() => S.newProject());

// In "PxyQ" both new tracks have P as the nearest placed track above. x is inserted right below P,
// then y at the same spot, which pushes x down: "PyxQ".
test.each([
  ['a picture track added at the bottom', 'TVBAn', 'TVnBA'],
  ['a picture track added at the top', 'nTVBA', 'TnVBA'],
  ['a text track added at the bottom', 'TVBAt', 'TtVBA'],
  ['a text track added at the top', 'tTVBA', 'tTVBA'],
  ['a background added at the bottom', 'TVAb', 'TVbA'],
  ['a background added at the top', 'bTVA', 'TVbA'],
  ['sound added at the top, before other sound', 'aVA', 'VaA'],
  ['sound added at the bottom', 'VAa', 'VAa'],
  ['placed tracks in foreign groups', 'AVT', 'VTA'],
  ['new tracks between placed ones, the later one above', 'PxyQ', 'PyxQ'],
  ['several at the top and the bottom', 'mntVxy', 'tmnVxy'],
  ['a project of new tracks only', 'tnmab', 'tnmba'],
])('%s: %s becomes %s', (_, before, after) => expect(ordered(before)).toBe(after));

test('backgrounds of old projects are known by their name', () => {
  const [, upper] = S.project.tracks;
  // The name is enough for `isBgTrack`, so the track falls into group 1 and sinks from index 1 to
  // 2.
  upper.name = 'Tło';
  S.reorderTracks();
  expect(S.project.tracks.indexOf(upper)).toBe(2);
});
