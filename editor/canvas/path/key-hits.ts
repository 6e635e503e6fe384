// Which position key, or which button of the key bar, lies under the mouse.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _clipBox } from '../boxes/clip-box';
import { handledAt } from '../boxes/hits';
import { othersAt } from '../moving/group';
import type { Point } from '../types';
import { screenPx } from '../view';
import { _kfBar, type BarButton } from './key-bar';
import { _motionPath, type MotionPath } from './motion-path';

// In pixels of the screen.
const KEY_REACH = 7;
const PATH_REACH = 9;

interface BarHit {
  id: BarButton['id'];
  clip: Clip;
}

interface KeyHit {
  clip: Clip;
  /** In its own seconds. */
  t: number;
  d: number;
}

const distance = (a: Point, b: Point): number => Math.hypot(a.x - b.x, a.y - b.y);

/** The clips whose paths are shown: the one with the handles, then the others that are selected. */
function pathsAt(time: number): { clip: Clip; path: MotionPath; middle: Point }[] {
  const primary = handledAt(time);
  if (!primary) return [];
  const { w: W, h: H } = S.canvasSize();
  return [primary.clip, ...othersAt(primary.clip, time)].flatMap((clip) => {
    const box = _clipBox(clip, time, W, H);
    const path = box && _motionPath(clip, time, box);
    return path ? { clip, path, middle: { x: box.cx, y: box.cy } } : [];
  });
}

export function barHit(point: Point, time: number): BarHit | null {
  const primary = handledAt(time);
  if (!primary) return null;
  const { w, h } = S.canvasSize();
  const button = _kfBar(primary.box, w, h, screenPx()).find((one) => distance(point, one) <= 1.1 * one.r);
  return button ? { id: button.id, clip: primary.clip } : null;
}

export function keyHit(point: Point, time: number): KeyHit | null {
  const reach = KEY_REACH * screenPx();
  const hits = pathsAt(time).flatMap(({ clip, path, middle }) =>
    path.pts
      // Who takes the clip by its middle wants to move the clip, not the key that lies there.
      .filter((key) => distance(key, middle) > reach && distance(key, point) <= reach)
      .map((key) => ({ t: key.t, clip, d: distance(key, point) })),
  );
  return hits.sort((a, b) => a.d - b.d)[0] ?? null;
}

function distanceToLine(point: Point, from: Point, to: Point): number {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const length = dx * dx + dy * dy;
  const along = length ? ((point.x - from.x) * dx + (point.y - from.y) * dy) / length : 0;
  const part = Math.max(0, Math.min(1, along));
  return distance(point, { x: from.x + part * dx, y: from.y + part * dy });
}

export function _kfNearPath(point: Point, time: number): boolean {
  const reach = PATH_REACH * screenPx();
  return pathsAt(time).some(({ path: { line } }) =>
    line.some((to, i) => i > 0 && distanceToLine(point, line[i - 1], to) <= reach),
  );
}
