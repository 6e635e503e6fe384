import { expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import { state } from '../state';
import { _missingInRange, lookForFiles } from './missing';

test('each missing file is named once, wherever it is used', () => {
  const { A, B } = film('video 0-2 2-4', 'audio 0-4');
  for (const id of ['video', 'audio', 'image'])
    Object.assign(S.mediaById(id)!, {
      missing: true,
      name: id === 'image' ? '' : id,
      path: `/films/${id}.x`,
    });
  S.project.tracks[0].hidden = true;
  Object.assign(B, { type: 'compound', mediaId: null, children: [S.makeClip(S.mediaById('image')!, 0, 2)] });
  expect(_missingInRange(0, 4)).toEqual(['video', 'image.x', 'audio']);
  expect(_missingInRange(2, 4)).toEqual(['image.x', 'audio']);
  S.mediaUsers.push(({ mediaId }) => (mediaId === 'image' ? ['video'] : []));
  expect(_missingInRange(2, 4)).toEqual(['image.x', 'video', 'audio']);
  S.mediaUsers.length = 0;
  state._filmless.add(A.id);
  A.name = 'Backwards';
  expect(_missingInRange(0, 2)).toEqual(['video', 'audio', 'Backwards']);
});

test('files that went or came back while the project was open are noticed', async () => {
  film('video 0-4', 'audio 0-4', 'image 0-4');
  for (const item of S.media) Object.assign(item, { name: item.id, path: `/${item.id}` });
  Object.assign(S.mediaById('image')!, { missing: true });
  // Its picture is there, its sound isn't.
  Object.assign(S.mediaById('video')!, { playPath: '/converted' });
  vi.spyOn(zx, 'fileExists').mockImplementation(async (path) => path === '/image' || path === '/converted');
  const revive = vi.spyOn(Media, 'entryOf').mockImplementation(async (path) => {
    const item = S.media.find((other) => other.path === path)!;
    return Object.assign(item, { missing: false });
  });
  await lookForFiles(0, 4);
  expect(_missingInRange(0, 4)).toEqual(['video', 'audio']);
  expect(revive.mock.calls).toEqual([['/image']]);
});
