import { beforeEach, expect, test } from 'vitest';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { lostTimes } from './lost';
import { piecesOf } from './pieces';
import type { Sample } from './types';

const media = { id: 'film', type: 'video', path: '/film.mp4' } as MediaItem;

beforeEach(() => {
  S.newProject();
  S.media = [media];
});

/** A look each half second; "x" where the object wasn't seen, "|" at a cut, ":" where the film runs on behind it. */
test.each([
  ['behind a tree', 'ooxoo', []],
  ['hidden for long', 'ooxxxoo', [[1, 2.5]]],
  ['gone for good', 'ooooxxx', [[2, 3]]],
  ['from a cut on', 'oo|xoo', [[1, 1.5]]],
  ['up to a cut', 'oox|oo', [[1, 1.5]]],
  ['behind a tree at a mere cut', 'oo:xoo', []],
])('the user is told when the object wasn’t followed: %s', (_, looks, expected) => {
  const parts = looks.split(/[|:]/).map((part) => part.length / 2);
  const clips = parts.map((length, i) => S.makeClip(media, i * parts[0], length));
  if (looks.includes(':')) clips[1].in = parts[0];
  const all = [...looks.replace(/[|:]/, '')];
  const follower = S.makeClip(null, 0, (all.length - 1) / 2);
  const track = S.project.tracks.find(({ type }) => type === 'video')!;
  track.clips = clips;
  const pieces = piecesOf(follower, { clip: clips[0], media, w: 960, h: 540 });
  const samples = all.map((look, i): Sample => {
    const film = pieces.findLast(({ from }) => from <= i / 2)!.film;
    return { film, t: i / 2, cx: 0, cy: 0, scale: 1, isWeak: look === 'x' };
  });
  expect(lostTimes(follower, pieces, samples).map(({ from, to }) => [from, to])).toEqual(expected);
});
