// Reads ".cube" files, in which colour looks are exchanged.
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import type { Lut } from '../../model/types';
import { _toBase64, byteAt, LUT_MAX_SIZE } from './lut-pool';

/** Levels in 0..1. */
export type Colour = [r: number, g: number, b: number];

interface CubeFile {
  /** Rows of the curve, which come first. */
  curve: number;
  /** Colours along an edge of the cube. */
  cube: number;
  min: Colour;
  max: Colour;
  rows: Colour[];
}

const three = (fields: string[], missing: number): Colour => {
  const value = (i: number) => parseFloat(fields[i]) || missing;
  return [value(0), value(1), value(2)];
};

function read(text: string): CubeFile {
  const file: CubeFile = { curve: 0, cube: 0, min: [0, 0, 0], max: [1, 1, 1], rows: [] };
  for (const line of text.split('\n')) {
    const [word, ...fields] = line.trim().split(/\s+/);
    const keyword = word.toUpperCase();
    if (!word || word.startsWith('#') || keyword.startsWith('TITLE')) continue;
    if (keyword.startsWith('LUT_3D_SIZE')) file.cube = parseInt(fields[0], 10) || 0;
    else if (keyword.startsWith('LUT_1D_SIZE')) file.curve = parseInt(fields[0], 10) || 0;
    else if (keyword.startsWith('DOMAIN_MIN')) file.min = three(fields, 0);
    else if (keyword.startsWith('DOMAIN_MAX')) file.max = three(fields, 1);
    else if (!keyword.startsWith('LUT_')) {
      const row = [word, ...fields].slice(0, 3).map(parseFloat);
      if (row.length === 3 && row.every(Number.isFinite)) file.rows.push(row as Colour);
    }
  }
  return file;
}

type Look = (colour: Colour) => Colour;

const mix = (a: number, b: number, share: number): number => a + (b - a) * share;

/** What rounding may add to the number of a row. */
const EPSILON = 1e-9;

/** The place of a level, 0..1, between two of `n` that are spread evenly. */
function between(level: number, n: number): [from: number, to: number, share: number] {
  const at = clamp(level, 0, 1) * (n - 1);
  const from = Math.floor(at + EPSILON);
  return [from, Math.min(from + 1, n - 1), Math.max(0, at - from)];
}

const curveLook =
  (rows: Colour[]): Look =>
  (colour) =>
    colour.map((level, channel) => {
      const [from, to, share] = between(level, rows.length);
      return mix(rows[from][channel], rows[to][channel], share);
    }) as Colour;

/** In the file red runs fastest, then green. */
const cubeLook =
  (rows: Colour[], n: number): Look =>
  ([red, green, blue]) => {
    const [r, g, b] = [between(red, n), between(green, n), between(blue, n)];
    const row = (i: number, j: number, k: number): Colour => rows[(k * n + j) * n + i];
    return [0, 1, 2].map((channel) => {
      const alongRed = (j: number, k: number) =>
        mix(row(r[0], j, k)[channel], row(r[1], j, k)[channel], r[2]);
      const alongGreen = (k: number) => mix(alongRed(g[0], k), alongRed(g[1], k), g[2]);
      return mix(alongGreen(b[0]), alongGreen(b[1]), b[2]);
    }) as Colour;
  };

/** For each colour what the look makes of it, in the bytes of the pool. Levels are 0..1. */
export function bake(look: Look, n: number): Omit<Lut, 'id'> {
  const bytes = new Uint8Array(n ** 3 * 3);
  const last = n - 1;
  for (let b = 0; b < n; b++)
    for (let g = 0; g < n; g++)
      for (let r = 0; r < n; r++) {
        const colour = look([r / last, g / last, b / last]);
        bytes.set(
          colour.map((level) => Math.round(clamp(level, 0, 1) * 255)),
          byteAt(n, r, g, b),
        );
      }
  return { size: n, data: _toBase64(bytes), name: '' };
}

/** For files that hold a curve only: one way of drawing serves both kinds. */
const CURVE_CUBE = 32;

/** Throws an error that tells the user what is wrong with the file. */
export function parseCube(text: string): Omit<Lut, 'id'> {
  const { curve, cube, min, max, rows } = read(text);
  const isSize = (size: number) => size >= 2;
  if (!isSize(curve || cube) || !isSize(cube || curve)) throw new Error(I18N.t('colorgrade.lutErrNoSize'));
  if (cube > LUT_MAX_SIZE) throw new Error(I18N.t('colorgrade.lutErrTooBig', { max: LUT_MAX_SIZE }));
  if (rows.length < curve + cube ** 3) throw new Error(I18N.t('colorgrade.lutErrTruncated'));

  const throughCurve: Look = curve ? curveLook(rows.slice(0, curve)) : (colour) => colour;
  const throughCube: Look = cube ? cubeLook(rows.slice(curve), cube) : (colour) => colour;
  const inDomain = (level: number, channel: number): number =>
    (level - min[channel]) / (max[channel] - min[channel] || 1);
  return bake((colour) => throughCube(throughCurve(colour)).map(inDomain) as Colour, cube || CURVE_CUBE);
}
