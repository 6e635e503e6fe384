import { expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import { freezeFrame } from './freeze';

vi.spyOn(U, 'toast').mockImplementation(() => {});

test('a frozen frame pushes the rest of its track, and looks as the clip did at that moment', () => {
  const { A, B } = film('video 2-10', 'video 2-10 10-14 20-25', 'audio 4-9');
  A.mediaId = 'image';
  Object.assign(B, { in: 1, transition: { type: 'dissolve', duration: 1 } });
  B.kf = {
    x: [
      { t: 0, v: 0, e: 'linear' },
      { t: 10, v: 100 },
    ],
    maskCx: [{ t: 0, v: 0.25 }],
  };
  B.fx = { type: 'kenburns', intensity: 1 };
  S.playhead = 5;
  freezeFrame();
  expect(written()).toEqual(['video 2-10', 'video 2-5 5-7 7-12 12-16 22-27', 'audio 4-9']);
  const [, still, right] = S.project.tracks[1].clips;
  expect(S.selection).toEqual([still.id]);
  expect(still).toMatchObject({ freeze: true, in: 4, mask: { cx: 0.25 }, kf: {}, fx: { type: 'none' } });
  expect(still.transform).toMatchObject({ x: 30 - 45, y: -25, scale: 1.28 });
  expect(still.transition.type).toBe('none');
  expect(right).toMatchObject({ freeze: false, in: 4, transition: { type: 'dissolve' } });
});
