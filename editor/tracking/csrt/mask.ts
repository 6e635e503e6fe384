// Finds the cells that really show the object, so that the filter doesn't learn what lies behind it.
import { colourOf } from './colours';
import { CELL, G, NG, P } from './options';

const MIDDLE = (G - 1) / 2;
const CENTRE = (G / 2) * G + G / 2;
const MOST_CELLS = 0.9 * NG;

/** Half the object in cells. */
const reachOf = (padding: number): number => G / 2 / padding;

function _rectMask(padding: number, mask: Float32Array): void {
  const reach = reachOf(padding);
  for (let cell = 0; cell < NG; cell++) {
    const [x, y] = [cell % G, Math.floor(cell / G)];
    mask[cell] = Math.abs(x - MIDDLE) <= reach && Math.abs(y - MIDDLE) <= reach ? 1 : 0;
  }
}

/** Each cell of `mask` becomes 1 or 0; the object's rectangle when the colours don't tell. */
export function _spatialMask(
  pixels: Uint8ClampedArray,
  padding: number,
  hists: { histFg: Float32Array; histBg: Float32Array },
  mask: Float32Array,
): void {
  const likely = smooth(smooth(likelihood(pixels, padding, hists)));
  const highest = Math.max(...likely);
  const region = highest < 1e-6 ? [] : connected(likely, highest / 2);
  const object = (2 * reachOf(padding)) ** 2;
  if (region.length < object / 4 || region.length > MOST_CELLS) return _rectMask(padding, mask);
  mask.fill(0);
  for (const cell of region) for (const grown of [cell, ...neighbours(cell)]) mask[grown] = 1;
}

/** How sure the colours are that a cell shows the object, less and less towards the border. */
function likelihood(
  pixels: Uint8ClampedArray,
  padding: number,
  { histFg, histBg }: { histFg: Float32Array; histBg: Float32Array },
): Float32Array {
  const map = new Float32Array(NG);
  for (let i = 0; i < P * P; i++) {
    const colour = colourOf(pixels, i);
    const seen = histFg[colour] + histBg[colour];
    const cell = Math.floor(i / P / CELL) * G + Math.floor((i % P) / CELL);
    map[cell] += (seen > 1e-9 ? histFg[colour] / seen : 0.5) / (CELL * CELL);
  }
  const reach = 1.2 * reachOf(padding);
  return map.map((value, cell) => {
    const dx = ((cell % G) - MIDDLE) / reach;
    const dy = (Math.floor(cell / G) - MIDDLE) / reach;
    return value * Math.max(0, 1 - dx * dx - dy * dy);
  });
}

/** Each cell becomes the mean of itself and the up to eight around it. */
function smooth(map: Float32Array): Float32Array {
  return map.map((_, cell) => {
    const [x, y] = [cell % G, Math.floor(cell / G)];
    let sum = 0;
    let count = 0;
    for (let row = Math.max(0, y - 1); row <= Math.min(G - 1, y + 1); row++) {
      for (let column = Math.max(0, x - 1); column <= Math.min(G - 1, x + 1); column++) {
        sum += map[row * G + column];
        count++;
      }
    }
    return sum / count;
  });
}

function neighbours(cell: number): number[] {
  const x = cell % G;
  const found = [];
  if (x > 0) found.push(cell - 1);
  if (x < G - 1) found.push(cell + 1);
  if (cell >= G) found.push(cell - G);
  if (cell < NG - G) found.push(cell + G);
  return found;
}

/** The cells above the limit that hang together with the middle one. */
function connected(map: Float32Array, limit: number): number[] {
  if (map[CENTRE] <= limit) return [];
  const region = [CENTRE];
  const seen = new Set(region);
  // The loop goes on through what it adds.
  for (const cell of region) {
    for (const next of neighbours(cell)) {
      if (seen.has(next) || map[next] <= limit) continue;
      seen.add(next);
      region.push(next);
    }
  }
  return region;
}
