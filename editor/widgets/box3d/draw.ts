// Draws a box that turns, with its shadow and its reflection in the floor.
import { surfScale } from '../../base/surface';
import { U } from '../../base/u';
import type { Ctx } from '../../preview/types';
import { drawFading } from '../core/fading';
import { glow, noShadow } from '../core/parts';
import {
  type Corners,
  type Point,
  type Point3,
  polygon,
  project,
  seenSides,
  sidesOf,
  turned,
} from '../core/solid';
import type { Side } from '../core/solid';
import { type Box, diagonal, reflection } from './settings';
import { texture } from './texture';

interface Face {
  side: Side;
  /** Before the camera. */
  corners: Corners;
  /** 1 leaves its colours as they are. */
  lit: number;
}

const distanceOf = (w: Box): number => diagonal(w) * w.persp;
const tiltOf = (w: Box): number => (w.tiltX * Math.PI) / 180;

/** The sides that are seen, the farthest first; of the mirror image, those below the floor. */
export function _scene(w: Box, angle: number, isMirrored = false): Face[] {
  const [x, y, z] = [w.bw / 2, w.bh / 2, w.bd / 2];
  const place = ([px, py, pz]: Point3): Point3 =>
    turned([px, isMirrored ? -w.bh - py : py, pz], angle, tiltOf(w));
  const seen = seenSides(sidesOf([-x, x], [-y, y], [-z, z]), place, distanceOf(w));
  return seen.map(({ side, corners, light }) => ({ side, corners, lit: 0.35 + 0.75 * light }));
}

type Three = readonly [Point, Point, Point];

/** Draws what lies between the points `from` of a picture between the points `to`, and `grow` px further. */
export function _tri(g: Ctx, picture: CanvasPattern, to: Three, from: Three, grow: number): void {
  const [[x0, y0], [x1, y1], [x2, y2]] = to;
  const [[u0, v0], [u1, v1], [u2, v2]] = from;
  const [du1, dv1, du2, dv2] = [u1 - u0, v1 - v0, u2 - u0, v2 - v0];
  const det = du1 * dv2 - du2 * dv1;
  if (Math.abs(det) < 1e-9) return;
  const a = ((x1 - x0) * dv2 - (x2 - x0) * dv1) / det;
  const b = ((y1 - y0) * dv2 - (y2 - y0) * dv1) / det;
  const c = ((x2 - x0) * du1 - (x1 - x0) * du2) / det;
  const d = ((y2 - y0) * du1 - (y1 - y0) * du2) / det;
  picture.setTransform({ a, b, c, d, e: x0 - a * u0 - c * v0, f: y0 - b * u0 - d * v0 });
  const [middleX, middleY] = [(x0 + x1 + x2) / 3, (y0 + y1 + y2) / 3];
  const outwards = to.map(([x, y]): Point => {
    const further = 1 + grow / (Math.hypot(x - middleX, y - middleY) || 1);
    return [middleX + (x - middleX) * further, middleY + (y - middleY) * further];
  });
  polygon(g, outwards);
  g.fillStyle = picture;
  g.fill();
}

/** Cells across and down a side. In each the picture is bent evenly; between them it's foreshortened. */
const CELLS = 6;

const between = (a: Point3, b: Point3, share: number): Point3 => [
  a[0] + (b[0] - a[0]) * share,
  a[1] + (b[1] - a[1]) * share,
  a[2] + (b[2] - a[2]) * share,
];

function drawFace(g: Ctx, w: Box, { side, corners, lit }: Face): void {
  const { canvas, average } = texture(w, side);
  const [topLeft, topRight, bottomRight, bottomLeft] = corners;
  const at = (i: number, j: number): Point => {
    const point = between(
      between(topLeft, topRight, i / CELLS),
      between(bottomLeft, bottomRight, i / CELLS),
      j / CELLS,
    );
    return project(point, distanceOf(w));
  };
  const outline = corners.map((corner) => project(corner, distanceOf(w)));
  // No gap between the cells shows the background.
  polygon(g, outline);
  g.fillStyle = average;
  g.fill();

  const pattern = g.createPattern(canvas, 'no-repeat')!;
  const from = (i: number, j: number): Point => [(i / CELLS) * canvas.width, (j / CELLS) * canvas.height];
  const grow = U.clamp(1 / surfScale(g), 0.05, 6);
  for (let j = 0; j < CELLS; j++) {
    for (let i = 0; i < CELLS; i++) {
      const cell = [
        [i, j],
        [i + 1, j],
        [i + 1, j + 1],
        [i, j + 1],
      ] as const;
      for (const half of [
        [0, 1, 2],
        [0, 2, 3],
      ]) {
        const [p, q, r] = half.map((corner) => cell[corner]);
        _tri(g, pattern, [at(...p), at(...q), at(...r)], [from(...p), from(...q), from(...r)], grow);
      }
    }
  }

  const dark = (1 - Math.min(1, lit)) * w.shadeK;
  const bright = Math.max(0, lit - 1) * w.shadeK;
  polygon(g, outline);
  if (dark > 0.01 || bright > 0.01) {
    g.fillStyle = dark > 0.01 ? `rgba(0,0,0,${dark.toFixed(3)})` : `rgba(255,255,255,${bright.toFixed(3)})`;
    g.fill();
  }
  if (!w.edges) return;
  g.strokeStyle = 'rgba(255,255,255,0.22)';
  g.lineWidth = Math.max(1, 0.002 * Math.hypot(w.bw, w.bh));
  g.lineJoin = 'round';
  g.stroke();
}

function drawShadow(g: Ctx, w: Box): void {
  const reach = 0.62 * Math.hypot(w.bw, w.bd);
  g.save();
  g.translate(0, 0.52 * w.bh);
  g.scale(reach, 0.22 * reach);
  const dark = g.createRadialGradient(0, 0, 0, 0, 0, 1);
  dark.addColorStop(0, 'rgba(0,0,0,0.5)');
  dark.addColorStop(1, 'rgba(0,0,0,0)');
  g.fillStyle = dark;
  g.fillRect(-1, -1, 2, 2);
  g.restore();
}

function drawReflection(g: Ctx, w: Box, angle: number): void {
  const reach = 0.75 * diagonal(w);
  const floor = w.bh / 2;
  const top = floor - 0.1 * w.bh;
  const height = (w.reflLen + 0.1) * w.bh;
  const fade = [
    [0, top + 0.08 * height],
    [0, top + height],
  ] as const;
  drawFading(g, { x: -reach, y: top, w: 2 * reach, h: height }, fade, reflection(w), (mirror) => {
    for (const face of _scene(w, angle, true)) drawFace(mirror, w, face);
  });
}

export function drawBox(g: Ctx, w: Box, angle: number): void {
  if (w.shadow) drawShadow(g, w);
  if (reflection(w) > 0) drawReflection(g, w, angle);
  const faces = _scene(w, angle);
  if (w.glow) {
    polygon(g, ...faces.map(({ corners }) => corners.map((corner) => project(corner, distanceOf(w)))));
    glow(g, w.glowColor, 0.08 * Math.hypot(w.bw, w.bh));
    g.fillStyle = w.glowColor;
    g.fill();
    noShadow(g);
  }
  for (const face of faces) drawFace(g, w, face);
}
