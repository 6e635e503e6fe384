// Exact distances on a grid, after Felzenszwalb and Huttenlocher: a parabola stands on each site, and the lowest counts.

/** Stands for infinity. */
const FAR = 1e20;

/**
 * For each place of a line the square of its distance to the nearest site, in `d`, and which one that is, in `idx`. `f` is
 * 0 at sites, or the square of their distance to the line. `v` and `z` are room to work in, for `n` and `n + 1` numbers.
 */
function _edt1d(
  f: Float64Array,
  n: number,
  d: Float64Array,
  v: Int32Array,
  z: Float64Array,
  idx: Int32Array,
): void {
  const crossing = (q: number, p: number): number => (f[q] + q * q - (f[p] + p * p)) / (2 * q - 2 * p);
  let k = 0;
  v[0] = 0;
  z[0] = -FAR;
  z[1] = FAR;
  for (let q = 1; q < n; q++) {
    let s = crossing(q, v[k]);
    while (s <= z[k]) s = crossing(q, v[--k]);
    v[++k] = q;
    z[k] = s;
    z[k + 1] = FAR;
  }
  k = 0;
  for (let q = 0; q < n; q++) {
    while (z[k + 1] < q) k++;
    d[q] = (q - v[k]) ** 2 + f[v[k]];
    idx[q] = v[k];
  }
}

interface Distances {
  /** Squares of distances, in cells. */
  d2: Float64Array;
  /** The nearest site of each cell. */
  near: Int32Array;
}

/** From each of N × N cells to the nearest one that `site` marks. */
export function _edt2d(N: number, site: Uint8Array): Distances {
  const d2 = new Float64Array(N * N);
  const near = new Int32Array(N * N);
  const [f, d] = [new Float64Array(N), new Float64Array(N)];
  const [v, idx] = [new Int32Array(N), new Int32Array(N)];
  const z = new Float64Array(N + 1);
  const rows = new Int32Array(N * N);
  for (let x = 0; x < N; x++) {
    for (let y = 0; y < N; y++) f[y] = site[y * N + x] ? 0 : FAR;
    _edt1d(f, N, d, v, z, idx);
    for (let y = 0; y < N; y++) {
      d2[y * N + x] = d[y];
      rows[y * N + x] = idx[y];
    }
  }
  for (let start = 0; start < N * N; start += N) {
    f.set(d2.subarray(start, start + N));
    _edt1d(f, N, d, v, z, idx);
    d2.set(d, start);
    for (let x = 0; x < N; x++) near[start + x] = rows[start + idx[x]] * N + idx[x];
  }
  return { d2, near };
}
