// Transitions in which flat shapes in three colours sweep over the picture and hide the cut.
import { workBuffer } from '../../../base/surface';
import { clamp } from '../../../base/values/numbers';
import { inPieces } from '../../blur/pieces';
import { _rnd } from '../../effects/random';
import type { Ctx } from '../../types';
import type { LookFrame, Looks } from '../look';
import { clippedTo } from '../tools/drawing';
import { phase, TEASE } from '../tools/easing';
import { disc, fillRaised, polygon, shadowReach } from '../tools/shapes';

const OUTLINE = '#111';
const SHADOW = 0.35;

function bars3({ g, W, H, p, u, colors, drawA, drawB }: LookFrame): void {
  const e = TEASE.inOutCubic(p);
  const slant = 0.42 * H;
  const width = 0.26 * W;
  /** The trailing edge of all three; an edge is named by its place at half the frame's height. */
  const back = -3 * width - slant + e * (W + 3 * width + 2 * slant);
  const between = (left: number, right: number) =>
    polygon(g, [
      [left + slant / 2, 0],
      [right + slant / 2, 0],
      [right - slant / 2, H],
      [left - slant / 2, H],
    ]);
  drawA();
  clippedTo(g, () => between(-slant, back + 2), drawB);
  colors().forEach((color, i) => {
    // The middle one floats against the others.
    const left = back + i * width + (i === 1 ? Math.sin(Math.PI * e) * 0.08 * width : 0);
    g.beginPath();
    between(left, left + width + 2);
    fillRaised(g, color, SHADOW, 26 * u);
  });
  g.strokeStyle = 'rgba(255,255,255,0.95)';
  g.lineCap = 'square';
  for (const [x, lineWidth] of [
    [back + 3 * width + 2, 7 * u],
    [back, 3 * u],
  ] as const) {
    g.lineWidth = lineWidth;
    g.beginPath();
    g.moveTo(x - slant / 2, H);
    g.lineTo(x + slant / 2, 0);
    g.stroke();
  }
}

const RIBBONS = 9;

function ribbons({ g, W, H, p, colors, drawA, drawB }: LookFrame): void {
  const length = 0.34 * W;
  const rows = Array.from({ length: RIBBONS }, (_, i) => {
    const delay = (((5 * i) % RIBBONS) / RIBBONS) * 0.28;
    const tip = -length + TEASE.inOutCubic(phase(p, delay, 0.72)) * (W + 2 * length);
    const tail = clamp(tip - length, 0, W);
    const fromLeft = i % 2 === 0;
    return {
      y: Math.floor((i * H) / RIBBONS),
      ribbon: fromLeft ? tip - length : W - tip,
      revealed: fromLeft ? 0 : W - tail,
      tail,
    };
  });
  const height = Math.ceil(H / RIBBONS) + 1;
  drawA();
  clippedTo(g, () => rows.forEach(({ y, revealed, tail }) => g.rect(revealed, y, tail, height)), drawB);
  const three = colors();
  rows.forEach(({ y, ribbon }, i) => {
    g.fillStyle = three[i % 3]!;
    g.fillRect(ribbon, y, length, height);
  });
}

function shapes({ g, W, H, p, u, D, colors, drawActive }: LookFrame): void {
  drawActive();
  g.translate(W / 2, H / 2);
  const three = colors();
  [0, 1, 2].forEach((i) => {
    const size =
      TEASE.outBack(phase(p, 0.07 * i, 0.36), 1.4) * (1 - TEASE.outCubic(phase(p, 0.5 + 0.04 * i, 0.3)));
    if (size <= 0.001) return;
    const r = (i === 2 ? 1.12 : 0.56) * D * size;
    g.save();
    g.rotate((p - 0.5) * (i - 1) * 2.4);
    g.beginPath();
    if (i === 0) disc(g, 0, 0, r);
    else if (i === 1) g.rect(-r, -r, 2 * r, 2 * r);
    else {
      const corner = (n: number) => -Math.PI / 2 + (2 * Math.PI * n) / 3;
      polygon(
        g,
        [0, 1, 2].map((n) => [Math.cos(corner(n)) * r, Math.sin(corner(n)) * r]),
      );
    }
    fillRaised(g, three[i], SHADOW, 40 * u);
    g.restore();
  });
}

