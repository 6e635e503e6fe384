// Overlays of large lights: light leaks, a lens flare and fireworks.
import { disc, glow, glowInside, rgba, shade, trait, type Overlay } from './scene';

const { cos, floor, round, sin, PI } = Math;

export const lightleak: Overlay = (scene) => {
  const { g, t, amount, dw, dh } = scene;
  g.globalCompositeOperation = 'screen';
  const leak = (x: number, y: number, r: number, colour: string): void =>
    glowInside(scene, x * dw, y * dh, r, [
      [0, rgba(colour, 0.28 * amount + 0.08)],
      [1, rgba(colour, 0)],
    ]);
  leak(0.55 * sin(0.13 * t), 0.2 * cos(0.09 * t) - 0.25, 0.85 * dh, '255 140 80');
  leak(0.5 * cos(0.07 * t + 2), 0.2 * sin(0.11 * t) + 0.25, 0.7 * dh, '255 80 140');
};

/** Reflections in the lens: how far past the source towards the other side, size, colour. */
const REFLECTIONS: [along: number, size: number, colour: string][] = [
  [0.35, 0.03, '160 220 255'],
  [0.6, 0.05, '255 190 140'],
  [0.95, 0.025, '190 255 190'],
  [1.3, 0.06, '255 160 200'],
];

export const lensflare: Overlay = (scene) => {
  const { g, t, amount, dw, dh } = scene;
  g.globalCompositeOperation = 'screen';
  const x = (0.06 * sin(0.3 * t) - 0.28) * dw;
  const y = (0.05 * cos(0.23 * t) - 0.22) * dh;
  glowInside(scene, x, y, 0.35 * dh, [
    [0, rgba('255 250 235', 0.55 * amount + 0.25)],
    [0.25, rgba('255 220 160', 0.3 * amount)],
    [1, 'rgb(255 220 160 / 0)'],
  ]);

  g.save();
  g.translate(x, y);
  g.rotate(0.05 * t);
  const length = 0.55 * dh;
  const thickness = 0.012 * dh;
  g.fillStyle = shade(g.createLinearGradient(0, 0, length, 0), [
    [0, rgba('255 245 220', 0.28 * amount)],
    [1, 'rgb(255 245 220 / 0)'],
  ]);
  for (let i = 0; i < 6; i++) {
    g.rotate(PI / 3);
    g.fillRect(0, -thickness / 2, length, thickness);
  }
  g.restore();

  for (const [along, size, colour] of REFLECTIONS) {
    glow(g, x * (1 - along), y * (1 - along), 2 * size * dh, [
      [0, rgba(colour, 0.22 * amount)],
      [1, rgba(colour, 0)],
    ]);
  }
};

/** Seconds. */
const BURST = 1.15;
const BURST_SPARKS = 26;

export const fireworks: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalCompositeOperation = 'screen';
  const burst = floor(t / BURST);
  const age = t / BURST - burst;
  const x = (trait(burst, 1) - 0.5) * 0.8 * dw;
  const y = (trait(burst, 4) - 0.5) * 0.6 * dh - 0.1 * dh;
  const hue = round(360 * trait(burst, 7));
  g.globalAlpha = 0.9 * (1 - age);
  for (let k = 0; k < BURST_SPARKS; k++) {
    const angle = (2 * PI * k) / BURST_SPARKS + trait(burst, 9);
    const distance = age * (60 + 90 * trait(k + burst, 10)) * (1 + amount);
    g.fillStyle = `hsl(${hue} 95% ${round(60 + 25 * trait(k, 11))}%)`;
    const fall = 60 * age ** 2;
    disc(g, x + distance * cos(angle), y + distance * sin(angle) + fall, 2 + 2.5 * (1 - age));
  }
};
