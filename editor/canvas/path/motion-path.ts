// The way that a clip's middle takes between its position keys.
import type { Clip } from '../../model/types';
import { editTime } from '../../panels/kit/gesture';
import type { ClipBox } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import type { Point } from '../types';
import { _kfBarState } from './key-times';

const SAMPLES = 14;
/** A clip that was tracked has a key in every frame; straight lines between these are enough. */
const MOST_SAMPLES = 700;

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

/** `time` is that of the box. Null without position keys. */
export function _motionPath(clip: Clip, time: number, box: ClipBox): MotionPath | null {
  const { times, here } = _kfBarState(clip, editTime());
  if (times.length === 0) return null;
  const now = Preview.transformAt(clip, time);
  const at = (t: number): Point => {
    const { x, y } = Preview.transformAt(clip, clip.start + t);
    // What the box adds to the position, like a title's own place, goes for the whole way.
    return { x: box.cx - now.x + x, y: box.cy - now.y + y };
  };
  const pts = times.map((t) => ({ t, cur: t === here, ...at(t) }));
  const samples = Math.max(1, Math.min(SAMPLES, Math.floor(MOST_SAMPLES / times.length)));
  const line = times.slice(1).flatMap((end, i) => {
    const start = times[i];
    return Array.from({ length: samples }, (_, n) => at(start + ((end - start) * n) / samples));
  });
  return { pts, line: line.length > 0 ? [...line, pts.at(-1)!] : [] };
}
