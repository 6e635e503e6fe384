// Transitions of liquid and light: ink, water, the blades of a lens, light that leaks onto the film.
import { workBuffer } from '../../../base/surface';
import { rnd } from '../../effects/random';
import type { LookFrame, Looks } from '../look';
import { aboutCentre, clippedTo, fillFrame } from '../tools/drawing';
import { phase, TEASE } from '../tools/easing';
import { polygon } from '../tools/shapes';

const BLOTS = 7;
const OUTLINE_POINTS = 64;

/** Adds the outline of an ink blot to the path; it wobbles and creeps as `p` runs. */
function traceBlot({ g, p }: LookFrame, blot: number, x: number, y: number, radius: number): void {
  const shift = (n: number) => 2 * Math.PI * rnd(blot, n);
  polygon(
    g,
    Array.from({ length: OUTLINE_POINTS }, (_, j) => {
      const angle = (2 * Math.PI * j) / OUTLINE_POINTS;
      const wobble =
        1 +
        0.1 * Math.sin(3 * angle + shift(5) + 1.5 * p) +
        0.06 * Math.sin(7 * angle + shift(6) - 2 * p) +
        0.035 * Math.sin(13 * angle + shift(7));
      return [x + Math.cos(angle) * radius * wobble, y + Math.sin(angle) * radius * wobble];
    }),
  );
}

function ink(frame: LookFrame): void {
  const { g, W, H, p, u, D, drawA, drawB } = frame;
  const trace = () => {
    for (let i = 0; i < BLOTS; i++) {
      const random = (n: number) => rnd(i, n);
      const main = i === 0;
      const spread = TEASE.outCubic(main ? phase(p, 0, 0.95) : phase(p, 0.06 + 0.4 * random(3), 0.5));
      const radius = main ? 0.74 * D * spread ** 2 : D * (0.1 + 0.16 * random(4)) * spread;
      if (radius < 1) continue;
      const x = main ? 0.4 + 0.2 * random(1) : random(1);
      const y = main ? 0.4 + 0.2 * random(2) : random(2);
      traceBlot(frame, i, W * x, H * y, radius);
    }
  };
  drawA();
  if (p > 0.02 && p < 0.95) {
    // The second clip covers its inner half.
    g.strokeStyle = 'rgba(8,8,18,0.4)';
    g.lineWidth = Math.max(2, 14 * u);
    g.lineJoin = 'round';
    g.beginPath();
    trace();
    g.stroke();
  }
  clippedTo(g, trace, drawB);
  if (p > 0.88) drawB(phase(p, 0.88, 0.12));
}

const waves = workBuffer();

function ripple(frame: LookFrame): void {
  const { g, W, H, p, snapA, snapB } = frame;
  const strength = Math.sin(Math.PI * p);
  const mix = TEASE.inOutCubic(phase(p, 0.3, 0.4));
  const picture = snapA();
  const layer = picture.getContext('2d')!;
  layer.resetTransform();
  if (mix > 0) {
    layer.globalAlpha = mix;
    layer.drawImage(snapB(), 0, 0);
  }
  if (strength >= 0.01) {
    // In whole pixels of the picture, which is many times faster.
    const { width: w, height: h } = picture;
    const time = 14 * p;
    const rows = waves(w, h);
    const rowHeight = Math.max(1, Math.round(h / 360));
    for (let y = 0; y < h; y += rowHeight) {
      const shift = 0.03 * w * strength * Math.sin((2 * Math.PI * 3.2 * y) / h + time);
      rows.drawImage(picture, 0, y, w, rowHeight, Math.round(shift), y, w, rowHeight);
    }
    layer.reset();
    const columnWidth = Math.max(1, Math.round(w / 640));
    const shiftAt = (x: number) =>
      Math.round(0.035 * h * strength * Math.sin((2 * Math.PI * 2.6 * x) / w - 0.8 * time));
    for (let x = 0, end = 0; x < w; x = end) {
      // Columns cost by their number: those that move alike are copied together.
      do end += columnWidth;
      while (end < w && shiftAt(end) === shiftAt(x));
      layer.drawImage(rows.canvas, x, 0, end - x, h, x, shiftAt(x), end - x, h);
    }
  }
  // Enlarged a little, which hides the torn edges.
  aboutCentre(frame, strength < 0.01 ? 1 : 1 + 0.084 * strength, 0, () => g.drawImage(picture, 0, 0, W, H));
}

