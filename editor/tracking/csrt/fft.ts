// Fourier transforms in place, of as many values as a power of two.
import { G, NG } from './options';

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

/** Of each column of a grid of `n` rows: what lies side by side is transformed together. */
export function fft(re: Float32Array, im: Float32Array, n: number, inverse = false): void {
  const { order, cos, sin } = tables.get(n) ?? makeTables(n);
  const width = re.length / n;
  for (let row = 0; row < n; row++) {
    if (order[row] <= row) continue;
    for (let a = row * width, b = order[row] * width; a < (row + 1) * width; a++, b++) {
      swap(re, a, b);
      swap(im, a, b);
    }
  }
  const direction = inverse ? -1 : 1;
  for (let span = 2; span <= n; span *= 2) {
    const half = (span / 2) * width;
    for (let row = 0; row < n; row++) {
      const k = row % span;
      if (k >= span / 2) continue;
      const c = cos[(k * n) / span];
      const s = direction * sin[(k * n) / span];
      for (let a = row * width; a < (row + 1) * width; a++) {
        const b = a + half;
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
  for (let i = 0; i < re.length; i++) {
    re[i] /= n;
    im[i] /= n;
  }
}

/** Rows become columns. */
function turn(grid: Float32Array): void {
  for (let row = 1; row < G; row++)
    for (let column = 0; column < row; column++) swap(grid, row * G + column, column * G + row);
}

/** Of the tracker's grid. The frequencies lie in columns, which no product of them minds. */
export function fft2(re: Float32Array, im: Float32Array, inverse = false): void {
  fft(re, im, G, inverse);
  turn(re);
  turn(im);
  fft(re, im, G, inverse);
}

const [one, other] = [new Float32Array(NG), new Float32Array(NG)];
/** Where the same frequency lies in the other direction: for real values it's the mirror image. */
const MIRRORED = Uint16Array.from(one, (_, i) => ((NG - (i - (i % G))) % NG) + ((G - (i % G)) % G));

/** Of two grids of real values, one after the other in `re`: together they take as long as one. */
export function fftOfTwo(re: Float32Array, im: Float32Array): void {
  one.set(re.subarray(0, NG));
  other.set(re.subarray(NG));
  fft2(one, other);
  for (let i = 0; i < NG; i++) {
    const j = MIRRORED[i];
    re[i] = (one[i] + one[j]) / 2;
    im[i] = (other[i] - other[j]) / 2;
    re[NG + i] = (other[i] + other[j]) / 2;
    im[NG + i] = (one[j] - one[i]) / 2;
  }
}

/** Back from their frequencies to the real values, which are then in `re`. */
export function twoFromFft(re: Float32Array, im: Float32Array): void {
  for (let i = 0; i < NG; i++) {
    one[i] = re[i] - im[NG + i];
    other[i] = im[i] + re[NG + i];
  }
  fft2(one, other, true);
  re.set(one);
  re.set(other, NG);
}
