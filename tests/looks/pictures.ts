// Scenes that take the place of photographs: a warm day in the mountains, a city at night, a person before a green screen.
import { rnd } from '../../editor/preview/effects/random';
import { figure } from './figure';

/**
 * The provider in film.ts reports each picture as 1920 × 1080 from constants of its own, so a
 * change of size here has to be made there too.
 */
const W = 1920;
const H = 1080;

type Scene = (g: CanvasRenderingContext2D) => void;

function paint(scene: Scene): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width: W, height: H });
  scene(canvas.getContext('2d')!);
  return canvas;
}

/**
 * Spreads the colours evenly from top to bottom: four of them get the stops 0, 1/3, 2/3 and 1. It
 * needs at least two, as a single one would divide 0 by 0.
 */
function sky(g: CanvasRenderingContext2D, colors: string[]): void {
  g.fillStyle = g.createLinearGradient(0, 0, 0, H);
  colors.forEach((color, i) => (g.fillStyle as CanvasGradient).addColorStop(i / (colors.length - 1), color));
  g.fillRect(0, 0, W, H);
}

const mountains: Scene = (g) => {
  sky(g, ['#2f7fc4', '#9fd0e8', '#ffe2b0', '#ffc27a']);
  g.fillStyle = '#fff6d8';
  g.shadowColor = '#ffe9a8';
  g.shadowBlur = 160;
  g.beginPath();
  g.arc(1380, 330, 95, 0, 2 * Math.PI);
  g.fill();
  // Without this the mountain ranges would glow like the sun, because the shadow stays set for
  // later fills.
  g.shadowColor = 'transparent';
  ['#8fa6b8', '#6b8a7a', '#4a7048', '#2c4a26'].forEach((color, range) => {
    g.fillStyle = color;
    g.beginPath();
    g.moveTo(0, H);
    for (let x = 0; x <= W; x += 8) {
      // Five sines of rising frequency and falling weight (1, 0.38, 0.21, 0.14, 0.11) keep the
      // swell within about ±1.84. `range * 2.4` shifts the waves, so that no two ridges run in
      // parallel.
      const swell = [1, 2.3, 5.1, 11, 23].reduce(
        (sum, n, i) => sum + Math.sin((x * n) / 300 + range * 2.4 + i * 1.7) / (i + 1) ** 1.4,
        0,
      );
      // From back to front the ridges lie at 520, 650, 780 and 910 and swing less, by factors of
      // 90, 76, 62 and 48. Each range is filled down to the lower edge and covers the foot of the
      // one before.
      g.lineTo(x, 520 + range * 130 - swell * (90 - range * 14));
    }
    g.lineTo(W, H);
    g.fill();
  });
};

const city: Scene = (g) => {
  sky(g, ['#0b1030', '#2b2a6b', '#8a3f86', '#f08a72']);
  g.fillStyle = '#f2f4ff';
  for (let i = 0; i < 160; i++) g.fillRect(rnd(i, 1) * W, rnd(i, 2) * 420, 3, 3);
  for (let row = 0; row < 3; row++) {
    for (let x = -40, i = 0; x < W; i++) {
      const width = 90 + 110 * rnd(i, row + 3);
      const top = 330 + row * 170 + 260 * rnd(i, row + 7);
      g.fillStyle = ['#4a3a78', '#2a2455', '#12122e'][row]!;
      g.fillRect(x, top, width, H);
      for (let y = top + 18; y < H; y += 34) {
        // A window is 13 wide, so stopping 18 before the wall leaves at least 5 pixels of it.
        for (let left = x + 14; left < x + width - 18; left += 28) {
          if (rnd(left, y) < 0.55) continue;
          g.fillStyle = rnd(y, left) > 0.2 ? '#ffd98a' : '#8fe3ff';
          g.fillRect(left, y, 13, 18);
        }
      }
      x += width + 6;
    }
  }
};

/**
 * The keys serve as media ids: the provider in film.ts finds a clip's frame by them. The scenes
 * are painted once, when this module is loaded.
 */
export const PICTURES = new Map([
  ['day', paint(mountains)],
  ['night', paint(city)],
  ['screen', figure('#2fc04a')],
]);
