// Decorations made of surfaces: blocks, spots, paper, tape and glass.
import type { ThumbElement } from '../document/types';
import { state } from '../state';
import { polygon } from './figures';
import { disc, seeded } from './lines';
import { black, castShadow, noShadow } from './shadow';
import type { Painters } from './types';

type G = CanvasRenderingContext2D;
type Point = [x: number, y: number];

function drawSlab(g: G, { w, h, skew, color, color2 = color }: ThumbElement<'slab'>): void {
  const lean = (h * skew) / 2;
  const face = g.createLinearGradient(-w / 2, 0, w / 2, 0);
  face.addColorStop(0, color);
  face.addColorStop(1, color2);
  castShadow(g, black(0.55), 30);
  g.fillStyle = face;
  polygon(g, [
    [-w / 2 + lean, -h / 2],
    [w / 2 + lean, -h / 2],
    [w / 2 - lean, h / 2],
    [-w / 2 - lean, h / 2],
  ]);
  g.fill();
}

/** Its lower half is cut into bands; the gaps widen downwards. */
function drawSun(g: G, { r, color, color2, stripes }: ThumbElement<'sun'>): void {
  g.beginPath();
  g.arc(0, 0, r, 0, 2 * Math.PI);
  g.clip();
  const light = g.createLinearGradient(0, -r, 0, r);
  light.addColorStop(0, color);
  light.addColorStop(1, color2);
  g.fillStyle = light;
  g.fillRect(-r, -r, 2 * r, r);
  const gap = 0.03 * r;
  const band = (r - (gap * stripes * (stripes + 1)) / 2) / stripes;
  for (let i = 0, y = 0; i < stripes; i++) {
    g.fillRect(-r, y, 2 * r, band);
    y += band + gap * (i + 1);
  }
}

/** They grow towards a corner. */
function drawDots(g: G, { w, h, step, corner, color }: ThumbElement<'dots'>): void {
  const side = corner === 'br' ? 0.5 : -0.5;
  g.fillStyle = color;
  for (let row = 0; row * step <= h; row++)
    for (let column = 0; column * step <= w; column++) {
      const [x, y] = [column * step - w / 2, row * step - h / 2];
      const near = 1 - Math.hypot(x - side * w, y - side * h) / Math.hypot(w, h);
      const r = 0.5 * step * Math.max(0, near) ** 1.6;
      if (r >= 0.6) disc(g, r, x + (row % 2 === 1 ? step / 2 : 0), y);
    }
}

function drawBlob(g: G, { r, color, seed }: ThumbElement<'blob'>): void {
  const R = seeded(seed, 37);
  const points = Array.from({ length: 8 }, (_, i): Point => {
    const far = r * (0.8 + 0.35 * R(i));
    return [far * Math.cos((i * Math.PI) / 4), far * Math.sin((i * Math.PI) / 4)];
  });
  const between = ([ax, ay]: Point, [bx, by]: Point): Point => [(ax + bx) / 2, (ay + by) / 2];
  g.beginPath();
  g.moveTo(...between(points[0], points[1]));
  for (let i = 1; i <= 8; i++)
    g.quadraticCurveTo(...points[i % 8], ...between(points[i % 8], points[(i + 1) % 8]));
  castShadow(g, color, 0.25 * r);
  g.fillStyle = color;
  g.fill();
}

/** Ragged above and below, and ruled. */
function drawPaper(g: G, { w, h, color, seed }: ThumbElement<'paper'>): void {
  const R = seeded(seed, 19);
  const pieces = 26;
  const rag = Math.max(3, 0.02 * h);
  const at = (i: number): number => -w / 2 + (w * i) / pieces;
  const above = Array.from({ length: pieces }, (_, i): Point => [
    at(i + 1),
    -h / 2 + (R(i + 1) - 0.5) * 2 * rag,
  ]);
  const below = Array.from({ length: pieces }, (_, i): Point => [at(i), h / 2 + (R(i + 50) - 0.5) * 2 * rag]);
  castShadow(g, black(0.45), 24, 10);
  g.fillStyle = color;
  polygon(g, [[-w / 2, -h / 2], ...above, [w / 2, h / 2], ...below.toReversed()]);
  g.fill();
  noShadow(g);
  g.strokeStyle = 'rgba(80,120,200,0.18)';
  g.lineWidth = 2;
  g.beginPath();
  for (let y = -0.32 * h; y < h / 2 - 8; y += 0.14 * h) {
    g.moveTo(-w / 2 + 10, y);
    g.lineTo(w / 2 - 10, y);
  }
  g.stroke();
}

/** Its ends are cut in zigzag. */
function drawTape(g: G, { w, h, color }: ThumbElement<'tape'>): void {
  const tooth = h / 6;
  const end = Array.from({ length: 6 }, (_, i): Point => [
    w / 2 - (i % 2 === 0 ? tooth : 0),
    -h / 2 + (i + 1) * tooth,
  ]);
  polygon(g, [
    [-w / 2, -h / 2],
    [w / 2, -h / 2],
    ...end,
    [-w / 2, h / 2],
    ...end.map(([x, y]): Point => [-x, -y]),
  ]);
  g.fillStyle = color;
  g.fill();
}

/** Upright and in its own size it shows the background blurred, exactly where it is. */
function drawGlass(g: G, { w, h, radius, x, y, rotate, scale }: ThumbElement<'glass'>): void {
  g.beginPath();
  g.roundRect(-w / 2, -h / 2, w, h, radius);
  g.save();
  g.clip();
  if (state.bg && !rotate && scale === 1) {
    g.filter = 'blur(18px) saturate(1.3)';
    g.drawImage(state.bg, -x, -y);
    g.filter = 'none';
  }
  g.fillStyle = 'rgba(255,255,255,0.12)';
  g.fillRect(-w / 2, -h / 2, w, h);
  g.restore();
  g.strokeStyle = 'rgba(255,255,255,0.45)';
  g.lineWidth = 2;
  g.stroke();
}

export const sheets: Painters<'slab' | 'sun' | 'dots' | 'blob' | 'paper' | 'tape' | 'glass'> = {
  slab: drawSlab,
  sun: drawSun,
  dots: drawDots,
  blob: drawBlob,
  paper: drawPaper,
  tape: drawTape,
  glass: drawGlass,
};
