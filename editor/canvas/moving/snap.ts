// Pulls a moved box onto the lines of the frame and of the other clips.
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import { _clipBox } from '../boxes/clip-box';
import { _aabb } from '../boxes/geometry';
import type { Bounds, Guide } from '../types';

/** The bounds of all other clips in the frame; those of locked tracks count. */
export function _snapCandidates(time: number, exclude: string | ReadonlySet<string>): Bounds[] {
  const { w: W, h: H } = S.canvasSize();
  const isExcluded = (id: string) => (typeof exclude === 'string' ? id === exclude : exclude.has(id));
  return S.project.tracks
    .filter(isSeen)
    .flatMap(({ clips }) => clips)
    .filter((clip) => clip.type !== 'bg' && !isExcluded(clip.id) && isActive(clip, time))
    .flatMap((clip) => {
      const box = _clipBox(clip, time, W, H);
      return box ? _aabb(box) : [];
    })
    .filter(({ x1, x2, y1, y2 }) => x2 - x1 >= 1 && y2 - y1 >= 1);
}

/** A target as one axis sees it: its lines, and its span across them. */
interface Target {
  lines: readonly [middle: number, low: number, high: number];
  from: number;
  to: number;
}

/** Lines nearer to each other than this, in px, count as one, and one clip's must be nearer than another's. */
const SAME_LINE = 0.5;
const NEARER = 0.01;

interface Snapped {
  at: number;
  guides: Guide[];
}

/** `at` is the box's middle on the axis, `across` its span on the other one, `length` the frame's size there. */
function snapAxis(
  at: number,
  half: number,
  across: [from: number, to: number],
  frame: number,
  length: number,
  reach: number,
  targets: Target[],
): Snapped {
  let best: { d: number; line: number; obj: boolean } | undefined;
  const offer = (lines: readonly number[], obj: boolean): void => {
    for (const offset of [0, -half, half]) {
      for (const line of lines) {
        const d = line - (at + offset);
        const isNearer = !best || Math.abs(d) < Math.abs(best.d) - (obj ? NEARER : 0);
        if (Math.abs(d) <= reach && isNearer) best = { d, line, obj };
      }
    }
  };
  offer([frame / 2, 0, frame], false);
  for (const { lines } of targets) offer(lines, true);
  if (!best) return { at, guides: [] };
  const { d, line: p, obj } = best;
  if (!obj) return { at: at + d, guides: [{ p, a: null, b: null, obj }] };
  const met = targets.filter(({ lines }) => lines.some((line) => Math.abs(line - p) <= SAME_LINE));
  const overhang = Math.max(8, 0.02 * length);
  const a = Math.min(across[0], ...met.map(({ from }) => from)) - overhang;
  const b = Math.max(across[1], ...met.map(({ to }) => to)) + overhang;
  return { at: at + d, guides: [{ p, a, b, obj }] };
}

/**
 * Where a box with this middle and these half-sizes comes to lie in a frame of `W` × `H`. The frame goes before clips,
 * and middles before edges. A negative `reach` switches snapping off.
 */
export function _snapMove(
  cx: number,
  cy: number,
  hw: number,
  hh: number,
  W: number,
  H: number,
  reach: number,
  targets: readonly Bounds[],
): { x: number; y: number; linesX: Guide[]; linesY: Guide[] } {
  const columns = targets.map((t): Target => ({ lines: [t.cx, t.x1, t.x2], from: t.y1, to: t.y2 }));
  const x = snapAxis(cx, hw, [cy - hh, cy + hh], W, H, reach, columns);
  const rows = targets.map((t): Target => ({ lines: [t.cy, t.y1, t.y2], from: t.x1, to: t.x2 }));
  const y = snapAxis(cy, hh, [x.at - hw, x.at + hw], H, W, reach, rows);
  return { x: x.at, y: y.at, linesX: x.guides, linesY: y.guides };
}
