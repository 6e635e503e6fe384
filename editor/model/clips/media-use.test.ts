import { beforeEach, expect, test } from 'vitest';
import { S } from '../s';

beforeEach(() => {
  S.newProject();
  S.mediaUsers.length = 0;
});

test('media count as used on every track, inside compound clips and by widgets', () => {
  const clip = (id: string) => S.makeClip({ id, type: 'video' }, 0, 1);
  const widget = S.makeClip(null, 0, 1);
  const inner = { ...clip('inner'), children: [clip('deep'), widget] };
  S.project.tracks[1].clips = [{ ...S.makeClip(null, 0, 1), children: [inner] }];
  S.project.tracks[3].clips = [clip('plain')];
  S.mediaUsers.push((used) => (used === widget ? ['picture'] : []));
  expect([...S.usedMedia()].toSorted()).toEqual(['deep', 'inner', 'picture', 'plain']);
});
