// Finds the line of digits in a mask, and makes it upright.
import { type Component, components } from './components';
import { heightOf, widthOf } from './glyphs';
import type { Upright } from './types';

/** Rows that belong together. */
interface Band {
  y0: number;
  y1: number;
  /** Pixels. */
  mass: number;
}

export const isNoise = ({ area }: Component, h: number): boolean =>
  area < Math.max(5, Math.round(h * h * 0.0025));

/** Noise, the display's frame, and lines drawn under the digits. */
function isForeign(comp: Component, w: number, h: number): boolean {
  const [width, height] = [widthOf(comp), heightOf(comp)];
  const atEdge = comp.x0 === 0 || comp.y0 === 0 || comp.x1 === w - 1 || comp.y1 === h - 1;
  return (
    isNoise(comp, h) ||
    (atEdge && (width >= 0.8 * w || (height >= 0.92 * h && width >= 0.9 * h))) ||
    width > 3 * h
  );
}

function bandsOf(ink: Int32Array): Band[] {
  const widestGap = Math.max(1, Math.round(ink.length * 0.02));
  const bands: Band[] = [];
  for (const [y, mass] of ink.entries()) {
    if (!mass) continue;
    const last = bands.at(-1);
    if (last && y - last.y1 - 1 <= widestGap) {
      last.y1 = y;
      last.mass += mass;
    } else bands.push({ y0: y, y1: y, mass });
  }
  return bands;
}

/**
 * The heaviest band with those of about its height close to it: the halves of a seven-segment 1 belong together, a unit
 * under the digits doesn't.
 */
function digitBand(ink: Int32Array): Band | null {
  const bands = bandsOf(ink);
  if (!bands.length) return null;
  const widestGap = Math.max(2, Math.round(ink.length * 0.08));
  const band = { ...bands.reduce((best, next) => (next.mass > best.mass ? next : best)) };
  for (let isGrowing = true; isGrowing;) {
    isGrowing = false;
    for (const { y0, y1, mass } of bands) {
      const gap = Math.max(band.y0 - y1, y0 - band.y1) - 1;
      if (gap < 0 || gap > widestGap || y1 - y0 + 1 < 0.6 * heightOf(band)) continue;
      band.y0 = Math.min(band.y0, y0);
      band.y1 = Math.max(band.y1, y1);
      band.mass += mass;
      isGrowing = true;
    }
  }
  return band;
}

/** Slants that are tried, to either side, and the step between them. */
const SLANTS = 9;
const SLANT = 0.04;

/** Columns by which each row moves. */
const shiftsOf = (shear: number, middle: number, h: number): Int32Array =>
  Int32Array.from({ length: h }, (_, y) => Math.round(shear * (y - middle)));

/** The slant that leaves the fewest columns with ink. */
function slantOf(points: Int32Array, w: number, middle: number, h: number): number {
  const off = Math.ceil(SLANTS * SLANT * h) + 1;
  const rows = points.map((i) => Math.floor(i / w));
  let best = { score: Infinity, shear: 0 };
  for (let k = -SLANTS; k <= SLANTS; k++) {
    const shear = k * SLANT;
    const shifts = shiftsOf(shear, middle, h);
    const columns = new Uint8Array(w + 2 * off);
    for (let n = 0; n < points.length; n++) columns[points[n] - w * rows[n] + shifts[rows[n]] + off] = 1;
    // Of slants that are as good the least.
    const score = columns.reduce((sum, column) => sum + column, 0) + 2 * Math.abs(shear);
    if (score < best.score) best = { score, shear };
  }
  return best.shear;
}

/** The places of their pixels in the mask. */
export function pointsOf(comps: Component[], lab: Int32Array): Int32Array {
  const isWanted = new Uint8Array(lab.length + 1);
  for (const { id } of comps) isWanted[id] = 1;
  const points = new Int32Array(comps.reduce((sum, { area }) => sum + area, 0));
  let n = 0;
  for (let i = 0; i < lab.length; i++) if (isWanted[lab[i]]) points[n++] = i;
  return points;
}

/** Sets the ink at these places of a mask upright. */
export function upright(points: Int32Array, w: number, h: number, shear: number, middle: number): Upright {
  const off = Math.ceil(Math.abs(shear) * h) + 1;
  const w2 = w + 2 * off;
  const m2 = new Uint8Array(w2 * h);
  const begin = shiftsOf(shear, middle, h).map((shift) => shift + off);
  for (const i of points) {
    const y = Math.floor(i / w);
    const x = (i % w) + begin[y];
    if (x >= 0 && x < w2) m2[y * w2 + x] = 1;
  }
  return { m2, w2, h, shear, middle, begin };
}

/** The upright line of digits without anything else; null when there is none. */
export function digitLine(mask: Uint8Array, w: number, h: number): Upright | null {
  const { lab, comps } = components(mask, w, h);
  const own = comps.filter((comp) => !isForeign(comp, w, h));
  const ink = new Int32Array(h);
  for (const i of pointsOf(own, lab)) ink[Math.floor(i / w)]++;
  const band = digitBand(ink);
  if (!band) return null;

  const rowsInBand = ({ y0, y1 }: Component): number => Math.min(y1, band.y1) - Math.max(y0, band.y0) + 1;
  const inLine = own.filter((comp) => rowsInBand(comp) >= 0.5 * heightOf(comp));
  const points = pointsOf(inLine, lab);
  if (points.length === 0) return null;
  // A low upright unit beside slanted digits would pull these its way.
  const tall = pointsOf(
    inLine.filter((comp) => heightOf(comp) >= 0.35 * heightOf(band)),
    lab,
  );
  const middle = (band.y0 + band.y1) / 2;
  const shear = slantOf(tall.length < 0.3 * points.length ? points : tall, w, middle, h);

  return upright(points, w, h, shear, middle);
}
