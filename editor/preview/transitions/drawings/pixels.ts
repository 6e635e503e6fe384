// Transitions that cut a frame into pieces, bands or copies.
import { workBuffer } from '../../../base/surface';
import { inPieces } from '../../blur/pieces';
import { rnd } from '../../effects/random';
import type { LookFrame, Looks } from '../look';
import { aboutCentre, BLEED, clippedTo, drawPiece, fillFrame, inWholePixels } from '../tools/drawing';
import { phase, TEASE } from '../tools/easing';
import { drawRushing } from '../tools/streaks';

const BANDS = 14;
const NOISE_BLOCKS = 9;
const TURNED_COLOURS = [
  { hue: 120, side: 1 },
  { hue: -120, side: -1 },
];

/** They have half as many pixels across: over the picture itself nobody sees more. */
const ghostSource = workBuffer();
/**
 * Separate from the buffer above, because the small picture is read while this one is being
 * filled.
 */
const ghosts = workBuffer();

function glitch(frame: LookFrame): void {
  const { g, W, H, p, k, snapActive, part } = frame;
  const source = snapActive();
  const seed = Math.floor(22 * p);
  // Each band is higher than its share by the bleed, so rounding leaves no seam between
  // neighbours.
  const height = Math.ceil(H / BANDS) + BLEED;
  for (let i = 0; i < BANDS; i++) {
    const y = Math.round((i * H) / BANDS);
    // Only bands whose random number exceeds 0.45 move, by at most a tenth of the width to either
    // side. The whole picture takes part in steps, since the seed changes 22 times.
    const shift = rnd(seed, i) > 0.45 ? inWholePixels(g, (rnd(seed + 1, i) - 0.5) * 0.2 * k * W) : 0;
    // What leaves on one side comes back on the other.
    for (const x of shift === 0 ? [0] : [shift, shift - Math.sign(shift) * W]) {
      // With W = 1920 and a shift of 100 the copies start at 100 and -1820, so they meet at 100
      // and leave no gap.
      g.drawImage(source, ...part(0, y, W, height), x, y, W, height);
    }
  }
  // At both ends the bands lie in place, and neither ghosts nor noise are wanted.
  if (k === 0) return;
  const small = ghostSource(source.width / 2, source.height / 2);
  small.drawImage(source, 0, 0, small.canvas.width, small.canvas.height);
  const layer = ghosts(source.width / 2, source.height / 2);
  // From here on the layer is drawn in frame units, although it has fewer pixels.
  layer.scale(layer.canvas.width / W, layer.canvas.height / H);
  layer.globalCompositeOperation = 'lighter';
  // Two of them at full strength would be too bright for the layer.
  layer.globalAlpha = 1 / TURNED_COLOURS.length;
  for (const { hue, side } of TURNED_COLOURS) {
    layer.filter = `hue-rotate(${hue}deg) saturate(2.5)`;
    inPieces(layer, () => layer.drawImage(small.canvas, side * 16 * k, 0, W, H));
  }
  g.save();
  g.globalCompositeOperation = 'lighter';
  // Multiplying by the number of colours undoes the dimming in the layer: 0.5 * 0.56 k leaves each
  // ghost at 0.28 k.
  g.globalAlpha = 0.28 * k * TURNED_COLOURS.length;
  g.drawImage(layer.canvas, 0, 0, W, H);
  g.restore();
  g.save();
  g.globalAlpha = k;
  for (let i = 0; i < NOISE_BLOCKS; i++) {
    const random = (n: number) => rnd(seed + n, i);
    if (random(2) < 0.55) continue;
    const w = (0.05 + 0.25 * random(5)) * W;
    g.fillStyle = random(7) > 0.5 ? 'rgba(0,255,230,0.3)' : 'rgba(255,0,90,0.3)';
    g.fillRect(random(3) * W - w / 2, random(4) * H, w, (0.008 + 0.05 * random(6)) * H);
  }
  g.restore();
}

