import { expect, test, vi } from 'vitest';
import { film, selectClips, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { freezeFrame } from '../cutting/freeze';
import { removeGaps } from '../cutting/gaps';
import { snapToPrevious } from '../edits/commands';
import { holdCensors } from './censors';
import { insertMediaAt } from './place';

vi.spyOn(U, 'toast').mockImplementation(() => {});

/** The first clip hides something that goes 10 pixels a second to the right. */
function censored(...rows: string[]): Record<string, Clip> {
  const clips = film(...rows);
  Object.assign(clips.A, { type: 'censor', mediaId: null });
  clips.A.kf.x = [0, 4, 8, 20].map((t) => ({ t, v: 10 * (clips.A.start + t), e: 'linear' }));
  return clips;
}

/** Where the censors of the first track are at these times of the film. */
const placesAt = (...times: number[]): number[] =>
  times.map((time) => {
    const clip = S.project.tracks[0].clips.find(
      ({ start, duration }) => start <= time && time < start + duration,
    )!;
    return Math.round(KF.value(clip, 'x', time - clip.start, Number.NaN));
  });

test.each([
  ['on its track', () => removeGaps(S.project.tracks[1])],
  ['on all tracks', () => removeGaps()],
  ['by hand', () => snapToPrevious(S.project.tracks[1].clips[1], S.project.tracks[1])],
])('a censor stays on what it hides when a gap of the film is closed %s', (_how, close) => {
  censored('text 0-20', 'video 0-5 7-20', 'audio');
  close();
  expect(written()).toEqual(['text 0-18', 'video 0-5 5-18', 'audio']);
  expect(placesAt(1, 4.99, 5.01, 12)).toEqual([10, 50, 70, 140]);
  expect(S._undo).toHaveLength(1);
});

test('a censor is cut where other film comes between, and covers a frozen picture', () => {
  censored('text 1-19', 'video 0-20', 'audio');
  insertMediaAt(S.mediaById('image')!, 6);
  expect(written()).toEqual(['text 1-6 10-23', 'video 0-6 6-10 10-24', 'audio']);
  expect(placesAt(5, 11)).toEqual([50, 70]);

  const { B } = censored('text 1-19', 'video 0-20', 'audio');
  S.playhead = 6;
  selectClips(B);
  freezeFrame();
  expect(written()).toEqual(['text 1-21', 'video 0-6 6-8 8-22', 'audio']);
  expect(placesAt(5, 6, 7.9, 9)).toEqual([50, 60, 60, 70]);
});

test('a censor keeps pace with a film that gets another speed', () => {
  const { B } = censored('text 0-20', 'video 0-5 5-20', 'audio');
  S.beginChange();
  const takeCensors = holdCensors();
  Object.assign(B, { speed: 0.5, duration: 10 });
  takeCensors();
  S.commitAfter();
  expect(written()).toEqual(['text 0-25', 'video 0-10 10-25', 'audio']);
  expect(placesAt(2, 9.9, 10.1, 15)).toEqual([10, 50, 51, 100]);
});

test('a censor whose place on its track is taken goes to another', () => {
  censored('text 7-10 2-6', 'video 0-1 6-20', 'audio');
  removeGaps(S.project.tracks[1]);
  expect(written()).toEqual(['text 2-5', 'text 2-6', 'video 0-1 1-15', 'audio']);
});
