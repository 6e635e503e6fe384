// Turns a flat picture about an upright axis, with perspective.
import type { Ctx, Drawable } from '../../types';
import type { Rect } from '../look';

/** Edge-on from here; beyond it the back would show. */
const EDGE_ON = 0.002;
const DARKEST = 0.85;
const LEAST_SHADE = 0.01;
/** Hides the seams between strips. */
const OVERLAP = 0.6;

interface Turn {
  /** Radians; above 0 the side right of the axis moves away. */
  angle: number;
  /** Where the axis stands across the width, 0..1. */
  pivot: number;
  /** Distance of the camera in project pixels. */
  camera: number;
  /** The shading at a quarter turn, 0..1. */
  dark: number;
  /** Upright strips that the picture is cut into. */
  slices?: number;
}

/** Draws a part of a picture (`sx`, …), turned, in the place that it would fill when flat (`dx`, …). */
export function _rotY(
  g: Ctx,
  source: Drawable,
  [sx, sy, sw, sh]: Rect,
  [dx, dy, dw, dh]: Rect,
  { angle, pivot, camera, dark, slices = 48 }: Turn,
): void {
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  if (cos <= EDGE_ON) return;
  const axis = dx + dw * pivot;
  const middle = dy + dh / 2;
  /** Where the point at this share of the width comes to lie, and how much nearness enlarges it. */
  const project = (share: number) => {
    const distance = (share - pivot) * dw;
    const q = camera / Math.max(1, camera + distance * sin);
    return { x: axis + distance * cos * q, q };
  };
  const [left, right] = [project(0), project(1)];
  g.save();
  g.beginPath();
  g.moveTo(left.x, middle - (dh * left.q) / 2);
  g.lineTo(right.x, middle - (dh * right.q) / 2);
  g.lineTo(right.x, middle + (dh * right.q) / 2);
  g.lineTo(left.x, middle + (dh * left.q) / 2);
  g.clip();
  for (let i = 0; i < slices; i++) {
    const from = project(i / slices);
    const to = project((i + 1) / slices);
    const width = to.x - from.x;
    if (width <= 0) continue;
    // As high as its higher side: the outline cuts the rest off without steps.
    const height = dh * Math.max(from.q, to.q);
    const strip = sw / slices;
    g.drawImage(source, sx + i * strip, sy, strip, sh, from.x, middle - height / 2, width + OVERLAP, height);
  }
  const shade = Math.min(DARKEST, dark * (1 - cos));
  if (shade > LEAST_SHADE) {
    g.globalAlpha *= shade;
    g.fillStyle = '#000';
    g.fill();
  }
  g.restore();
}