function shatter(frame: LookFrame): void {
  const { g, W, H, ease, drawB, snapA } = frame;
  drawB();
  // The pieces have faded out at an ease of about 0.87, and from then on B is drawn alone.
  const alpha = 1 - 1.15 * ease;
  if (alpha <= 0) return;
  const source = snapA();
  const [columns, rows] = [8, 5];
  const [w, h] = [W / columns, H / rows];
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const direction = 2 * Math.PI * rnd(column, row);
      // The square makes the pieces start slowly. The fall added below grows with the same square,
      // so each piece keeps to a straight line.
      const distance = (0.35 + 0.9 * rnd(column + 9, row)) * Math.max(W, H) * ease ** 2;
      const x = (column + 0.5) * w;
      const y = (row + 0.5) * h;
      g.save();
      g.globalAlpha = alpha;
      g.translate(
        x + Math.cos(direction) * distance,
        y + Math.sin(direction) * distance + 0.4 * H * ease ** 2,
      );
      g.rotate((rnd(column, row + 7) - 0.5) * 3.2 * ease);
      g.scale(1 - 0.25 * ease, 1 - 0.25 * ease);
      // Moves the origin back, so that the piece is drawn at its place in the frame but turns and
      // shrinks about its own centre.
      g.translate(-x, -y);
      drawPiece(frame, source, column * w, row * h, w, h);
      g.restore();
    }
  }
}

const WALL_SLICES = 48;
/** Height of the edge that both walls of the cube share, in frame heights. */
const FAR_EDGE = 0.76;
/** The cube turns out of the flat picture, and back into it, in this share of the transition. */
const UNFOLDING = 0.15;

/** What changes along a wall from its left edge to its right one. */
type Range = [left: number, right: number];

/** One face of the cube; `heights` in frame heights, `shades` 0..1. */
function wall(
  { g, W, H, part }: LookFrame,
  source: HTMLCanvasElement,
  x0: number,
  width: number,
  heights: Range,
  shades: Range,
): void {
  // At either end of the turn one wall has no width left, and it is skipped.
  if (width < 0.5) return;
  // Half heights in pixels, since the wall lies evenly above and below the middle of the frame.
  const [left, right] = heights.map((height) => (H * height) / 2);
  const heightAt = (share: number) => 2 * (left + (right - left) * share);
  clippedTo(
    g,
    () => {
      g.moveTo(x0, H / 2 - left);
      g.lineTo(x0 + width, H / 2 - right);
      g.lineTo(x0 + width, H / 2 + right);
      g.lineTo(x0, H / 2 + left);
    },
    () => {
      for (let i = 0; i < WALL_SLICES; i++) {
        // As high as its higher side: the outline cuts the rest off without steps.
        const height = Math.max(heightAt(i / WALL_SLICES), heightAt((i + 1) / WALL_SLICES));
        const x = x0 + (i * width) / WALL_SLICES;
        const strip = part((i * W) / WALL_SLICES, 0, W / WALL_SLICES, H);
        // One pixel wider than its share, so that no gap shows between slices. The next slice
        // covers the excess, and the clip cuts it off at the last.
        g.drawImage(source, ...strip, x, (H - height) / 2, width / WALL_SLICES + 1, height);
      }
      const shade = g.createLinearGradient(x0, 0, x0 + width, 0);
      // The index serves as the position in the gradient: 0 for the left shade, 1 for the right
      // one.
      shades.forEach((dark, end) => shade.addColorStop(end, `rgba(0,0,0,${dark})`));
      g.fillStyle = shade;
      g.fillRect(x0, 0, width, H);
    },
  );
}

function cube(frame: LookFrame): void {
  const { W, p, ease, snapA, snapB } = frame;
  const left = 1 - ease;
  // Measured from the nearer end: 0 at both ends and 1 between p = 0.15 and 0.85.
  const depth = TEASE.inOutSine(phase(Math.min(p, 1 - p), 0, UNFOLDING));
  const edge = 1 - (1 - FAR_EDGE) * depth;
  fillFrame(frame, '#000');
  // Both walls get the same `edge` where they meet, so the cube has no step there. Halfway, each
  // is half the frame wide, 0.89 high outside and 0.76 at the shared edge. At the start A is flat,
  // unshaded and fills the frame, and at the end B does.
  wall(frame, snapA(), 0, left * W, [1 - 0.22 * ease, edge], [0.05 * ease, 0.45 * ease]);
  wall(frame, snapB(), left * W, ease * W, [edge, 1 - 0.22 * left], [0.45 * left, 0.05 * left]);
}

