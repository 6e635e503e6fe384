// The clips that move together, each by keys of its own.
import { clamp } from '../../base/values/numbers';
import { isActive } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import { constantOf, readProp, writeProp } from '../../model/prop-access';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import { _posTimes } from '../path/key-times';
import type { Point } from '../types';
import { leadersOf } from './leaders';

/** The other selected clips in the frame that can be moved. */
export const othersAt = (main: Clip, time: number): Clip[] =>
  S.selectedClips()
    .filter(({ track }) => isSeen(track) && !track.locked)
    .map(({ clip }) => clip)
    .filter((clip) => clip !== main && clip.type !== 'bg' && isActive(clip, time));

/** What moves together, without clips that follow another one of them: it carries them along. */
export function _grupaRuchu(main: Clip, time: number, keepMain = false): Clip[] {
  const clips = [main, ...othersAt(main, time)];
  const isCarried = (clip: Clip): boolean => leadersOf(clip).some((leader) => clips.includes(leader));
  return clips.filter((clip) => (keepMain && clip === main) || !isCarried(clip));
}

/** A clip as it was grabbed. */
interface Member extends Point {
  clip: Clip;
  /** The way that it has come by following another one, which is no part of its own position. */
  carried: Point;
}

function carriedAt(clip: Clip, time: number): Point {
  const { x, y } = Preview.transformAt(clip, time);
  return { x: x - readProp(clip, 'x', time), y: y - readProp(clip, 'y', time) };
}

/** Leaders before those who follow them. */
export const grab = (main: Clip, time: number): Member[] =>
  [main, ...othersAt(main, time)]
    .sort((a, b) => leadersOf(a).length - leadersOf(b).length)
    .map((clip) => ({
      clip,
      x: readProp(clip, 'x', time),
      y: readProp(clip, 'y', time),
      carried: carriedAt(clip, time),
    }));

/** Followers only get what their leaders don't pass on: that's a movement by keys, not another place. */
export function _przesunGrupe(members: Member[], dx: number, dy: number, time: number): void {
  for (const { clip, x, y, carried } of members) {
    const now = carriedAt(clip, time);
    writeProp(clip, 'x', x + dx - (now.x - carried.x), time);
    writeProp(clip, 'y', y + dy - (now.y - carried.y), time);
  }
}

/** Where the main clip has keys, those without any get some too: then all move on parallel paths. */
export function _zasiejKlatki(group: Clip[], main: Clip): void {
  const times = _posTimes(main);
  for (const clip of group) {
    if (clip === main || KF.has(clip, 'x') || KF.has(clip, 'y')) continue;
    for (const time of times) {
      const local = main.start + time - clip.start;
      if (local < -KF.TOL || local > clip.duration + KF.TOL) continue;
      for (const axis of ['x', 'y'] as const)
        KF.set(clip, axis, clamp(local, 0, clip.duration), constantOf(clip, axis));
    }
  }
}