const BLADES = 6;

function aperture(frame: LookFrame): void {
  const { g, W, H, p, u, D, drawActive } = frame;
  const closed = p < 0.5 ? TEASE.inOutCubic(phase(p, 0, 0.45)) : 1 - TEASE.outCubic(phase(p, 0.55, 0.45));
  if (closed < 1) drawActive();
  if (closed <= 0.001) return;
  // The hexagon's sides clear the corners of the frame.
  const widest = (1.03 * D) / 2 / Math.cos(Math.PI / BLADES);
  const radius = widest * (1 - closed);
  const angles = Array.from(
    { length: BLADES },
    (_, j) => (closed * Math.PI) / 2.2 + (2 * Math.PI * j) / BLADES,
  );
  const corners = angles.map((angle) => [Math.cos(angle) * radius, Math.sin(angle) * radius] as const);
  g.translate(W / 2, H / 2);
  const metal = g.createRadialGradient(0, 0, 0, 0, 0, D / 2);
  metal.addColorStop(0, '#202026');
  metal.addColorStop(1, '#060608');
  g.fillStyle = metal;
  g.beginPath();
  g.rect(-W / 2, -H / 2, W, H);
  polygon(g, corners);
  g.fill('evenodd');
  g.lineWidth = Math.max(1, 2 * u);
  g.strokeStyle = 'rgba(255,255,255,0.09)';
  g.beginPath();
  corners.forEach(([x, y], j) => {
    // Each edge goes on in the direction of the hexagon's side that ends here.
    const direction = angles[j] + Math.PI / 2 - Math.PI / BLADES;
    g.moveTo(x, y);
    g.lineTo(x + Math.cos(direction) * 1.6 * widest, y + Math.sin(direction) * 1.6 * widest);
  });
  g.stroke();
  if (radius <= 1) return;
  g.strokeStyle = 'rgba(255,255,255,0.14)';
  g.beginPath();
  polygon(g, corners);
  g.stroke();
}

const LEAKS = [
  { color: '255,120,30', offset: 0, height: 0.32, speed: 1 },
  { color: '255,40,90', offset: 0.12, height: 0.7, speed: 0.85 },
  { color: '255,205,120', offset: -0.08, height: 0.5, speed: 1.15 },
];

/** Soft light needs few pixels. */
const LIGHT_REDUCTION = 8;
const lights = workBuffer();

function leak(frame: LookFrame): void {
  const { g, W, H, p, drawA, drawB } = frame;
  const strength = Math.sin(Math.PI * p);
  const mix = TEASE.inOutCubic(phase(p, 0.3, 0.4));
  drawA();
  if (mix > 0) drawB(mix);
  const layer = lights(W / LIGHT_REDUCTION, H / LIGHT_REDUCTION);
  layer.scale(layer.canvas.width / W, layer.canvas.height / H);
  layer.globalCompositeOperation = 'screen';
  for (const { color, offset, height, speed } of LEAKS) {
    const x = (-0.35 + 1.7 * TEASE.inOutSine(phase(p * speed + offset, 0, 1))) * W;
    const y = (height + 0.08 * Math.sin(5 * p + 10 * offset)) * H;
    const light = layer.createRadialGradient(x, y, 0, x, y, (0.35 + 0.4 * strength) * Math.max(W, H));
    light.addColorStop(0, `rgba(${color},${0.6 * strength})`);
    light.addColorStop(0.45, `rgba(${color},${0.22 * strength})`);
    light.addColorStop(1, `rgba(${color},0)`);
    layer.fillStyle = light;
    layer.fillRect(0, 0, W, H);
  }
  g.globalCompositeOperation = 'screen';
  g.drawImage(layer.canvas, 0, 0, W, H);
  g.globalCompositeOperation = 'lighter';
  fillFrame(frame, 'rgb(255,235,210)', 0.16 * strength ** 2);
}

export const FLOWING = { ink, ripple, aperture, leak } satisfies Looks;
