// Fourier transforms in place, of as many values as a power of two.
import { G } from './options';

interface Tables {
  /** Where each value goes before the first step. */
  order: Uint16Array;
  cos: Float64Array;
  sin: Float64Array;
}

const tables = new Map<number, Tables>();

function makeTables(n: number): Tables {
  const order = new Uint16Array(n);
  for (let i = 1; i < n; i++) order[i] = (order[i >> 1] >> 1) | (i & 1 ? n >> 1 : 0);
  const angles = Float64Array.from({ length: n / 2 }, (_, i) => (-2 * Math.PI * i) / n);
  const made = { order, cos: angles.map(Math.cos), sin: angles.map(Math.sin) };
  tables.set(n, made);
  return made;
}

/** Without an array in between, which would cost more than all the rest. */
function swap(values: Float32Array, a: number, b: number): void {
  const value = values[a];
  values[a] = values[b];
  values[b] = value;
}

/** Of the `n` values from `first` on that lie `stride` apart. */
export function fft(
  re: Float32Array,
  im: Float32Array,
  first: number,
  stride: number,
  n: number,
  inverse = false,
): void {
  const { order, cos, sin } = tables.get(n) ?? makeTables(n);
  for (let i = 0; i < n; i++) {
    if (order[i] <= i) continue;
    swap(re, first + i * stride, first + order[i] * stride);
    swap(im, first + i * stride, first + order[i] * stride);
  }
  const direction = inverse ? -1 : 1;
  for (let span = 2; span <= n; span *= 2) {
    const half = span / 2;
    for (let k = 0; k < half; k++) {
      const c = cos[(k * n) / span];
      const s = direction * sin[(k * n) / span];
      for (let i = k; i < n; i += span) {
        const a = first + i * stride;
        const b = a + half * stride;
        const x = re[b] * c - im[b] * s;
        const y = re[b] * s + im[b] * c;
        re[b] = re[a] - x;
        im[b] = im[a] - y;
        re[a] += x;
        im[a] += y;
      }
    }
  }
  if (!inverse) return;
  for (let i = 0; i < n; i++) {
    re[first + i * stride] /= n;
    im[first + i * stride] /= n;
  }
}

/** Of the grid that begins at `first`. */
export function fft2(re: Float32Array, im: Float32Array, first = 0, inverse = false): void {
  for (let row = 0; row < G; row++) fft(re, im, first + row * G, 1, G, inverse);
  for (let column = 0; column < G; column++) fft(re, im, first + column, G, G, inverse);
}