const SPIKES = 14;
/** Sizes of the star's layers, the largest first. */
const STAR_LAYERS = [1, 0.8, 0.42];

function comicBurst({ g, W, H, p, u, D, colors, drawActive }: LookFrame): void {
  drawActive();
  const grown = phase(p, 0, 0.46);
  const grow = TEASE.inOutCubic(grown) * (1 + 0.08 * Math.sin(Math.PI * grown));
  const hole = TEASE.outCubic(phase(p, 0.5, 0.5));
  const full = 0.75 * D;
  const three = colors();
  g.translate(W / 2, H / 2);
  g.strokeStyle = OUTLINE;
  g.lineWidth = 8 * u;
  STAR_LAYERS.forEach((share, layer) => {
    const outer = 1.25 * full * grow * share + 1.6 * full * hole;
    if (outer <= 0.5) return;
    g.beginPath();
    polygon(
      g,
      Array.from({ length: 2 * SPIKES }, (_, j) => {
        const angle = 0.8 * p + (j * Math.PI) / SPIKES;
        const r = outer * (j % 2 === 1 ? 0.72 : 0.9 + 0.1 * _rnd(j));
        return [Math.cos(angle) * r, Math.sin(angle) * r];
      }),
    );
    if (hole > 0) disc(g, 0, 0, 1.35 * full * hole * (1.3 - 0.3 * share));
    g.fillStyle = three[layer]!;
    g.fill('evenodd');
    g.stroke();
  });
  if (grow <= 0.3 || hole >= 0.6) return;
  const step = 26 * u;
  const reach = 0.55 * full * grow;
  g.fillStyle = 'rgba(229,9,20,0.35)';
  g.beginPath();
  for (let y = -reach; y <= reach; y += step) {
    if (Math.abs(y) > H / 2 + step) continue;
    for (let x = -reach; x <= reach; x += step) {
      const distance = Math.hypot(x, y);
      if (distance > reach || distance < 1.35 * full * hole || Math.abs(x) > W / 2 + step) continue;
      disc(g, x, y, (0.28 * step * distance) / reach);
    }
  }
  g.fill();
}

function circles({ g, W, H, p, u, colors, drawA, drawB }: LookFrame): void {
  const [x, y] = [0.16 * W, 0.84 * H];
  const full = 1.02 * Math.hypot(W - x, y);
  const radius = (delay: number) => TEASE.inOutCubic(phase(p, delay, 0.62)) * full;
  drawA();
  colors().forEach((color, i) => {
    const r = radius(0.1 * i);
    if (r <= 0.5) return;
    g.beginPath();
    disc(g, x, y, r);
    fillRaised(g, color, SHADOW, 30 * u);
  });
  const r = radius(0.38);
  if (r === 0) return;
  clippedTo(g, () => disc(g, x, y, r), drawB);
  if (r >= 0.999 * full) return;
  g.strokeStyle = '#fff';
  g.lineWidth = 7 * u;
  g.beginPath();
  disc(g, x, y, r);
  g.stroke();
}

function zigzag({ g, W, H, p, u, colors, drawA, drawB }: LookFrame): void {
  const tooth = 0.055 * H;
  const band = 0.26 * H;
  const blur = 26 * u;
  const hidden = tooth + shadowReach(blur);
  const bottom = -hidden + TEASE.inOutCubic(p) * (H + band + 2 * hidden);
  const top = bottom - band;
  const line = (y: number) =>
    Array.from(
      { length: 11 },
      (_, i) => [(-0.05 + 0.11 * i) * W, y + (i % 2 === 0 ? -tooth : tooth)] as const,
    );
  const between = (upper: number, lower: number) => polygon(g, [...line(upper), ...line(lower).reverse()]);
  drawA();
  clippedTo(g, () => between(-H - 4 * tooth, top), drawB);
  const [first, second] = colors();
  g.beginPath();
  between(top, top + band / 2);
  fillRaised(g, first, 0.45, blur);
  g.fillStyle = second;
  g.beginPath();
  between(top + band / 2, bottom);
  g.fill();
  g.strokeStyle = OUTLINE;
  g.lineWidth = 9 * u;
  g.lineJoin = 'miter';
  for (const y of [bottom, top]) {
    g.beginPath();
    line(y).forEach(([x, at]) => g.lineTo(x, at));
    g.stroke();
  }
}

