import { expect, test } from 'vitest';
import { film } from '../../../tests/films/film';
import { S } from '../s';

test('clips inside compound clips are walked but not found as clips of a track', () => {
  S.newProject();
  const compound = S.makeClip(null, 2, 3);
  const child = S.makeClip({ id: 'm', type: 'video' }, 0, 60);
  compound.children = [child];
  const sound = S.project.tracks.at(-1)!;
  Object.assign(sound, { muted: true, clips: [compound] });
  expect([...S.everyClip()]).toEqual([compound, child]);
  expect(S.findClip(child.id)).toBeNull();
  expect(S.findClip(compound.id)).toEqual({ clip: compound, track: sound });
  expect(S.totalDuration()).toBe(5);
});

test.each([
  ['a title a frame longer than the film', ['text 0-10.033', 'video 0-10'], 10],
  ['a song a little longer than the film', ['video 0-10', 'audio 0-10.02'], 10],
  ['a song that plays on', ['video 0-10', 'audio 0-10.1'], 10.1],
  ['a film that begins within the last frame', ['video 0-10 10-10.03'], 10.03],
  ['an empty project', ['video'], 0],
])('%s: the last frame shows all pictures', (_what, rows, end) => {
  film(...rows);
  expect(S.pictureEnd()).toBeCloseTo(end);
});
