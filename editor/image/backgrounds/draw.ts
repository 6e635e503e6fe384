// Draws a background clip over the whole frame.
import { clamp, radians } from '../../base/values/numbers';
import { parseColor, rgba } from '../../base/values/colours';
import type { BgSpec, Clip } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { numberOr, type BgBlob, type BgStop } from './spec';
import { _split, _splitZapas } from './split';

/**
 * Painters may change the fill style freely, since `draw` restores the state of `g` after them.
 */
type Draw = (g: Ctx, spec: BgSpec, W: number, H: number) => void;

const DEFAULT_COLOURS = ['#00d5b0', '#00204a'];

const listOf = <T>(list: T[] | undefined): T[] => (Array.isArray(list) ? list.filter(Boolean) : []);

/**
 * Own stops win over `c1` and `c2`, whose index doubles as the position: with only `c1` set to
 * '#ffffff', the result is white at 0 and '#00204a' at 1.
 */
function stopsOf({ stops, c1, c2 }: BgSpec): BgStop[] {
  const own = listOf(stops);
  if (own.length > 0) return own;
  return [c1, c2].map((colour, p) => ({ p, c: colour || DEFAULT_COLOURS[p] }));
}

function fill(g: Ctx, style: string | CanvasGradient, W: number, H: number): void {
  g.fillStyle = style;
  g.fillRect(0, 0, W, H);
}

/** A stop that can't be read is left out. */
function fillWithStops(g: Ctx, gradient: CanvasGradient, spec: BgSpec, W: number, H: number): void {
  for (const { p, c } of stopsOf(spec)) {
    // `addColorStop` throws on a position outside 0..1 or a colour it can't parse, and one bad
    // stop would then cost the whole background.
    if (Number.isFinite(p) && parseColor(c)) gradient.addColorStop(clamp(p, 0, 1), rgba(c));
  }
  fill(g, gradient, W, H);
}

const drawLinear: Draw = (g, spec, W, H) => {
  const angle = radians(numberOr(spec.angle, 180));
  // 0 degrees points up and 90 to the right. At 135 degrees a 160 × 90 frame gets a line from
  // about (23, 13) to (137, 77); past its ends the outer colours continue flat.
  const [dx, dy] = [(Math.sin(angle) * W) / 2, (-Math.cos(angle) * H) / 2];
  const gradient = g.createLinearGradient(W / 2 - dx, H / 2 - dy, W / 2 + dx, H / 2 + dy);
  fillWithStops(g, gradient, spec, W, H);
};

const drawRadial: Draw = (g, spec, W, H) => {
  const [x, y] = [numberOr(spec.cx, 0.5) * W, numberOr(spec.cy, 0.4) * H];
  // Canvas throws on a negative radius.
  const r = Math.max(0, numberOr(spec.r, 1.1) * Math.max(W, H));
  fillWithStops(g, g.createRadialGradient(x, y, 0, x, y, r), spec, W, H);
};

const drawConic: Draw = (g, spec, W, H) => {
  const [x, y] = [numberOr(spec.cx, 0.5) * W, numberOr(spec.cy, 0.5) * H];
  fillWithStops(g, g.createConicGradient(radians(numberOr(spec.angle, 0)), x, y), spec, W, H);
};

function drawBlob(g: Ctx, { x, y, c, r, a }: BgBlob, W: number, H: number): void {
  if (!Number.isFinite(x) || !Number.isFinite(y) || !parseColor(c)) return;
  // A radius of zero or an unreadable one becomes 0.6, and a negative one loses its sign.
  const radius = Math.abs(numberOr(r, 0) || 0.6) * Math.max(W, H);
  const light = g.createRadialGradient(x * W, y * H, 0, x * W, y * H, radius);
  light.addColorStop(0, rgba(c, numberOr(a, 0.9)));
  // Fades to the same colour without alpha, because fading to transparent black would darken the
  // rim.
  light.addColorStop(1, rgba(c, 0));
  fill(g, light, W, H);
}

const drawMesh: Draw = (g, { base, blobs }, W, H) => {
  fill(g, rgba(base || '#0b1020'), W, H);
  for (const blob of listOf(blobs)) drawBlob(g, blob, W, H);
};

const drawSplit: Draw = (g, spec, W, H) => {
  // Films of 2160 lines have more pixels than the project.
  const sharpness = Math.max(1, Math.min(g.canvas.width / W, g.canvas.height / H));
  // A 1920 × 1080 project on a 3840 × 2160 canvas has sharpness 2, so the landscape is made at
  // full size and drawn back into W × H. At least one pixel is kept, as `drawImage` throws on an
  // empty canvas.
  const [w, h] = [W, H].map((length) => Math.max(1, Math.round(length * sharpness)));
  try {
    g.drawImage(_split(spec, w, h), 0, 0, W, H);
  } catch (error) {
    console.warn('tło z dwóch części:', error);
    _splitZapas(g, spec, W, H);
  }
};

const KINDS = new Map<BgSpec['kind'], Draw>([
  ['solid', (g, spec, W, H) => fill(g, rgba(spec.c1 || stopsOf(spec)[0].c), W, H)],
  ['radial', drawRadial],
  ['conic', drawConic],
  ['mesh', drawMesh],
  ['split', drawSplit],
]);

/** `W` × `H` is the frame in the units of `g`. */
export function draw(g: Ctx, { bg = {} }: Pick<Clip, 'bg'>, W: number, H: number, alpha = 1): void {
  g.save();
  try {
    g.globalAlpha = alpha;
    // 'gradient' has no entry in `KINDS`; it comes here to `drawLinear`, as does a clip without a
    // kind.
    (KINDS.get(bg.kind) ?? drawLinear)(g, bg, W, H);
  } finally {
    g.restore();
  }
}
