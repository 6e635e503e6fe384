// The chroma key where no graphics card works: does to bytes what the shader does.
import { clamp } from '../../base/values/numbers';
import type { Pixels } from '../pixel-stage';
import { CB, CR } from './colour-distance';

/** How far the screen's light reaches into the figure, of the picture's height. Films hold colours less sharply than light. */
export const SPILL = 0.003;
/** Around each pixel, in which the screen is looked for. */
export const DIRECTIONS = 8;

/** The shader's numbers in 0..255; Cb and Cr lie around 0. */
interface Key {
  cb: number;
  cr: number;
  similarity: number;
  smoothness: number;
}

const [cbRed, , cbBlue] = CB;
const [crRed, , crBlue] = CR;

/**
 * Squared, between the key and a colour that has so much more red and blue than green. How bright it is doesn't count: what
 * red, green and blue add to Cb and Cr makes 0 together.
 */
function distance2(red: number, blue: number, { cb, cr }: Key): number {
  const x = cbRed * red + cbBlue * blue - cb;
  const y = crRed * red + crBlue * blue - cr;
  return x * x + y * y;
}

function keptAt(distance2: number, { similarity, smoothness }: Key): number {
  const t = Math.min(Math.max((Math.sqrt(distance2) - similarity) / smoothness, 0), 1);
  return t * t * (3 - 2 * t);
}

export function keyPixels(pixels: Pixels, { cb, cr, similarity, smoothness }: Record<string, number>): void {
  const key = {
    cb: (cb - 0.5) * 255,
    cr: (cr - 0.5) * 255,
    similarity: similarity * 255,
    smoothness: smoothness * 255,
  };
  const reach = SPILL * pixels.height;
  const before = withMargin(pixels, Math.ceil(reach) + 1);
  const blocks = removeScreen(pixels, key, Math.max(LEAST_SIDE, Math.ceil(reach) + 1));
  removeSpill(pixels, key, before, reach, blocks);
}

/** In 0..255, by how much more red and blue than green a colour has. */
const kept = new Uint8Array(1 << 18);
let keptFor = '';

const difference = (red: number, blue: number): number => (red & 511) | ((blue & 511) << 9);

function fillKept(key: Key): void {
  const name = JSON.stringify(key);
  if (keptFor === name) return;
  for (let red = -255; red <= 255; red++)
    for (let blue = -255; blue <= 255; blue++)
      kept[difference(red, blue)] = Math.round(keptAt(distance2(red, blue, key), key) * 255);
  keptFor = name;
}

/** Squares of the picture. In most of them nothing is so near to the screen that its light falls there. */
interface Blocks {
  side: number;
  columns: number;
  rows: number;
  /** What is kept of the pixel in each that is most like the screen. */
  least: Uint8Array;
}

/** Smaller ones cost more than they spare. */
const LEAST_SIDE = 8;

function removeScreen({ width, height, all }: Pixels, key: Key, side: number): Blocks {
  fillKept(key);
  const [columns, rows] = [Math.ceil(width / side), Math.ceil(height / side)];
  const least = new Uint8Array(columns * rows).fill(255);
  for (let y = 0, i = 0; y < height; y++) {
    let block = Math.floor(y / side) * columns;
    for (let x = 0; x < width; block++) {
      let leastHere = least[block];
      for (const end = Math.min(width, x + side); x < end; x++, i++) {
        const pixel = all[i];
        const green = (pixel >> 8) & 255;
        const part = kept[difference((pixel & 255) - green, ((pixel >> 16) & 255) - green)];
        if (part < leastHere) leastHere = part;
        if (part === 0) all[i] = 0;
        else if (part < 255) all[i] = (pixel & 0xffffff) | (Math.round(((pixel >>> 24) * part) / 255) << 24);
      }
      least[block] = leastHere;
    }
  }
  return { side, columns, rows, least };
}

