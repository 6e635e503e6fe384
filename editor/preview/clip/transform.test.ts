import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { transformAt } from './transform';

/** A clip on the timeline that moves from x = 0 to 200 in its four seconds. */
function mover(start: number, follow: string | null = null): Clip {
  const clip = { ...S.makeClip(null, start, 4), follow };
  clip.kf.x = [
    { t: 0, v: 0, e: 'linear' },
    { t: 4, v: 200 },
  ];
  S.project.tracks[0].clips.push(clip);
  return clip;
}

const xs = (clip: Clip, ...times: number[]) => times.map((time) => transformAt(clip, time).x);

beforeEach(() => S.newProject());

test('what a clip does not say is neutral, and 0 is a value', () => {
  const clip = S.makeClip(null, 0, 1);
  clip.transform = { scale: 0, opacity: 0 } as Clip['transform'];
  const neutral = { x: 0, y: 0, scale: 0, scaleX: 1, scaleY: 1, rotation: 0, opacity: 0 };
  expect(transformAt(clip, 0)).toEqual(neutral);
  clip.kf.y = [{ t: 0, v: 5 }];
  expect(transformAt(clip, 0)).toEqual({ ...neutral, y: 5 });
});

test('a follower moves by what its leader has moved since the follower began, within the leader’s span', () => {
  const leader = mover(10);
  const follower = S.makeClip(null, 11, 9);
  follower.follow = leader.id;
  follower.transform.x = 7;
  leader.transform.rotation = 90;
  expect(xs(follower, 11, 12, 14, 18)).toEqual([7, 57, 157, 157]);
  expect(transformAt(follower, 12).rotation).toBe(0);
  follower.follow = 'gone';
  expect(xs(follower, 12)).toEqual([7]);
});

test('a chain moves the last by three clips before it, and a circle ends', () => {
  const chain = [mover(0)];
  for (let i = 0; i < 4; i++) chain.push(mover(0, chain[i].id));
  expect(chain.map((clip) => transformAt(clip, 1).x)).toEqual([50, 100, 150, 200, 200]);
  chain[0].follow = chain[1].id;
  expect(xs(chain[0], 1)).toEqual([200]);
});
