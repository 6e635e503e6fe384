// Pictures on faces that are seen in perspective, pixel by pixel: neighbouring faces join without a seam.
import { workBuffer } from '../../../base/surface';
import { U } from '../../../base/u';
import { sizeOf } from '../../../preview/clip/drawable';
import type { Ctx, Drawable } from '../../../preview/types';
import { lastFew } from '../../core/last-few';
import type { Corners, Point } from '../../core/solid';
import type { ChartSettings } from '../settings';
import { placeImg } from './pictures';

/** A part of the picture, as shares of its width and height, and the corners between which it is drawn. */
export interface TexturedQuad {
  corners: Corners<Point>;
  across: readonly [from: number, to: number];
  down: readonly [from: number, to: number];
  /** Whether the left, right, upper and lower edge are smooth; others join a neighbour. */
  smooth: readonly [boolean, boolean, boolean, boolean];
}

type Fit = Pick<ChartSettings, 'imgFit' | 'imgAlign'>;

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

const picturesOf = workBuffer({ willReadFrequently: true });

const MOST_TEXTURES = 40;

const textureOf = lastFew(
  MOST_TEXTURES,
  (picture: Drawable, fit: Fit, width: number, height: number, isVertical: boolean): ImageData => {
    const g = picturesOf(width, height);
    const { w, h } = sizeOf(picture);
    const { dx, dy, dw, dh } = placeImg(fit, w, h, width, height, isVertical);
    g.imageSmoothingQuality = 'high';
    g.drawImage(picture, dx, dy, dw, dh);
    return g.getImageData(0, 0, width, height);
  },
  (picture, { imgFit, imgAlign }, ...rest) => [picture, imgFit, imgAlign, ...rest],
);

interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Whole pixels around some points, within another box. */
function boxAround(points: readonly Point[], within: Box): Box {
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  const left = Math.max(within.left, Math.floor(Math.min(...xs)));
  const top = Math.max(within.top, Math.floor(Math.min(...ys)));
  return {
    left,
    top,
    width: Math.min(within.left + within.width, Math.ceil(Math.max(...xs))) - left,
    height: Math.min(within.top + within.height, Math.ceil(Math.max(...ys))) - top,
  };
}

const length = ([ax, ay]: Point, [bx, by]: Point): number => Math.hypot(ax - bx, ay - by);

/** Where faces overlap, the one stays that covers more of the pixel: colours never mix. */
function drawQuad({ data: out }: ImageData, box: Box, texture: ImageData, quad: TexturedQuad): void {
  const matrix = _homInv(quad.corners);
  if (!matrix) return;
  const [A, B, C, D, E, F, G, H, I] = matrix;
  const [topLeft, topRight, bottomRight, bottomLeft] = quad.corners;
  const wide = Math.max(1, (length(topLeft, topRight) + length(bottomLeft, bottomRight)) / 2);
  const high = Math.max(1, (length(topLeft, bottomLeft) + length(topRight, bottomRight)) / 2);
  const beyond = 1.2 / Math.min(wide, high);
  const [left, right, upper, lower] = quad.smooth;
  const [[u0, u1], [v0, v1]] = [quad.across, quad.down];
  const { width: tw, height: th, data: from } = texture;
  const part = boxAround(quad.corners, box);
  for (let row = part.top; row < part.top + part.height; row++) {
    let at = 4 * ((row - box.top) * box.width + part.left - box.left);
    for (let column = part.left; column < part.left + part.width; column++, at += 4) {
      const [x, y] = [column + 0.5, row + 0.5];
      const z = G * x + H * y + I;
      const s = (A * x + B * y + C) / z;
      const t = (D * x + E * y + F) / z;
      if (!(s >= -beyond && s <= 1 + beyond && t >= -beyond && t <= 1 + beyond)) continue;
      let cover = 1;
      if (left) cover = Math.min(cover, s * wide + 0.5);
      if (right) cover = Math.min(cover, (1 - s) * wide + 0.5);
      if (upper) cover = Math.min(cover, t * high + 0.5);
      if (lower) cover = Math.min(cover, (1 - t) * high + 0.5);
      if (cover <= 0) continue;

      const u = Math.min(tw - 1, Math.max(0, (u0 + Math.min(1, Math.max(0, s)) * (u1 - u0)) * tw - 0.5));
      const v = Math.min(th - 1, Math.max(0, (v0 + Math.min(1, Math.max(0, t)) * (v1 - v0)) * th - 0.5));
      const [column0, row0] = [Math.floor(u), Math.floor(v)];
      const [shareX, shareY] = [u - column0, v - row0];
      const p00 = 4 * (row0 * tw + column0);
      const p01 = shareX > 0 ? p00 + 4 : p00;
      const below = shareY > 0 ? 4 * tw : 0;
      const [p10, p11] = [p00 + below, p01 + below];
      const a00 = (1 - shareX) * (1 - shareY) * from[p00 + 3];
      const a01 = shareX * (1 - shareY) * from[p01 + 3];
      const a10 = (1 - shareX) * shareY * from[p10 + 3];
      const a11 = shareX * shareY * from[p11 + 3];
      const alpha = a00 + a01 + a10 + a11;
      if (alpha < 0.5 || out[at + 3] >= Math.round(alpha * cover)) continue;
      for (let c = 0; c < 3; c++)
        out[at + c] =
          (a00 * from[p00 + c] + a01 * from[p01 + c] + a10 * from[p10 + c] + a11 * from[p11 + c]) / alpha;
      out[at + 3] = alpha * cover;
    }
  }
}

const facesOf = workBuffer({ willReadFrequently: true });

/** Pixels. */
const LARGEST_TEXTURE = 2048;
const MOST_PIXELS = 16_000_000;

/**
 * Draws a picture over faces that together are `width` wide and `height` high before perspective shortens them: so it stays
 * where it is while the camera moves.
 */
export function texQuads(
  g: Ctx,
  fit: Fit,
  picture: Drawable,
  { width, height }: { width: number; height: number },
  quads: TexturedQuad[],
  isVertical: boolean,
): void {
  const toPixels = g.getTransform();
  const inPixels = ([x, y]: Point): Point => [
    toPixels.a * x + toPixels.c * y + toPixels.e,
    toPixels.b * x + toPixels.d * y + toPixels.f,
  ];
  const placed = quads.map((quad) => {
    const [a, b, c, d] = quad.corners;
    return { ...quad, corners: [inPixels(a), inPixels(b), inPixels(c), inPixels(d)] as const };
  });
  const points = placed.flatMap(({ corners }) => corners);
  const surface = { left: 0, top: 0, width: g.canvas.width, height: g.canvas.height };
  const box = boxAround(points, surface);
  if (box.width < 1 || box.height < 1 || box.width * box.height > MOST_PIXELS) return;

  const extent = (axis: 0 | 1): number => {
    const all = points.map((point) => point[axis]);
    return Math.max(...all) - Math.min(...all);
  };
  // The same for a while, although the camera comes nearer.
  const longest = 2 ** Math.round(Math.log2(Math.max(1, extent(0), extent(1))));
  const scale = U.clamp(longest, 64, LARGEST_TEXTURE) / Math.max(width, height);
  const [tw, th] = [width, height].map((side) => Math.max(2, Math.round(side * scale)));
  const texture = textureOf(picture, fit, tw, th, isVertical);

  const out = new ImageData(box.width, box.height);
  for (const quad of placed) drawQuad(out, box, texture, quad);
  const faces = facesOf(box.width, box.height);
  faces.putImageData(out, 0, 0);
  g.save();
  g.resetTransform();
  g.drawImage(faces.canvas, box.left, box.top);
  g.restore();
}
