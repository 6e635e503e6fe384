// Decorations made of lines, rays and squares.
import { rgba } from '../../base/values/colours';
import { TURN } from '../../base/values/numbers';
import { _rnd } from '../../preview/effects/random';
import type { ThumbElement } from '../document/types';
import { polygon } from './figures';
import { black, castShadow } from './shadow';
import type { Painters } from './types';

type G = CanvasRenderingContext2D;

/** The same numbers in [0, 1) for the same element, in every drawing. */
export const seeded = (seed: number, factor: number) => (k: number) => _rnd(seed * factor + k);

export function disc(g: G, r: number, x = 0, y = 0): void {
  g.beginPath();
  g.arc(x, y, r, 0, TURN);
  g.fill();
}

function drawRays(g: G, { r, count, color, color2 }: ThumbElement<'rays'>): void {
  if (color2) {
    g.fillStyle = color2;
    disc(g, r);
  }
  const rays = Math.max(4, count);
  g.fillStyle = color;
  for (let i = 0; i < rays; i += 2) {
    g.beginPath();
    g.moveTo(0, 0);
    g.arc(0, 0, r, (i * TURN) / rays, ((i + 1) * TURN) / rays);
    g.fill();
  }
}

/** One of many streaks. */
export function streak({ w, h, seed }: ThumbElement<'speed'>, i: number) {
  const R = seeded(seed, 97);
  const length = w * (0.18 + 0.45 * R(i + 100));
  return { y: (R(i) - 0.5) * h, x: -w / 2 + R(i + 200) * (w - length), length, thick: 1 + 4 * R(i + 300) };
}

function drawSpeed(g: G, element: ThumbElement<'speed'>): void {
  const { count, color } = element;
  for (let i = 0; i < count; i++) {
    const { x, y, length, thick } = streak(element, i);
    const light = g.createLinearGradient(x, 0, x + length, 0);
    for (const [at, alpha] of [
      [0, 0],
      [0.7, 1],
      [1, 0],
    ])
      light.addColorStop(at, rgba(color, alpha));
    g.fillStyle = light;
    g.fillRect(x, y - thick / 2, length, thick);
  }
}

/** Where the dial begins, and how far it runs. */
const DIAL = { from: (3 * TURN) / 8, by: (3 * TURN) / 4 };

function drawGauge(g: G, { r, color, lineW }: ThumbElement<'gauge'>): void {
  castShadow(g, black(0.6), 10);
  Object.assign(g, { strokeStyle: color, fillStyle: color, lineWidth: lineW, lineCap: 'round' });
  g.beginPath();
  g.arc(0, 0, r, DIAL.from, DIAL.from + DIAL.by);
  const mark = (share: number, inner: number, outer: number): void => {
    const angle = DIAL.from + share * DIAL.by;
    g.moveTo(inner * r * Math.cos(angle), inner * r * Math.sin(angle));
    g.lineTo(outer * r * Math.cos(angle), outer * r * Math.sin(angle));
  };
  for (let i = 0; i <= 8; i++) mark(i / 8, i % 2 === 0 ? 0.7 : 0.8, 0.9);
  mark(0.72, 0, 0.78);
  g.stroke();
  disc(g, 1.2 * lineW);
}

/** Lies wholly inside its box, with a triangle in each corner. */
function drawFrame(g: G, { w, h, color, lineW }: ThumbElement<'frame'>): void {
  g.strokeStyle = color;
  g.fillStyle = color;
  g.lineWidth = lineW;
  g.strokeRect((lineW - w) / 2, (lineW - h) / 2, w - lineW, h - lineW);
  const leg = 4.5 * lineW;
  for (const x of [-1, 1])
    for (const y of [-1, 1]) {
      const [left, top] = [(x * w) / 2, (y * h) / 2];
      polygon(g, [
        [left, top],
        [left - x * leg, top],
        [left, top - y * leg],
      ]);
      g.fill();
    }
}

