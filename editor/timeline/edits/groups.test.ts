import { expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _targets } from './groups';

test('without a usable selection, commands take the film under the playhead and nothing that lies over it', () => {
  S.newProject();
  const [text, upper, main, sound] = S.project.tracks;
  const add = (track: typeof text, more: Partial<Clip> = {}): Clip => {
    const clip = { ...S.makeClip(null, 4, 4), ...more };
    track.clips.push(clip);
    return clip;
  };
  const title = add(text);
  const [film, locked] = [add(main), add(sound)];
  add(upper, { _logo: true });
  add(main, { type: 'bg' });
  sound.locked = true;
  const targets = (playhead: number): Clip[] => {
    S.playhead = playhead;
    return _targets().map(({ clip }) => clip);
  };
  expect([targets(4), targets(5), targets(8)]).toEqual([[], [film], []]);
  S.select([locked.id]);
  expect(targets(5)).toEqual([film]);
  S.select([locked.id, title.id]);
  expect(targets(5)).toEqual([title]);
});
