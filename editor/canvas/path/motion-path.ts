// The way that a clip's middle takes between its position keys.
import { KF } from '../../model/keyframes';
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import type { ClipBox } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import { leadersOf } from '../moving/leaders';
import type { Point } from '../types';
import { _kfBarState, _posTimes } from './key-times';

/** Points of the line from one key to the next. */
const SAMPLES = 14;
/** A clip that was tracked has a key in every frame: these are joined by straight lines. */
const MANY_KEYS = 50;

export interface KeyPoint extends Point {
  /** In the clip's own seconds. */
  t: number;
  /** The playhead stands on it. */
  cur: boolean;
}

export interface MotionPath {
  pts: KeyPoint[];
  /** Easing and the movement of a followed clip are worked in; empty for a single key. */
  line: Point[];
}

/** As the clip's `transform` counts. */
interface Way {
  keys: (Point & { t: number })[];
  line: Point[];
}

/** Worked out once: it's drawn with every frame, and looked at with every movement of the mouse. */
const ways = new WeakMap<Clip, { key: string; way: Way }>();

function wayOf(clip: Clip): Way {
  const moving = [clip, ...leadersOf(clip)].map(({ start, duration, kf, transform: { x, y } }) => [
    [start, duration, x, y],
    [kf.x, kf.y],
  ]);
  const key = JSON.stringify([KF.TOL, moving]);
  const known = ways.get(clip);
  if (known?.key === key) return known.way;
  const way = workOut(clip);
  ways.set(clip, { key, way });
  return way;
}

function workOut(clip: Clip): Way {
  const at = (t: number): Point => {
    const { x, y } = Preview.transformAt(clip, clip.start + t);
    return { x, y };
  };
  const times = _posTimes(clip);
  const samples = times.length > MANY_KEYS ? 1 : SAMPLES;
  const line = times.slice(1).flatMap((end, i) => {
    const start = times[i];
    return Array.from({ length: samples }, (_, n) => at(start + ((end - start) * n) / samples));
  });
  if (line.length > 0) line.push(at(times.at(-1)!));
  return { keys: times.map((t) => ({ t, ...at(t) })), line };
}

/** `time` is that of the box. Null without position keys. */
export function _motionPath(clip: Clip, time: number, box: ClipBox): MotionPath | null {
  const { keys, line } = wayOf(clip);
  if (keys.length === 0) return null;
  // What the box adds to the position, like a title's own place, goes for the whole way.
  const now = Preview.transformAt(clip, time);
  const inFrame = ({ x, y }: Point): Point => ({ x: box.cx - now.x + x, y: box.cy - now.y + y });
  const { here } = _kfBarState(clip, keyTime());
  return {
    pts: keys.map((key) => ({ t: key.t, cur: key.t === here, ...inFrame(key) })),
    line: line.map(inFrame),
  };
}
