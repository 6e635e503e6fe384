// Draws pictures on faces that are seen in perspective, pixel by pixel: neighbouring faces join without a seam.
import { stepped, surfPx, workBuffer } from '../../../base/surface';
import { clamp } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';
import { fillWhole, hasHoles, type Line, wholePixels } from './row';
import type { Corners, Point } from './solid';

/** A part of a texture, as shares of its width and height, and the corners between which it is drawn. */
export interface TexturedQuad {
  texture: ImageData;
  corners: Corners<Point>;
  across: readonly [from: number, to: number];
  down: readonly [from: number, to: number];
  /** Whether the left, right, upper and lower edge are smooth; others join a neighbour. */
  smooth: readonly [boolean, boolean, boolean, boolean];
  /** Darkens below 0, lightens above, up to 1. */
  tone?: number;
}

/**
 * The rows of the matrix that brings points of the surface to their place on a face, 0 to 1 across and down; null for a face
 * that is seen from its edge.
 */
export function _homInv([[x0, y0], [x1, y1], [x2, y2], [x3, y3]]: Corners<Point>): number[] | null {
  const [dx1, dx2, dx3] = [x1 - x2, x3 - x2, x0 - x1 + x2 - x3];
  const [dy1, dy2, dy3] = [y1 - y2, y3 - y2, y0 - y1 + y2 - y3];
  const area = dx1 * dy2 - dx2 * dy1;
  if (Math.abs(area) < 1e-9) return null;
  // Both are 0 without perspective.
  const g = (dx3 * dy2 - dx2 * dy3) / area;
  const h = (dx1 * dy3 - dx3 * dy1) / area;
  const [a, b, c] = [x1 - x0 + g * x1, x3 - x0 + h * x3, x0];
  const [d, e, f] = [y1 - y0 + g * y1, y3 - y0 + h * y3, y0];
  const rows = [
    [e - f * h, c * h - b, b * f - c * e],
    [f * g - d, a - c * g, c * d - a * f],
    [d * h - e * g, b * g - a * h, a * e - b * d],
  ];
  return rows.flat();
}

interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** Whole pixels around some points, within another box. */
function boxAround(points: readonly Point[], { left, top, right, bottom }: Box): Box {
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  return {
    left: Math.max(left, Math.floor(Math.min(...xs))),
    top: Math.max(top, Math.floor(Math.min(...ys))),
    right: Math.min(right, Math.ceil(Math.max(...xs))),
    bottom: Math.min(bottom, Math.ceil(Math.max(...ys))),
  };
}

const length = ([ax, ay]: Point, [bx, by]: Point): number => Math.hypot(ax - bx, ay - by);

/** `a` of one line and `b` of another. */
const sum = (a: number, [p, p0]: Line, b: number, [q, q0]: Line): Line => [a * p + b * q, a * p0 + b * q0];

/** The columns from the first to the last in which no line lies below 0. */
function columnsAbove(lines: readonly Line[], first: number, last: number): [first: number, last: number] {
  for (const [rise, start] of lines) {
    const x = -start / rise - 0.5;
    if (rise > 0) first = Math.max(first, Math.ceil(x));
    else if (rise < 0) last = Math.min(last, Math.floor(x));
    else if (start < 0) last = first - 1;
  }
  return [first, last];
}

