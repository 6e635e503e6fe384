// The ready-made motions of layers: what can be set of each, and what counts where its author has set nothing.
import type { WidgetBehaviour } from './definition';

export const BEHAVIOURS: Record<WidgetBehaviour['type'], Omit<WidgetBehaviour, 'type'>> = {
  blink: { period: 0.5, min: 0 },
  pulse: { amount: 0.1, period: 1 },
  bounce: { height: 30, period: 0.6, decay: 0 },
  shake: { amount: 8, freq: 20, rotate: 0 },
  spin: { speed: 90 },
  float: { amount: 10, period: 2 },
  throw: { vx: 600, vy: -900, g: 2400, spin: 0, fade: 0 },
  sprite: { fps: 12, frames: [], loop: true },
  particles: {
    count: 30,
    speed: 600,
    life: 1.2,
    spread: 360,
    angle: -90,
    gravity: 1200,
    size: 0.4,
    spinMax: 360,
    fade: true,
    seed: 7,
    keep: false,
  },
};

/** Seconds of the layer between which any of them works. */
export const BEHAVIOUR_SPAN = ['from', 'to'];
