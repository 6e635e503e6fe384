// Makes a clean mask with a soft edge out of the coarse one in which a model has marked the people.

export interface Refinement {
  /** Work pixels that are taken off the edge. */
  edge: number;
  /** Work pixels over which the edge fades on either side. */
  soft: number;
  /** Averages with the mask of the frame before. */
  smooth: boolean;
  /** Removes stray blobs. */
  clean: boolean;
}

/** The share of the mask before in the average. */
const SMOOTH_PREV = 0.4;
/** The model's wide band of doubt becomes this narrow one. What was a person only in the frame before lies below it. */
const DOUBT = [0.42, 0.72] as const;
const IS_PERSON = 128;
/** Smaller regions are removed: so many pixels, or this part of the largest. */
const LEAST_REGION = { pixels: 16, part: 0.01 };

/** For each byte 0 at `lo` and below, 255 at `hi` and above, and a smooth way between. */
function _makeLut(lo: number, hi: number): Uint8Array {
  return Uint8Array.from({ length: 256 }, (_, i) => {
    const s = Math.max(0, Math.min(1, (i / 255 - lo) / (hi - lo)));
    return Math.round(s * s * (3 - 2 * s) * 255);
  });
}

let sharpening: Uint8Array | undefined;

/** Works on a row or column: `length` bytes from `start` on, `step` apart. */
type Line = (from: Uint8Array, to: Uint8Array, start: number, step: number, length: number) => void;

function alongRowsAndColumns(mask: Uint8Array, W: number, H: number, line: Line): Uint8Array {
  const rows = new Uint8Array(mask.length);
  const result = new Uint8Array(mask.length);
  for (let y = 0; y < H; y++) line(mask, rows, y * W, 1, W);
  for (let x = 0; x < W; x++) line(rows, result, x, W, H);
  return result;
}

/** Every byte becomes the least of those around it. */
const _erode = (mask: Uint8Array, W: number, H: number): Uint8Array =>
  alongRowsAndColumns(mask, W, H, (from, to, start, step, length) => {
    const end = start + (length - 1) * step;
    for (let at = start; at <= end; at += step) {
      let least = from[at];
      if (at > start) least = Math.min(least, from[at - step]);
      if (at < end) least = Math.min(least, from[at + step]);
      to[at] = least;
    }
  });

/** Every byte becomes the mean of those up to `r` away; the picture's border has fewer. */
export const _boxBlur = (mask: Uint8Array, W: number, H: number, r: number): Uint8Array =>
  alongRowsAndColumns(mask, W, H, (from, to, start, step, length) => {
    let sum = 0;
    let count = 0;
    for (let i = -r; i < length; i++) {
      if (i + r < length) {
        sum += from[start + (i + r) * step];
        count++;
      }
      if (i > r) {
        sum -= from[start + (i - r - 1) * step];
        count--;
      }
      if (i >= 0) to[start + i * step] = Math.floor(sum / count + 0.5);
    }
  });

/** Removes regions that are much smaller than the largest, in place: bits of wall, a chair. */
function _clean(mask: Uint8Array, W: number, H: number): void {
  const regions: Uint32Array[] = [];
  const isSeen = new Uint8Array(mask.length);
  const found = new Uint32Array(mask.length);
  for (let first = 0; first < mask.length; first++) {
    let count = 0;
    const reach = (at: number): void => {
      if (isSeen[at] || mask[at] < IS_PERSON) return;
      isSeen[at] = 1;
      found[count++] = at;
    };
    reach(first);
    for (let i = 0; i < count; i++) {
      const at = found[i];
      const x = at % W;
      if (x > 0) reach(at - 1);
      if (x < W - 1) reach(at + 1);
      if (at >= W) reach(at - W);
      if (at < W * (H - 1)) reach(at + W);
    }
    if (count > 0) regions.push(found.slice(0, count));
  }
  const largest = Math.max(0, ...regions.map(({ length }) => length));
  const least = Math.max(LEAST_REGION.pixels, Math.floor(LEAST_REGION.part * largest));
  if (regions.length > 1)
    for (const region of regions) if (region.length < least) for (const at of region) mask[at] = 0;
}

/**
 * `a` holds W × H bytes that say how surely a person is there, `prev` what `smoothed` was for the frame before.
 * Smoothing comes first, so that a moving edge leaves no ghost.
 */
export function refineAlpha(
  a: Uint8Array | readonly number[],
  W: number,
  H: number,
  { edge, soft, smooth, clean }: Refinement,
  prev: ArrayLike<number> | null,
): { alpha: Uint8Array; smoothed: Uint8Array } {
  const smoothed = Uint8Array.from(a);
  if (smooth && prev?.length === smoothed.length)
    for (let i = 0; i < smoothed.length; i++)
      smoothed[i] = Math.floor((1 - SMOOTH_PREV) * smoothed[i] + SMOOTH_PREV * prev[i] + 0.5);
  sharpening ??= _makeLut(...DOUBT);
  let alpha: Uint8Array = smoothed.map((value) => sharpening![value]);
  if (clean) _clean(alpha, W, H);
  for (let i = 0; i < edge; i++) alpha = _erode(alpha, W, H);
  const r = Math.round(soft);
  if (r > 0) alpha = _boxBlur(alpha, W, H, r);
  return { alpha, smoothed };
}
