import { beforeEach, expect, test } from 'vitest';
import { S } from './s';

beforeEach(() => {
  S._listeners = {};
  S.newProject();
});

test('selecting more keeps the order, each clip once, and clips that are gone are passed over', () => {
  const track = S.project.tracks[1];
  track.clips = [0, 5, 10].map((start) => S.makeClip(null, start, 5));
  const [a, b, c] = track.clips.map((clip) => clip.id) as [string, string, string];
  let told = 0;
  S.on('selection', () => told++);
  S.select([b, c]);
  S.select([a, b, a], true);
  expect(S.selection).toEqual([b, c, a]);
  track.clips.shift();
  expect(S.selectedClips().map(({ clip }) => clip.id)).toEqual([b, c]);
  expect(S.selectedClips()[0].track).toBe(track);
  expect(S.selection).toEqual([b, c, a]);
  S.select([]);
  expect([S.selection, told]).toEqual([[], 3]);
});
