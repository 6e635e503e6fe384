// What both filters of the tracker see in a picture: its greys, and the strength and direction of its edges.
import { NBIN } from './options';

const angles = Float32Array.from({ length: NBIN }, (_, bin) => (Math.PI * (bin + 0.5)) / NBIN);
const BIN_COS = angles.map(Math.cos);
const BIN_SIN = angles.map(Math.sin);
const FAINTEST = 1e-3;

/** Fades to nothing at both ends. */
export const hann = (n: number): Float32Array =>
  Float32Array.from({ length: n }, (_, i) => 0.5 * (1 - Math.cos((2 * Math.PI * i) / (n - 1))));

export function readGrey(pixels: Uint8ClampedArray, grey: Float32Array): void {
  for (let i = 0; i < grey.length; i++)
    grey[i] = 0.299 * pixels[4 * i] + 0.587 * pixels[4 * i + 1] + 0.114 * pixels[4 * i + 2];
}

/** Half of the directions are the others mirrored. */
function directionOf(gx: number, gy: number): number {
  const [across, down] = [Math.abs(gx), Math.abs(gy)];
  let best = 0;
  let most = -1;
  for (let bin = 0; bin <= NBIN / 2; bin++) {
    const along = across * BIN_COS[bin] + down * BIN_SIN[bin];
    if (along <= most) continue;
    most = along;
    best = bin;
  }
  return gx * gy < 0 ? NBIN - 1 - best : best;
}

/** Calls back for each pixel of the square that lies on an edge. */
export function eachEdge(
  grey: Float32Array,
  size: number,
  visit: (x: number, y: number, strength: number, direction: number) => void,
): void {
  for (let y = 1; y < size - 1; y++) {
    for (let x = 1; x < size - 1; x++) {
      const i = y * size + x;
      const gx = grey[i + 1] - grey[i - 1];
      const gy = grey[i + size] - grey[i - size];
      const strength = Math.sqrt(gx * gx + gy * gy);
      if (strength >= FAINTEST) visit(x, y, strength, directionOf(gx, gy));
    }
  }
}