const BRISTLES = 14;
const STROKE_POINTS = 16;
const painted = workBuffer();

/** One of the three strokes of a brush, forth, back and forth again; `q` is how far it has come. */
function stroke(g: Ctx, W: number, H: number, i: number, q: number, color: string): void {
  if (q <= 0) return;
  const start = i === 1 ? 1.12 * W : -0.12 * W;
  const way = (i === 1 ? -1.24 : 1.24) * W * q;
  const width = 0.46 * H;
  g.strokeStyle = color;
  g.lineCap = 'round';
  g.lineJoin = 'round';
  const line = (offset: number, lineWidth: number, reach: number) => {
    g.lineWidth = lineWidth;
    g.beginPath();
    for (let s = 0; s <= STROKE_POINTS; s++) {
      const x = start + (way * reach * s) / STROKE_POINTS;
      g.lineTo(x, ((2 * i + 1) * H) / 6 + 0.025 * H * Math.sin((2 * Math.PI * x) / W + i) + offset);
    }
    g.stroke();
  };
  line(0, width, 1);
  for (let b = 0; b < BRISTLES; b++) {
    const random = (n: number) => _rnd(50 * i + 3 * b + n);
    const reach = clamp(1 + ((random(3) - 0.35) * 0.12) / Math.max(0.2, q), 0, 1.1);
    line((random(1) - 0.5) * 1.12 * width, width * (0.04 + 0.06 * random(2)), reach);
  }
}

function brush({ g, W, H, p, colors, drawA, drawB, snapB }: LookFrame): void {
  if (p >= 1) {
    drawB();
    return;
  }
  const progress = (i: number, lead: number) => TEASE.inOutSine(phase(p + lead, 0.26 * i, 0.48));
  drawA();
  colors().forEach((color, i) => stroke(g, W, H, i, progress(i, 0.07), color));
  const source = snapB();
  const picture = painted(source.width, source.height);
  picture.scale(source.width / W, source.height / H);
  [0, 1, 2].forEach((i) => stroke(picture, W, H, i, progress(i, 0), '#fff'));
  picture.globalCompositeOperation = 'source-in';
  inPieces(picture, () => picture.drawImage(source, 0, 0, W, H));
  g.drawImage(picture.canvas, 0, 0, W, H);
}

function dots({ g, W, H, p, colors, drawA, drawB }: LookFrame): void {
  if (p >= 1) {
    drawB();
    return;
  }
  const step = W / 22;
  const largest = 0.74 * step;
  const points = Array.from({ length: Math.ceil(W / step) + 1 }, (_, i) =>
    Array.from({ length: Math.ceil(H / step) + 1 }, (_, j) => {
      const [x, y] = [i * step, j * step];
      const wave = 1.7 * p - 0.7 * ((0.65 * x) / W + (0.35 * y) / H);
      return {
        x,
        y,
        color: (i + j) % 3,
        paint: TEASE.outCubic(phase(wave, 0, 0.45)),
        picture: TEASE.inOutCubic(phase(wave, 0.18, 0.5)),
      };
    }),
  ).flat();
  drawA();
  colors().forEach((fill, color) => {
    g.fillStyle = fill;
    g.beginPath();
    for (const point of points) {
      if (point.color === color && point.paint > 0 && point.picture < 1) {
        disc(g, point.x, point.y, point.paint * largest);
      }
    }
    g.fill();
  });
  clippedTo(
    g,
    () => {
      for (const { x, y, picture } of points) if (picture > 0) disc(g, x, y, picture * largest);
    },
    drawB,
  );
}

/** The user can choose the colours of each of them. */
export const GRAPHIC = {
  bars3,
  ribbons,
  shapes,
  comicBurst,
  circles,
  zigzag,
  brush,
  dots,
} satisfies Looks;