/** Runs towards a horizon at its upper edge. */
function drawGrid(g: G, { w, h, color }: ThumbElement<'grid'>): void {
  const top = -h / 2;
  castShadow(g, color, 12);
  g.lineWidth = 2.5;
  const light = g.createLinearGradient(0, top, 0, -top);
  light.addColorStop(0, rgba(color, 0));
  light.addColorStop(0.25, rgba(color, 0.8));
  light.addColorStop(1, rgba(color));
  g.strokeStyle = light;
  g.beginPath();
  for (let i = -12; i <= 12; i++) {
    g.moveTo((i * w) / 60, top);
    g.lineTo((i * w) / 6, -top);
  }
  for (let k = 1; k <= 9; k++) {
    const y = top + h * (k / 9) ** 2.2;
    g.moveTo(-w / 2, y);
    g.lineTo(w / 2, y);
  }
  g.stroke();
}

function drawChecker(g: G, element: ThumbElement<'checker'>): void {
  const { w, h, cell, color = '#111111', color2 = '#ffffff' } = element;
  clipTo(g, w, h, color2);
  g.fillStyle = color;
  for (let row = 0; row * cell < h; row++)
    for (let x = (row % 2) * cell; x < w; x += 2 * cell)
      g.fillRect(x - w / 2, row * cell - h / 2, cell, cell);
}

function clipTo(g: G, w: number, h: number, ground: string): void {
  g.beginPath();
  g.rect(-w / 2, -h / 2, w, h);
  g.clip();
  g.fillStyle = ground;
  g.fill();
}

function drawHud(g: G, { w, h, color, lineW }: ThumbElement<'hud'>): void {
  const length = 0.14 * Math.min(w, h);
  castShadow(g, color, 14);
  Object.assign(g, { strokeStyle: color, lineCap: 'square', lineWidth: lineW });
  g.beginPath();
  for (const x of [-1, 1])
    for (const y of [-1, 1]) {
      g.moveTo((x * w) / 2, y * (h / 2 - length));
      g.lineTo((x * w) / 2, (y * h) / 2);
      g.lineTo(x * (w / 2 - length), (y * h) / 2);
    }
  g.stroke();
  g.lineWidth = Math.max(1, lineW / 2);
  g.beginPath();
  for (let i = -6; i <= 6; i++)
    for (const y of [-1, 1]) {
      const tick = (i % 3 === 0 ? 0.3 : 0.15) * length;
      g.moveTo((i * w) / 16, (y * h) / 2);
      g.lineTo((i * w) / 16, y * (h / 2 - tick));
    }
  g.stroke();
}

/** Bars in several colours, like a bad signal. */
function drawGlitch(g: G, element: ThumbElement<'glitch'>): void {
  const { w, h, colors, count, seed } = element;
  const R = seeded(seed, 53);
  const { globalAlpha } = g;
  for (let i = 0; i < count; i++) {
    const width = w * (0.15 + 0.6 * R(i + 90));
    const x = (R(i + 130) - 0.5) * (w - width);
    g.globalAlpha = globalAlpha * (0.4 + 0.6 * R(i + 170));
    g.fillStyle = colors[i % colors.length];
    g.fillRect(x - width / 2, (R(i + 50) - 0.5) * h, width, 3 + R(i) * 0.035 * h);
  }
}

function drawStripes(g: G, { w, h, color, color2, band, angle }: ThumbElement<'stripes'>): void {
  clipTo(g, w, h, color2);
  const slope = (angle * TURN) / 360;
  const step = band / Math.max(0.2, Math.abs(Math.sin(slope)));
  const lean = h / Math.tan(slope);
  g.translate(-w / 2, -h / 2);
  g.fillStyle = color;
  for (let x = -(w + h); x < 2 * (w + h); x += 2 * step) {
    polygon(g, [
      [x, h],
      [x + step, h],
      [x + step + lean, 0],
      [x + lean, 0],
    ]);
    g.fill();
  }
}

type Kinds = 'rays' | 'speed' | 'gauge' | 'frame' | 'grid' | 'checker' | 'hud' | 'glitch' | 'stripes';

export const lines: Painters<Kinds> = {
  rays: drawRays,
  speed: drawSpeed,
  gauge: drawGauge,
  frame: drawFrame,
  grid: drawGrid,
  checker: drawChecker,
  hud: drawHud,
  glitch: drawGlitch,
  stripes: drawStripes,
};
