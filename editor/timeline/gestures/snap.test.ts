import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import { _snapClip, _snapPlayhead, _snapPoints, _snapVal } from './snap';
import { state } from '../state';

const put = (start: number, duration: number) => {
  const clip = S.makeClip(null, start, duration);
  S.project.tracks[0].clips.push(clip);
  return clip;
};

beforeEach(() => {
  S.newProject();
  Object.assign(state, { pxPerSec: 40, snap: true });
  S.playhead = 7;
});

test('clips snap with either edge, to the nearest point within 8 pixels', () => {
  const moved = put(2, 3);
  put(10, 4);
  const points = _snapPoints(moved);
  expect(points).toEqual([0, 7, 10, 14]);
  // The end meets the other clip's start from 0.15 s away, not from 0.25 s.
  expect(_snapClip(6.85, 3, points)).toBe(7);
  expect(_snapClip(7.25, 3, points)).toBe(7.25);
  expect(_snapClip(8.85, 1, points)).toBe(9);
  expect(_snapClip(-0.1, 3, points)).toBe(0);
  expect(_snapVal(13.9, points)).toBe(14);
  expect(_snapVal(13.7, points)).toBe(13.7);
  state.pxPerSec = 10;
  expect(_snapVal(13.7, points)).toBe(14);
});

test('the playhead snaps to edges, else to whole frames; never to itself', () => {
  put(10, 4.01);
  expect(_snapPlayhead(13.9, false)).toBe(14.01);
  expect(_snapPlayhead(13.99, true)).toBe(14);
  expect(_snapPlayhead(7.05, false)).toBeCloseTo(7 + 2 / 30, 10);
  state.snap = false;
  expect(_snapPlayhead(10.02, false)).toBeCloseTo(10 + 1 / 30, 10);
  expect([_snapPoints(null), _snapVal(10.1, [10])]).toEqual([[], 10.1]);
});
