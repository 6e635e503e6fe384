/*
 * Follows two clips through cuts, undo, removal, duplication, a compound and detached sound, and
 * checks along the way what the function from `watchCuts` answers. The steps build on each other,
 * so their order matters.
 */
import { expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _splitClipAt } from '../cutting/cut';
import { duplicateSelected } from '../edits/clipboard';
import { Compound } from '../edits/compound';
import { detachAudio } from '../edits/detach';
import { watchCuts } from './pieces';
import { removeClip } from './track-clips';

vi.spyOn(U, 'toast').mockImplementation(() => {});

const cut = (clip: Clip, time: number): Clip =>
  S.edit(() => _splitClipAt(clip, S.findClip(clip.id)!.track, time));

test('what has become of clips is known after cuts, undone ones too, but not of copies and of earlier pieces', () => {
  const { A, B } = film('video 0-9 9-12');
  // Cut before the watch begins, so the piece from 6 to 9 is a clip of its own and is missing from
  // the answers below.
  const earlier = cut(A, 6);
  const pieces = watchCuts([A, B]);
  const now = (): string[] =>
    [...pieces()].map(([clip, id]) => `${clip.start} ${clip.type} of ${id === A.id ? 'A' : 'B'}`);
  const [second, third] = [cut(A, 2), cut(A, 1)];
  expect(now()).toEqual(['0 video of A', '1 video of A', '2 video of A', '9 video of B']);
  S.undo();
  expect(now()).toEqual(['0 video of A', '2 video of A', '9 video of B']);
  S.redo();
  S.edit(() => [A, third].forEach(({ id }) => removeClip(S.findClip(id)!)));
  S.select([second.id, earlier.id]);
  duplicateSelected();
  // The copies last 4 and 3 seconds and move B from 9 to 16, but aren't listed themselves.
  expect(now()).toEqual(['2 video of A', '16 video of B']);
  S.select([second.id]);
  Compound.convertSelected();
  Compound.explode(S.selectedClips()[0]);
  detachAudio();
  // The detached sound is a new clip, yet it is known as a piece too.
  expect([...pieces().keys()].map(({ audioOnly, start }) => [start, !!audioOnly])).toEqual([
    [2, false],
    [16, false],
    [2, true],
  ]);
});
