// Draws pictures, arrows, frames, stars, and the bands that darken the background.
import { rgba } from '../../base/values/colours';
import type { ThumbElement } from '../document/types';
import { castShadow, black, noShadow } from './shadow';
import type { Painters } from './types';

type G = CanvasRenderingContext2D;

const OUTLINE = 8;

/** The outline goes first: half of it shows. */
function fillOutlined(g: G, color: string, stroke: string | undefined, blur: number, alpha: number): void {
  castShadow(g, black(alpha), blur);
  g.lineJoin = 'round';
  if (stroke) {
    g.strokeStyle = stroke;
    g.lineWidth = OUTLINE;
    g.stroke();
  }
  g.fillStyle = color;
  g.fill();
}

export function polygon(g: G, points: readonly (readonly [x: number, y: number])[]): void {
  g.beginPath();
  for (const point of points) g.lineTo(...point);
  g.closePath();
}

/** Corners around the middle, the first one above it; their distances take turns. */
const around = (corners: number, ...radii: number[]): [number, number][] =>
  Array.from({ length: corners }, (_, i) => {
    const angle = (i / corners - 0.25) * 2 * Math.PI;
    const r = radii[i % radii.length];
    return [r * Math.cos(angle), r * Math.sin(angle)];
  });

function drawArrow(g: G, { len, width, color, stroke }: ThumbElement<'arrow'>): void {
  const [neck, shaft, head] = [len / 6, width / 4, width / 1.6];
  polygon(g, [
    [-len / 2, -shaft],
    [neck, -shaft],
    [neck, -head],
    [len / 2, 0],
    [neck, head],
    [neck, shaft],
    [-len / 2, shaft],
  ]);
  fillOutlined(g, color, stroke, 16, 0.6);
}

function drawCircle(g: G, { r, color, lineW, fill }: ThumbElement<'circle'>): void {
  g.beginPath();
  g.ellipse(0, 0, r, 0.8 * r, 0, 0, 2 * Math.PI);
  castShadow(g, black(0.6), 12);
  if (fill) {
    g.fillStyle = fill;
    g.fill();
  }
  if (lineW <= 0) return;
  g.strokeStyle = color;
  g.lineWidth = lineW;
  g.stroke();
}

function drawRect(g: G, { w, h, color, lineW, fill, radius = 0, dash = 0 }: ThumbElement<'rect'>): void {
  g.beginPath();
  g.roundRect(-w / 2, -h / 2, w, h, Math.min(radius, w / 2, h / 2));
  if (fill) {
    g.fillStyle = fill;
    g.fill();
  }
  if (lineW <= 0) return;
  castShadow(g, black(0.5), 10);
  g.strokeStyle = color;
  g.lineWidth = lineW;
  if (dash) g.setLineDash([dash, 0.75 * dash]);
  g.stroke();
}

function drawScrim(g: G, { w, h, dir, color, from, to }: ThumbElement<'scrim'>): void {
  // From the middle to the edge where the darkening ends.
  const way = dir === 'top' || dir === 'left' ? -0.5 : 0.5;
  const [x, y] = dir === 'top' || dir === 'bottom' ? [0, way * h] : [way * w, 0];
  const dark = g.createLinearGradient(-x, -y, x, y);
  dark.addColorStop(0, rgba(color, from));
  dark.addColorStop(1, rgba(color, to));
  g.fillStyle = dark;
  g.fillRect(-w / 2, -h / 2, w, h);
}

function drawImage(g: G, { img, w, h, shadow }: ThumbElement<'image'>): void {
  if (shadow) castShadow(g, black(0.65), 26, 8);
  g.drawImage(img, -w / 2, -h / 2, w, h);
  noShadow(g);
}

type Kinds = 'image' | 'arrow' | 'circle' | 'rect' | 'star' | 'triangle' | 'scrim';

export const figures: Painters<Kinds> = {
  image: drawImage,
  arrow: drawArrow,
  circle: drawCircle,
  rect: drawRect,
  star(g, { r, color, stroke }) {
    polygon(g, around(10, r, 0.45 * r));
    fillOutlined(g, color, stroke, 14, 0.55);
  },
  triangle(g, { r, color, stroke }) {
    polygon(g, around(3, r));
    fillOutlined(g, color, stroke, 14, 0.55);
  },
  scrim: drawScrim,
};