/** Half transparent edges have caught the screen's light, and what lies beside the screen. */
function removeSpill(
  { width, height, all }: Pixels,
  key: Key,
  before: Margined,
  reach: number,
  { side, columns, rows, least }: Blocks,
): void {
  const around = nearestAround(before, reach, key);
  const isLit = (column: number, row: number): boolean => {
    for (let j = Math.max(0, row - 1); j <= Math.min(rows - 1, row + 1); j++)
      for (let i = Math.max(0, column - 1); i <= Math.min(columns - 1, column + 1); i++)
        if (least[j * columns + i] < 255) return true;
    return false;
  };
  for (let row = 0; row < rows; row++)
    for (let column = 0; column < columns; column++) {
      if (!isLit(column, row)) continue;
      const [right, bottom] = [Math.min(width, (column + 1) * side), Math.min(height, (row + 1) * side)];
      for (let y = row * side; y < bottom; y++)
        for (let x = column * side; x < right; x++) {
          const pixel = all[y * width + x];
          if (pixel === 0) continue;
          const red = pixel & 255;
          const green = (pixel >> 8) & 255;
          const blue = (pixel >> 16) & 255;
          const unlitGreen = (red + blue) / 2;
          if (green <= unlitGreen) continue;
          const unlit = keptAt(Math.min(distance2(red - green, blue - green, key), around(x, y)), key);
          const result = Math.round(unlitGreen + (green - unlitGreen) * unlit);
          all[y * width + x] = (pixel & 0xffff00ff) | (result << 8);
        }
    }
}

/** Less comes from rounding. */
const LEAST_SHARE = 1e-6;

/** Gives the least distance from the key (squared) in all directions around a pixel. */
function nearestAround({ all, wide, margin }: Margined, reach: number, key: Key) {
  const pixels: number[] = [];
  const shares: number[] = [];
  const ends: number[] = [];
  for (let i = 0; i < DIRECTIONS; i++) {
    const angle = (i * 2 * Math.PI) / DIRECTIONS;
    const [x, y] = [reach * Math.cos(angle), reach * Math.sin(angle)];
    // Each place lies between four pixels, of which it has its shares, or between two.
    for (const row of [Math.floor(y), Math.floor(y) + 1])
      for (const column of [Math.floor(x), Math.floor(x) + 1]) {
        const share = (1 - Math.abs(x - column)) * (1 - Math.abs(y - row));
        if (share < LEAST_SHARE) continue;
        pixels.push((row + margin) * wide + column + margin);
        shares.push(share);
      }
    ends.push(pixels.length);
  }
  const none = key.similarity ** 2;
  return (x: number, y: number): number => {
    const at = y * wide + x;
    let nearest = Infinity;
    for (let i = 0, k = 0; i < DIRECTIONS && nearest > none; i++) {
      let red = 0;
      let blue = 0;
      for (const end = ends[i]; k < end; k++) {
        const pixel = all[at + pixels[k]];
        const green = (pixel >> 8) & 255;
        red += ((pixel & 255) - green) * shares[k];
        blue += (((pixel >> 16) & 255) - green) * shares[k];
      }
      nearest = Math.min(nearest, distance2(red, blue, key));
    }
    return nearest;
  };
}

/** A picture that goes on beyond its edges with their colours. */
interface Margined {
  all: Int32Array;
  /** Pixels in a row. */
  wide: number;
  margin: number;
}

let memory = new Int32Array(0);

function withMargin({ width, height, all }: Pixels, margin: number): Margined {
  const wide = width + 2 * margin;
  const length = wide * (height + 2 * margin);
  if (memory.length !== length) memory = new Int32Array(length);
  for (let y = -margin; y < height + margin; y++) {
    const from = clamp(y, 0, height - 1) * width;
    const to = (y + margin) * wide;
    memory.fill(all[from], to, to + margin);
    memory.set(all.subarray(from, from + width), to + margin);
    memory.fill(all[from + width - 1], to + margin + width, to + wide);
  }
  return { all: memory, wide, margin };
}
