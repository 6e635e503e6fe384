// Turns a flat picture about an upright axis, with perspective.
import type { Ctx, Drawable } from '../../types';

/** Edge-on from here; beyond it the back would show. */
const EDGE_ON = 0.002;
const DARKEST = 0.85;
const LEAST_SHADE = 0.01;
/** Hides the seams between strips. */
const OVERLAP = 0.6;

/**
 * Draws the part (`sx`, `sy`, `sw`, `sh`) of a picture, which would fill (`dx`, `dy`, `dw`, `dh`) when flat,
 * turned by `ang` radians: above 0 the side right of the axis moves away. `pivot` places the axis across the
 * width, 0..1; `persp` is the distance of the camera in project pixels; `dark` the shading at a quarter turn.
 */
export function _rotY(
  g: Ctx,
  source: Drawable,
  sx: number,
  sy: number,
  sw: number,
  sh: number,
  dx: number,
  dy: number,
  dw: number,
  dh: number,
  ang: number,
  pivot: number,
  persp: number,
  dark: number,
  slices = 48,
): void {
  const cos = Math.cos(ang);
  const sin = Math.sin(ang);
  if (cos <= EDGE_ON) return;
  const axis = dx + dw * pivot;
  const middle = dy + dh / 2;
  /** Where the point at this share of the width comes to lie, and how much nearness enlarges it. */
  const project = (share: number) => {
    const distance = (share - pivot) * dw;
    const q = persp / Math.max(1, persp + distance * sin);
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
