import { expect, test, vi } from 'vitest';
import { film, selectClips, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { duplicateSelected } from './clipboard';
import { deleteSelected } from './commands';
import { detachAudio } from './detach';
import { freezeFrame } from '../cutting/freeze';
import { _targets } from './groups';
import { moveLayer } from './layers';
import { splitAtPlayhead, trimToPlayhead } from '../cutting/at-playhead';

test('without a selection, commands take the film under the playhead and nothing that lies over it', () => {
  S.newProject();
  const [text, upper, main, sound] = S.project.tracks;
  const add = (track: typeof text, more: Partial<Clip> = {}): Clip => {
    const clip = { ...S.makeClip(null, 4, 4), ...more };
    track.clips.push(clip);
    return clip;
  };
  const title = add(text);
  const [video, locked] = [add(main), add(sound)];
  add(upper, { _logo: true });
  add(main, { type: 'bg' });
  sound.locked = true;
  const targets = (playhead: number): Clip[] => {
    S.playhead = playhead;
    return _targets().map(({ clip }) => clip);
  };
  expect([targets(4), targets(5), targets(8)]).toEqual([[], [video], []]);
  S.select([locked.id]);
  expect(targets(5)).toEqual([]);
  S.select([locked.id, title.id]);
  expect(targets(5)).toEqual([title]);
});

test.each(
  Object.entries({
    splitAtPlayhead,
    trimToPlayhead: () => trimToPlayhead('L'),
    freezeFrame,
    detachAudio,
    deleteSelected,
    duplicateSelected,
    moveLayer: () => moveLayer(-1),
  }),
)('%s says that the selected clips are locked, and touches no others', (_name, command) => {
  const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
  const before = ['video 0-9', 'video 0-9', 'audio'];
  selectClips(film(...before).A);
  S.project.tracks[0].locked = true;
  S.playhead = 5;
  command();
  expect([written(), S._undo.length]).toEqual([before, 0]);
  expect(toast).toHaveBeenLastCalledWith(expect.stringMatching(/^The track is locked/));
});
