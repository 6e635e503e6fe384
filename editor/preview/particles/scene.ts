// What the painters of overlays share: the scene they draw in, the traits of their particles, discs and glows.
import { rnd } from '../effects/random';
import type { Ctx } from '../types';

interface Scene {
  g: Ctx;
  /** Seconds of the timeline. */
  t: number;
  /** The overlay's density. */
  amount: number;
  /** The overlay's rectangle around the origin, in project pixels. */
  dw: number;
  dh: number;
}

export type Overlay = (scene: Scene) => void;

/** A particle's own constant number `k`, in [0, 1). */
export const trait = (particle: number, k: number): number => rnd(1.373 * particle + 7.17, k);

/** Calls `draw` for each particle; there are `least` at density 0 and `more` beyond them at 1. */
export function each(least: number, more: number, amount: number, draw: (i: number) => void): void {
  const count = Math.round(least + more * amount);
  for (let i = 0; i < count; i++) draw(i);
}

export function circle(g: Ctx, x: number, y: number, r: number): void {
  g.beginPath();
  g.arc(x, y, r, 0, 2 * Math.PI);
}

export function disc(g: Ctx, x: number, y: number, r: number): void {
  circle(g, x, y, r);
  g.fill();
}

/** Position 0..1 and colour, like `rgb(255 0 0 / 0.5)`. */
export type Stop = [at: number, colour: string];

export function shade(gradient: CanvasGradient, stops: Stop[]): CanvasGradient {
  for (const [at, colour] of stops) gradient.addColorStop(at, colour);
  return gradient;
}

export const rgba = (colour: string, alpha: number): string => `rgb(${colour} / ${alpha.toFixed(4)})`;

/** A round light that is gone at its rim. */
export function glow(g: Ctx, x: number, y: number, r: number, stops: Stop[]): void {
  g.fillStyle = shade(g.createRadialGradient(x, y, 0, x, y, r), stops);
  g.fillRect(x - r, y - r, 2 * r, 2 * r);
}

/** A glow that ends at the overlay's edges. */
export function glowInside({ g, dw, dh }: Scene, x: number, y: number, r: number, stops: Stop[]): void {
  const left = Math.max(x - r, -dw / 2);
  const top = Math.max(y - r, -dh / 2);
  const width = Math.min(x + r, dw / 2) - left;
  const height = Math.min(y + r, dh / 2) - top;
  if (width <= 0 || height <= 0) return;
  g.fillStyle = shade(g.createRadialGradient(x, y, 0, x, y, r), stops);
  g.fillRect(left, top, width, height);
}
