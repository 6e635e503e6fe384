import { expect, test } from 'vitest';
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