/** Where faces overlap, the one stays that covers more of the pixel: colours never mix. */
function drawQuad(picture: ImageData, box: Box, quad: TexturedQuad): void {
  const { width, data: out } = picture;
  const inverse = _homInv(quad.corners);
  if (!inverse) return;
  const [topLeft, topRight, bottomRight, bottomLeft] = quad.corners;
  const middle = [(topLeft[0] + bottomRight[0]) / 2, (topLeft[1] + bottomRight[1]) / 2];
  const sign = Math.sign(inverse[6] * middle[0] + inverse[7] * middle[1] + inverse[8]);
  const [A, B, C, D, E, F, G, H, I] = inverse.map((v) => sign * v);
  const wide = Math.max(1, (length(topLeft, topRight) + length(bottomLeft, bottomRight)) / 2);
  const high = Math.max(1, (length(topLeft, bottomLeft) + length(topRight, bottomRight)) / 2);
  const [left, right, upper, lower] = quad.smooth;
  const outside = Array.from({ length: 4 }, () => -1.2 / Math.min(wide, high));
  const { width: tw, height: th, data: from } = quad.texture;
  const [u0, v0] = [quad.across[0] * tw, quad.down[0] * th];
  const [du, dv] = [quad.across[1] * tw - u0, quad.down[1] * th - v0];
  const { tone = 0 } = quad;
  const keep = 1 - Math.abs(tone);
  const light = tone > 0 ? 255 * tone : 0;

  /** How far from a side a pixel is wholly covered, with all its neighbours in the texture. */
  const marginOf = (isSmooth: boolean, side: number, texels: number): number =>
    Math.max(isSmooth ? 0.5 / side : 0, 1 / Math.abs(texels));
  const margins = [
    marginOf(left, wide, du),
    marginOf(right, wide, du),
    marginOf(upper, high, dv),
    marginOf(lower, high, dv),
  ];
  const isHoled = hasHoles(quad.texture);
  const [pixels, texels] = [wholePixels(picture), wholePixels(quad.texture)];

  const part = boxAround(quad.corners, box);
  for (let row = part.top; row < part.bottom; row++) {
    const y = row + 0.5;
    const [s0, t0, z0] = [B * y + C, E * y + F, H * y + I];
    // Divided by the depth, the others tell the place on the face.
    const across: Line = [A, s0];
    const down: Line = [D, t0];
    const depth: Line = [G, z0];
    const within = ([l, r, u, d]: number[]): Line[] => [
      sum(1, across, -l, depth),
      sum(-1, across, 1 - r, depth),
      sum(1, down, -u, depth),
      sum(-1, down, 1 - d, depth),
    ];
    const [first, last] = columnsAbove(within(outside), part.left, part.right - 1);
    const start = (row - box.top) * width - box.left;
    const whole = columnsAbove(within(margins), first, last);
    const hasWhole = !isHoled && whole[0] <= whole[1];
    if (hasWhole) {
      const [u, v] = [sum(du, across, u0 - 0.5, depth), sum(dv, down, v0 - 0.5, depth)];
      fillWhole(pixels, start, whole, texels, tw, [u, v, depth], tone);
    }
    for (let column = first; column <= last; column++) {
      if (hasWhole && column === whole[0]) {
        column = whole[1];
        continue;
      }
      const at = 4 * (start + column);
      const x = column + 0.5;
      const z = G * x + z0;
      const s = (A * x + s0) / z;
      const t = (D * x + t0) / z;
      let cover = 1;
      if (left) cover = Math.min(cover, s * wide + 0.5);
      if (right) cover = Math.min(cover, (1 - s) * wide + 0.5);
      if (upper) cover = Math.min(cover, t * high + 0.5);
      if (lower) cover = Math.min(cover, (1 - t) * high + 0.5);
      if (cover <= 0) continue;

      const u = Math.min(tw - 1, Math.max(0, u0 + Math.min(1, Math.max(0, s)) * du - 0.5));
      const v = Math.min(th - 1, Math.max(0, v0 + Math.min(1, Math.max(0, t)) * dv - 0.5));
      const column0 = Math.floor(u);
      const row0 = Math.floor(v);
      const shareX = u - column0;
      const shareY = v - row0;
      const p00 = 4 * (row0 * tw + column0);
      const p01 = shareX > 0 ? p00 + 4 : p00;
      const p10 = shareY > 0 ? p00 + 4 * tw : p00;
      const p11 = p10 + p01 - p00;
      const a00 = (1 - shareX) * (1 - shareY) * from[p00 + 3];
      const a01 = shareX * (1 - shareY) * from[p01 + 3];
      const a10 = (1 - shareX) * shareY * from[p10 + 3];
      const a11 = shareX * shareY * from[p11 + 3];
      const alpha = a00 + a01 + a10 + a11;
      if (alpha < 0.5 || out[at + 3] >= Math.round(alpha * cover)) continue;
      const part = keep / alpha;
      out[at] = light + part * (a00 * from[p00] + a01 * from[p01] + a10 * from[p10] + a11 * from[p11]);
      out[at + 1] =
        light +
        part * (a00 * from[p00 + 1] + a01 * from[p01 + 1] + a10 * from[p10 + 1] + a11 * from[p11 + 1]);
      out[at + 2] =
        light +
        part * (a00 * from[p00 + 2] + a01 * from[p01 + 2] + a10 * from[p10 + 2] + a11 * from[p11 + 2]);
      out[at + 3] = alpha * cover;
    }
  }
}

/** Pixels. */
const LARGEST_TEXTURE = 2048;
const SMALLEST_TEXTURE = 64;

/** How long the longer side of a texture should be for that length on the surface; the same for a while, although it grows. */
export const textureLength = (g: Ctx, px: number): number =>
  clamp(2 ** Math.round(Math.log2(surfPx(g, px))), SMALLEST_TEXTURE, LARGEST_TEXTURE);

const facesOf = workBuffer({ willReadFrequently: true });

let memory = new ArrayBuffer(0);

/** Empty; valid until the next call. */
function emptyPicture(width: number, height: number): ImageData {
  const size = 4 * width * height;
  if (memory.byteLength < size) memory = new ArrayBuffer(size);
  return new ImageData(new Uint8ClampedArray(memory, 0, size).fill(0), width, height);
}

const MOST_PIXELS = 16_000_000;

export function drawQuads(g: Ctx, quads: readonly TexturedQuad[]): void {
  const { a, b, c, d, e, f } = g.getTransform();
  const inPixels = ([x, y]: Point): Point => [a * x + c * y + e, b * x + d * y + f];
  const placed = quads.map((quad) => {
    const [first, second, third, fourth] = quad.corners.map(inPixels);
    return { ...quad, corners: [first, second, third, fourth] as const };
  });
  const surface = { left: 0, top: 0, right: g.canvas.width, bottom: g.canvas.height };
  const box = boxAround(
    placed.flatMap(({ corners }) => corners),
    surface,
  );
  const [width, height] = [stepped(box.right - box.left), stepped(box.bottom - box.top)];
  if (!(width >= 1 && height >= 1 && width * height <= MOST_PIXELS)) return;
  const out = emptyPicture(width, height);
  for (const quad of placed) drawQuad(out, box, quad);
  const faces = facesOf(width, height);
  faces.putImageData(out, 0, 0);
  g.save();
  g.resetTransform();
  g.drawImage(faces.canvas, box.left, box.top);
  g.restore();
}