function mosaic(frame: LookFrame): void {
  const { g, W, H, ease, drawA, snapB } = frame;
  drawA();
  const source = snapB();
  const [columns, rows] = [10, 6];
  const [w, h] = [W / columns, H / rows];
  for (let column = 0; column < columns; column++) {
    for (let row = 0; row < rows; row++) {
      // A piece waits up to 0.8 of the ease and then takes 0.2, so the latest are complete just at
      // the end.
      const progress = phase(ease, 0.8 * rnd(column, row), 0.2);
      if (progress === 0) continue;
      const x = (column + 0.5) * w;
      const y = (row + 0.5) * h;
      g.save();
      g.globalAlpha = progress;
      g.translate(x, y);
      // Grows from half its size while it fades in.
      g.scale(0.5 + 0.5 * progress, 0.5 + 0.5 * progress);
      g.translate(-x, -y);
      drawPiece(frame, source, column * w, row * h, w, h);
      g.restore();
    }
  }
}

function warp(frame: LookFrame): void {
  const { g, W, H, k, snapActive } = frame;
  const source = snapActive();
  aboutCentre(frame, 1 + 0.4 * k, 0, () => drawRushing(frame, source, 6, 0.055 * k, 0.14 * k));
  if (k === 0) return;
  const glow = g.createRadialGradient(W / 2, H / 2, 0, W / 2, H / 2, 0.7 * Math.max(W, H));
  glow.addColorStop(0, 'rgba(255,255,255,0.9)');
  glow.addColorStop(1, 'rgba(255,255,255,0)');
  // The power holds the glow back: at k = 0.5 its alpha is about 0.12 instead of 0.275.
  fillFrame(frame, glow, 0.55 * k ** 2.2);
}

/** The cut flashes until the transition has come so far. */
const FLASH_END = 0.35;

function split(frame: LookFrame): void {
  const { g, W, H, ease, drawB, snapA, part } = frame;
  drawB();
  // Each half has to travel half the frame's height. This is reached at an ease of about 0.67, and
  // after that B is left alone.
  const off = 1.1 * H * ease ** 2;
  const half = H / 2;
  if (off >= half) return;
  const source = snapA();
  g.drawImage(source, ...part(0, 0, W, half), 0, -off, W, half);
  g.drawImage(source, ...part(0, half, W, half), 0, half + off, W, half);
  if (ease >= FLASH_END) return;
  g.save();
  // Fades in step with the limit above, so the lines reach 0 where they stop being drawn and don't
  // vanish with a jump.
  g.globalAlpha = 1 - ease / FLASH_END;
  g.fillStyle = '#fff';
  // The two lines follow the torn edges as these move apart.
  g.fillRect(0, half - 2 - off, W, 3);
  g.fillRect(0, half + off, W, 3);
  g.restore();
}

const FLAMES = 44;

function burn({ g, W, H, p, ease, u, D, drawA, drawB }: LookFrame): void {
  drawA();
  // The circle always keeps a positive radius, even at the very start.
  const radius = Math.max(0.01, (1.12 * ease * D) / 2);
  clippedTo(g, () => g.arc(W / 2, H / 2, radius, 0, 2 * Math.PI), drawB);
  // At the ends the ring of flames would spoil a frame that should show one clip alone.
  if (ease <= 0.001 || ease >= 0.999) return;
  // Changes in 18 steps, so the flames flicker in place of gliding. Their size depends on the
  // index only and stays the same.
  const jitter = Math.floor(18 * p);
  g.save();
  g.globalCompositeOperation = 'lighter';
  for (let i = 0; i < FLAMES; i++) {
    const angle = (2 * Math.PI * i) / FLAMES;
    // Scatters the flames by up to 7 percent of the radius to both sides, which hides the hard
    // edge of the circle.
    const distance = radius * (1 + 0.14 * (rnd(i, jitter) - 0.5));
    const x = W / 2 + Math.cos(angle) * distance;
    const y = H / 2 + Math.sin(angle) * distance;
    const size = 2.2 * (26 + 34 * rnd(i, 3)) * u;
    const flame = g.createRadialGradient(x, y, 0, x, y, size);
    flame.addColorStop(0, 'rgba(255,240,180,0.85)');
    flame.addColorStop(0.4, 'rgba(255,120,10,0.5)');
    flame.addColorStop(1, 'rgba(255,60,0,0)');
    g.fillStyle = flame;
    g.fillRect(x - size, y - size, 2 * size, 2 * size);
  }
  g.restore();
}

export const PIXELS = { glitch, shatter, cube, mosaic, warp, split, burn } satisfies Looks;
