import { expect, test, vi } from 'vitest';
import { film, selectClips, selected, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { splitAtPlayhead, trimToPlayhead } from './at-playhead';
import { glueSelected } from './glue';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';

test('a split cuts film and sound under the playhead, not the title', () => {
  film('text 8-16', 'video 10-20', 'audio 10-20');
  S.playhead = 12;
  splitAtPlayhead();
  expect(written()).toEqual(['text 8-16', 'video 10-12 12-20', 'audio 10-12 12-20']);
  expect(selected()).toEqual(['12-20', '12-20']);
  expect([told(), S._undo.length]).toEqual(['Split 2 clips ✂', 1]);
});

test('a cut divides a group, and glue joins it again', async () => {
  const { A, B, C, D } = film('text 8-16 17-18', 'video 10-20', 'audio 10-20.01');
  const all = [A, B, C, D];
  for (const clip of all) clip.groupId = 'g';
  const groups = (): string[] => {
    const clips = S.project.tracks.flatMap((track) => track.clips);
    const ids = [...new Set(clips.map(({ groupId }) => groupId))];
    return ids.map((id) =>
      clips
        .filter(({ groupId }) => groupId === id)
        .map(({ start }) => start)
        .join(' '),
    );
  };
  const cutAt = (time: number, ...clips: Clip[]): void => {
    S.playhead = time;
    selectClips(...clips);
    splitAtPlayhead();
  };
  cutAt(15);
  cutAt(12);
  expect(groups()).toEqual(['8 10 10', '17 15 15', '12 12']);
  selectClips(...S.project.tracks.slice(1).flatMap(({ clips }) => clips));
  await glueSelected();
  expect(groups()).toEqual(['8 17 10 10']);
  cutAt(12, C);
  expect(groups()).toEqual(['8 17 10 12 10']);
});

test('a trim moves no other clip, and keeps the rest of the material in place', () => {
  const { A } = film('video 10-20 20-22', 'audio');
  Object.assign(A, { in: 5, speed: 2, kf: { x: [{ t: 5, v: 1 }] } });
  S.playhead = 12;
  trimToPlayhead('L');
  expect(A).toMatchObject({ in: 9, kf: { x: [{ t: 0 }, { t: 3, v: 1 }] } });
  S.playhead = 15;
  trimToPlayhead('R');
  expect(written()[0]).toBe('video 12-15 20-22');
  A.freeze = true;
  S.playhead = 13;
  trimToPlayhead('L');
  expect([A.start, A.in]).toEqual([13, 9]);
});
