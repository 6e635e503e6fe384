// Finds the settings of the chroma key in the picture itself: the colour of its screen, and what still belongs to it.
import { colorHex } from '../../base/values/colours';
import { clamp, toHundredths } from '../../base/values/numbers';
import type { Clip } from '../../model/types';
import { sizeOf } from '../../preview/clip/drawable';
import type { Drawable } from '../../preview/types';
import { _uv, DEFAULT_KEY, hexToRgb, type Colour } from './colour-distance';

/** `ok` is false for a picture without a plain background. */
type Tuning =
  | {
      ok: true;
      color: string;
      similarity: number;
      smoothness: number;
      /** 0..1 of the picture. */ bgShare: number;
    }
  | { ok: false };

const SAMPLE_WIDTH = 160;
const LEAST_HEIGHT = 4;
const BORDER = 3;
/** Colours that are closer than this count as one when the screen's colour is looked for. */
const CELL = 1 / 40;

/** The distances from the key colour are counted in this many steps. */
const BINS = 128;
const RANGE = 0.63;
const LEAST_SHARE = 0.04;
const LEAST_DISTANCE = 0.02;

interface Sample {
  width: number;
  height: number;
  /** 0..1 */
  colourAt(i: number): Colour;
}

/** Null when the picture can't be read. */
function sampleOf(picture: Drawable): Sample | null {
  const { w, h } = sizeOf(picture);
  if (!w || !h) return null;
  const [width, height] = [SAMPLE_WIDTH, Math.max(LEAST_HEIGHT, Math.round((SAMPLE_WIDTH * h) / w))];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  try {
    const g = canvas.getContext('2d', { willReadFrequently: true })!;
    g.drawImage(picture, 0, 0, width, height);
    const { data } = g.getImageData(0, 0, width, height);
    const channel = (i: number) => data[i] / 255;
    return { width, height, colourAt: (i) => [channel(i * 4), channel(i * 4 + 1), channel(i * 4 + 2)] };
  } catch {
    return null;
  }
}

/** The commonest colour along the edges of the picture. */
function screenColour({ width, height, colourAt }: Sample): string {
  const cells = new Map<string, { count: number; sum: Colour }>();
  const count = (x: number, y: number): void => {
    const colour = colourAt(y * width + x);
    const key = _uv(...colour)
      .map((value) => Math.round(value / CELL))
      .join();
    const cell = cells.get(key) ?? { count: 0, sum: [0, 0, 0] };
    cells.set(key, cell);
    cell.count++;
    colour.forEach((value, i) => (cell.sum[i] += value));
  };
  for (let y = 0; y < height; y++) {
    const isWhole = y < BORDER || y >= height - BORDER;
    for (let x = 0; x < width; x++) if (isWhole || x < BORDER || x >= width - BORDER) count(x, y);
  }
  const [most] = [...cells.values()].sort((a, b) => b.count - a.count);
  const [r, g, b] = most.sum.map((sum) => (sum / most.count) * 255);
  return colorHex(r, g, b);
}

/** How many of the picture's colours lie in each step of distance from the key. */
function histogram({ width, height, colourAt }: Sample, key: string): number[] {
  const bins = Array.from({ length: BINS }, () => 0);
  const [cb, cr] = _uv(...hexToRgb(key));
  for (let i = 0; i < width * height; i += 2) {
    const [u, v] = _uv(...colourAt(i));
    bins[Math.min(BINS - 1, Math.floor((Math.hypot(u - cb, v - cr) / RANGE) * BINS))]++;
  }
  return bins;
}

/** The step that best divides the picture into two heaps, as Otsu found; the middle one where several divide it alike. */
function dividingBin(bins: number[]): number {
  const total = bins.reduce((sum, n) => sum + n, 0);
  const all = bins.reduce((sum, n, i) => sum + n * i, 0);
  let best = { first: BINS / 4, last: BINS / 4, variance: -1 };
  let [near, nearSum] = [0, 0];
  for (const [bin, n] of bins.entries()) {
    near += n;
    nearSum += n * bin;
    const far = total - near;
    if (near === 0) continue;
    if (far === 0) break;
    const variance = near * far * (nearSum / near - (all - nearSum) / far) ** 2;
    if (variance > best.variance) best = { first: bin, last: bin, variance };
    else if (variance === best.variance) best.last = bin;
  }
  return Math.floor((best.first + best.last) / 2);
}

/**
 * Proposes settings for the clip and changes nothing. `picture` is what it shows before any stage; without one there is
 * nothing to say yet. The key colour is looked for only with `detectColor`.
 */
export function autoTune(
  { chroma }: Pick<Clip, 'chroma'>,
  detectColor: boolean,
  picture: Drawable | null,
): Tuning | null {
  const sample = picture && sampleOf(picture);
  if (!sample) return null;
  const color = detectColor ? screenColour(sample) : chroma?.color || DEFAULT_KEY;
  const bins = histogram(sample, color);
  const bin = dividingBin(bins);
  const distance = ((bin + 0.5) / BINS) * RANGE;
  const count = (part: number[]) => part.reduce((sum, n) => sum + n, 0);
  const bgShare = count(bins.slice(0, bin + 1)) / count(bins);
  if (bgShare < LEAST_SHARE || distance < LEAST_DISTANCE) return { ok: false };
  return {
    ok: true,
    color,
    // Just below the border, and soft up to it.
    similarity: toHundredths(clamp(distance * 0.72, 0.05, 0.55)),
    smoothness: toHundredths(clamp(distance * 0.24, 0.02, 0.14)),
    bgShare,
  };
}
