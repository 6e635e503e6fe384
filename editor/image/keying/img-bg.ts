// Cuts pictures out of a plain background, like the white around a logo: all that has its colour and touches the edge.
import { parseColor } from '../../base/values/colours';
import type { Clip } from '../../model/types';
import { stages } from '../../preview/kinds';
import type { Drawable } from '../../preview/types';

/** `feather` is false when the edge shall stay hard. */
type Settings = Partial<Clip['imgBg']> & { feather?: boolean };
type Colour = [r: number, g: number, b: number];

/** The last picture of each clip, by its id; null for one that is cut out already. */
const _cache = new Map<string, { key: string; picture: HTMLCanvasElement | null }>();

const DEFAULT_TOLERANCE = 0.12;
/** Of their opacity, pixels at the edge keep this much. */
const EDGE = 0.45;

/** The given colour, else that of the corners; null when these are transparent. */
function _bgColor(pixels: Uint8ClampedArray, w: number, h: number, colour?: string): Colour | null {
  const [r, g, b] = parseColor(colour) ?? [];
  if (r !== undefined) return [r, g!, b!];
  const [right, bottom] = [Math.max(0, w - 2), Math.max(0, h - 2)];
  const [left, top] = [Math.min(1, right), Math.min(1, bottom)];
  const corners = [
    [left, top],
    [right, top],
    [left, bottom],
    [right, bottom],
  ].map(([x, y]) => pixels.subarray((y * w + x) * 4, (y * w + x) * 4 + 4));
  if (corners.every(([, , , alpha]) => alpha === 0)) return null;
  const mean = (channel: number) => Math.round(corners.reduce((sum, corner) => sum + corner[channel], 0) / 4);
  return [mean(0), mean(1), mean(2)];
}

/** Null for a picture that needs none. */
export function process(
  source: Drawable,
  sw: number,
  sh: number,
  settings: Settings,
): HTMLCanvasElement | null {
  const canvas = Object.assign(document.createElement('canvas'), { width: sw, height: sh });
  const g = canvas.getContext('2d', { willReadFrequently: true })!;
  g.drawImage(source, 0, 0, sw, sh);
  const image = g.getImageData(0, 0, sw, sh);
  const colour = _bgColor(image.data, sw, sh, settings.color);
  if (!colour) return null;
  clearFromEdges(image, colour, (settings.tolerance ?? DEFAULT_TOLERANCE) * 255 * Math.sqrt(3));
  if (settings.feather !== false) soften(image);
  g.putImageData(image, 0, 0);
  return canvas;
}

/** Goes inwards line by line: of a large picture, only the outline of what is cleared is remembered. */
function clearFromEdges({ data, width, height }: ImageData, [r, g, b]: Colour, limit: number): void {
  const seen = new Uint8Array(width * height);
  let reached: number[] = [];
  const reach = (x: number, y: number): void => {
    const i = y * width + x;
    if (x < 0 || y < 0 || x >= width || y >= height || seen[i]) return;
    seen[i] = 1;
    const at = i * 4;
    if (Math.hypot(data[at] - r, data[at + 1] - g, data[at + 2] - b) > limit) return;
    data[at + 3] = 0;
    reached.push(i);
  };
  for (let x = 0; x < width; x++) for (const y of [0, height - 1]) reach(x, y);
  for (let y = 0; y < height; y++) for (const x of [0, width - 1]) reach(x, y);
  while (reached.length > 0) {
    const outline = reached;
    reached = [];
    for (const i of outline) {
      const [x, y] = [i % width, Math.floor(i / width)];
      reach(x - 1, y);
      reach(x + 1, y);
      reach(x, y - 1);
      reach(x, y + 1);
    }
  }
}

function soften({ data, width, height }: ImageData): void {
  const isClear = new Uint8Array(width * height);
  for (let i = 0; i < isClear.length; i++) isClear[i] = Number(data[i * 4 + 3] === 0);
  for (let y = 1; y < height - 1; y++)
    for (let x = 1; x < width - 1; x++) {
      const i = y * width + x;
      const isAtEdge = isClear[i - 1] || isClear[i + 1] || isClear[i - width] || isClear[i + width];
      if (isAtEdge && !isClear[i]) data[i * 4 + 3] = Math.round(data[i * 4 + 3] * EDGE);
    }
}

/** The clip's picture without its background; null when it has none, or can't be cut out. */
export function get(
  { id, mediaId, imgBg }: Pick<Clip, 'id' | 'mediaId' | 'imgBg'>,
  source: Drawable,
  sw: number,
  sh: number,
): HTMLCanvasElement | null {
  // Animated pictures come as one bitmap after the other.
  if (!imgBg?.enabled || source instanceof ImageBitmap) return null;
  const key = [mediaId, imgBg.color || 'auto', imgBg.tolerance ?? DEFAULT_TOLERANCE].join('|');
  const known = _cache.get(id);
  if (known?.key === key) return known.picture;
  try {
    const picture = process(source, sw, sh, imgBg);
    _cache.set(id, { key, picture });
    return picture;
  } catch (error) {
    console.warn('ImgBg:', error);
    return null;
  }
}

function init(): void {
  stages.flatBackground = {
    actsOn: ({ imgBg }) => Boolean(imgBg?.enabled),
    change: (source, { clip, media, sw, sh }) => (media?.type === 'image' ? get(clip, source, sw, sh) : null),
  };
}

export const ImgBg = { init, _cache };
