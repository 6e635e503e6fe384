import { expect, test } from 'vitest';
import { film } from '../../../tests/films/film';
import { S } from '../../model/s';
import { layered } from '../../preview/kinds';
import { state } from '../state';
import { _beyondEnd, _missingInRange } from './missing';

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

test('clips that play beyond the end of their file are named, where the film shows that', () => {
  const { A, B, C, D } = film('video 0-5 5-9', 'audio 0-9', 'image 0-9');
  Object.assign(S.mediaById('video')!, { duration: 4, missing: false });
  Object.assign(S.mediaById('audio')!, { duration: 8.95, missing: false });
  for (const [name, clip] of Object.entries({ A, B, C, D })) clip.name = name;
  expect([_beyondEnd(0, 9), _beyondEnd(0, 4)]).toEqual([['A · 0:00'], []]);
  B.speed = 1.1;
  expect(_beyondEnd(0, 9)).toEqual(['A · 0:00', 'B · 0:05']);
  // Its own film begins with the fifth second of the file, which is gone.
  Object.assign(A, { reversed: true, reverse: { path: '/backwards', srcIn: 0, srcDur: 5 } });
  B.speed = 1;
  expect([_beyondEnd(0, 9), _beyondEnd(2, 9)]).toEqual([['A · 0:00'], []]);
  Object.assign(A, { reversed: false, freeze: true });
  expect(_beyondEnd(0, 9)).toEqual([]);
  // The film inside a widget may end before it.
  const inside = S.makeClip(S.mediaById('video')!, 0, 9);
  D.type = 'pwidget';
  layered.set('pwidget', { slotChildren: () => [inside] } as never);
  expect(_beyondEnd(0, 9)).toEqual([]);
});
