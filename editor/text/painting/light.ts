// Light effects of a text: a glow that pulses under it, and a gleam that sweeps over it.
import { surfPx } from '../../base/surface';
import { clamp } from '../../base/values/numbers';
import type { TextData } from '../../model/types';
import type { Ctx, Pixels } from '../../preview/types';
import { atPiece, type Moved } from './moving';
import type { Layout, Piece } from './layout';
import type { Moment } from './reveal';
import { drawShadows, shadowSurface } from './soft-shadow';

interface LightState {
  glow: boolean;
  /** 0..1 */
  pulse: number;
  /** Where the gleam is on its way, 0..1; null while it rests. */
  shine: number | null;
}

export function _lightState({ light }: TextData, { tl }: Moment): LightState | null {
  const glow = light.type === 'glow' || light.type === 'both';
  const shines = light.type === 'shine' || light.type === 'both';
  if (!glow && !shines) return null;
  if (tl === undefined) return { glow, pulse: 0.7, shine: shines ? 0.45 : null };
  const period = Math.max(0.6, light.period || 2.4);
  const way = (tl % period) / Math.min(0.9, 0.45 * period);
  return {
    glow,
    pulse: 0.5 + 0.5 * Math.sin((2 * Math.PI * tl) / period - Math.PI / 2),
    shine: shines && way <= 1 ? way : null,
  };
}

/** Surface pixels of blur that need a pixel each: what is softer is drawn with fewer. */
const FINEST = 5;

/** Shares of the size, in between by the pulse. */
const [LEAST_BLUR, MOST_BLUR] = [0.22, 0.6];

export function drawGlow(g: Ctx, t: TextData, pieces: Moved[], pulse: number): void {
  if (pieces.length === 0) return;
  const pixel = Math.max(1, Math.floor(surfPx(g, t.size * LEAST_BLUR) / FINEST));
  // With so few pixels the letters themselves would stand out.
  const soft = shadowSurface(g, t, pixel);
  // Moving letters fall from above by more than their height.
  const reach = t.size * (pieces.some(({ motion }) => motion) ? 3 : 1.5);
  const part = pixelsAround(soft, pieces, reach);

  const color = t.light.color || t.shadowColor || t.color;
  soft.shadowColor = color;
  soft.shadowBlur = surfPx(soft, t.size * (LEAST_BLUR + (MOST_BLUR - LEAST_BLUR) * pulse));
  const strength = 0.5 + 0.5 * pulse;
  soft.globalAlpha = strength;
  for (const piece of pieces) atPiece(soft, piece, () => soft.fillText(piece.text, 0, 0));

  // Once is too weak.
  soft.shadowColor = 'transparent';
  soft.globalAlpha = 1;
  soft.resetTransform();
  soft.drawImage(soft.canvas, 0, 0);

  drawShadows(g, soft, pixel, part);
  g.save();
  g.fillStyle = color;
  g.globalAlpha *= 1 - (1 - strength) ** 2;
  for (const piece of pieces) atPiece(g, piece, () => g.fillText(piece.text, 0, 0));
  g.restore();
}

/** The whole pixels of a surface that the pieces take up with so many px around them, where their shadows fall. */
export function pixelsAround(g: Ctx, pieces: Piece[], reach: number): Pixels {
  const place = g.getTransform();
  place.e += g.shadowOffsetX;
  const corners = pieces.flatMap(({ x, y, width }) =>
    [x - reach, x + width + reach].flatMap((x) =>
      [y - reach, y + reach].map((y) => place.transformPoint({ x, y })),
    ),
  );
  const span = (values: number[], end: number): [number, number] => {
    const from = clamp(Math.floor(Math.min(...values)), 0, end);
    return [from, clamp(Math.ceil(Math.max(...values)), 0, end) - from];
  };
  const [x, w] = span(
    corners.map(({ x }) => x),
    g.canvas.width,
  );
  const [y, h] = span(
    corners.map(({ y }) => y),
    g.canvas.height,
  );
  return [x, y, w, h];
}

/** Across the gleam, from its edge to its middle. */
const GLEAM: [at: number, alpha: number][] = [
  [0, 0],
  [0.36, 0.22],
  [0.47, 0.85],
  [0.5, 1],
];

/** Brightens the letters only. */
export function drawGleam(
  g: Ctx,
  { size }: TextData,
  { width, height }: Layout,
  pieces: Moved[],
  shine: number,
): void {
  const band = 0.8 * size;
  const centre = -width / 2 - band + shine * (width + 2 * band);
  g.save();
  g.globalCompositeOperation = 'lighter';
  // Without this the letters beside the gleam would cost as much as those in it.
  g.beginPath();
  g.rect(centre - 2 * size, -height / 2 - size, 4 * size, height + 2 * size);
  g.clip();
  for (const piece of pieces) {
    const x = centre - piece.x;
    const gleam = g.createLinearGradient(x - band, -0.7 * size, x + band, 0.7 * size);
    for (const [at, alpha] of GLEAM) {
      gleam.addColorStop(at, `rgba(255,255,255,${alpha})`);
      gleam.addColorStop(1 - at, `rgba(255,255,255,${alpha})`);
    }
    g.fillStyle = gleam;
    atPiece(g, piece, () => g.fillText(piece.text, 0, 0));
  }
  g.restore();
}

/** Two coloured ghosts beside the letters. */
export function drawGlitch(g: Ctx, lines: Piece[], glitch: number): void {
  g.save();
  g.globalCompositeOperation = 'lighter';
  g.globalAlpha *= 0.55;
  for (const [color, dx, dy] of [
    ['#ff004c', -glitch, 0],
    ['#00e5ff', glitch, 0.3 * glitch],
  ] as const) {
    g.fillStyle = color;
    for (const line of lines) atPiece(g, line, () => g.fillText(line.text, dx, dy));
  }
  g.restore();
}
