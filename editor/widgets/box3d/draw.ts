// Draws a box that turns, with its shadow and its reflection in the floor.
import { stepped } from '../../base/surface';
import { radians } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import { glow, noShadow } from '../core/parts';
import { drawFading } from '../core/space/fading';
import { drawQuads, type TexturedQuad, textureLength } from '../core/space/perspective';
import { roundShadow } from '../core/space/shadow';
import {
  type Corners,
  type Point,
  type Point3,
  polygon,
  project,
  seenSides,
  type Side,
  sidesOf,
  turned,
} from '../core/space/solid';
import { type Box, diagonal, reflection } from './settings';
import { faceSize, texture } from './texture';

interface Face {
  side: Side;
  /** Before the camera. */
  corners: Corners;
  /** 1 leaves its colours as they are. */
  lit: number;
}

const distanceOf = (w: Box): number => diagonal(w) * w.persp;
const tiltOf = (w: Box): number => radians(w.tiltX);

/** The sides that are seen, the farthest first; of the mirror image, those below the floor. */
export function _scene(w: Box, angle: number, isMirrored = false): Face[] {
  const [x, y, z] = [w.bw / 2, w.bh / 2, w.bd / 2];
  const place = ([px, py, pz]: Point3): Point3 =>
    turned([px, isMirrored ? -w.bh - py : py, pz], angle, tiltOf(w));
  const seen = seenSides(sidesOf([-x, x], [-y, y], [-z, z]), place, distanceOf(w));
  return seen.map(({ side, corners, light }) => ({ side, corners, lit: 0.35 + 0.75 * light }));
}

/** How much darker a side is than its picture, or above 0 lighter. */
const toneOf = (lit: number, shade: number): number => (lit < 1 ? lit - 1 : Math.min(1, lit - 1)) * shade;

const edgeWidth = (w: Box): number => Math.max(1, 0.002 * Math.hypot(w.bw, w.bh));

function drawFaces(g: Ctx, w: Box, faces: Face[]): void {
  const seen = faces.map((face) => {
    const [a, b, c, d] = face.corners.map((corner) => project(corner, distanceOf(w)));
    return { ...face, corners: [a, b, c, d] as const };
  });
  const isIn = ([x, y]: Point, { corners }: (typeof seen)[0]): boolean =>
    corners.some(([cx, cy]) => Math.hypot(cx - x, cy - y) < 1e-6);
  const quads = seen.map((face): TexturedQuad => {
    /** Between two sides that are both seen there is no edge to smooth. */
    const isOuter = (p: Point, q: Point): boolean =>
      !seen.some((other) => other !== face && isIn(p, other) && isIn(q, other));
    const [a, b, c, d] = face.corners;
    return {
      texture: texture(w, face.side, textureLength(g, Math.max(...faceSize(face.side, w)))),
      corners: face.corners,
      across: [0, 1],
      down: [0, 1],
      smooth: [isOuter(a, d), isOuter(b, c), isOuter(a, b), isOuter(c, d)],
      tone: toneOf(face.lit, w.shadeK),
    };
  });
  drawQuads(g, quads);
  if (!w.edges) return;
  g.strokeStyle = 'rgba(255,255,255,0.22)';
  g.lineWidth = edgeWidth(w);
  g.lineJoin = 'round';
  polygon(g, ...seen.map(({ corners }) => corners));
  g.stroke();
}

function drawShadow(g: Ctx, w: Box): void {
  const reach = 0.62 * Math.hypot(w.bw, w.bd);
  g.save();
  g.translate(0, 0.52 * w.bh);
  g.scale(reach, 0.22 * reach);
  roundShadow(g, 0.5);
  g.restore();
}

function drawReflection(g: Ctx, w: Box, angle: number): void {
  const faces = _scene(w, angle, true);
  const corners = faces.flatMap(({ corners }) => corners.map((corner) => project(corner, distanceOf(w))));
  const widest = Math.max(...corners.map(([x]) => Math.abs(x)));
  // What comes near to the camera reaches far out of the frame.
  const reach = Math.min(0.75 * diagonal(w), stepped(widest + edgeWidth(w)));
  const floor = w.bh / 2;
  const length = w.reflLen * w.bh;
  /** Where the farthest or nearest corner may stand on the floor. */
  const cornerAt = (side: 1 | -1): number => {
    const corner = [0, -floor, (side * Math.hypot(w.bw, w.bd)) / 2] as const;
    return project(turned(corner, 0, tiltOf(w)), distanceOf(w))[1];
  };
  const top = Math.min(0.8 * floor, cornerAt(-1));
  const end = Math.max(floor + length, cornerAt(1) + length / 2);
  const fade = [
    [0, floor],
    [0, end],
  ] as const;
  drawFading(g, { x: -reach, y: top, w: 2 * reach, h: end - top }, fade, reflection(w), (mirror) => {
    drawFaces(mirror, w, faces);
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
  drawFaces(g, w, faces);
}
