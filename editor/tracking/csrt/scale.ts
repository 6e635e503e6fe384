// Follows the object's size: compares it at several sizes around the last one.
import { eachEdge, hann, readGrey } from './edges';
import { fft } from './fft';
import { type Grab, NBIN } from './options';
import { subPix } from './response';

/** Sizes compared. */
const NS = 16;
/** The one that means no change. */
const SAME = NS / 2;
/** Side of a patch in pixels, of its cells in pixels, and of the grid in cells. */
const SP = 32;
const SCELL = 4;
const SG = SP / SCELL;
const CELLS = SG * SG;
/** Length of what is known of one size: the edges of each cell by direction, then its grey. */
const SD = CELLS * (NBIN + 1);

const SWIN = hann(NS);
const grey = new Float32Array(SP * SP);
const known = new Float32Array(SD);

/** What the filter may ask of the tracker. */
interface Seen {
  cx: number;
  cy: number;
  w: number;
  h: number;
  scale: number;
  grab: Grab;
}

function _scaleFeat(pixels: Uint8ClampedArray): Float32Array {
  readGrey(pixels, grey);
  known.fill(0);
  const cellOf = (x: number, y: number) => Math.floor(y / SCELL) * SG + Math.floor(x / SCELL);
  let squares = 0;
  eachEdge(grey, SP, (x, y, strength, direction) => {
    known[cellOf(x, y) * NBIN + direction] += strength;
  });
  for (let i = 0; i < CELLS * NBIN; i++) squares += known[i] ** 2;
  const length = Math.sqrt(squares) + 1e-4;
  for (let i = 0; i < CELLS * NBIN; i++) known[i] /= length;
  for (let i = 0; i < SP * SP; i++)
    known[CELLS * NBIN + cellOf(i % SP, Math.floor(i / SP))] += grey[i] / 255 / SCELL ** 2;
  for (let i = CELLS * NBIN; i < SD; i++) known[i] -= 0.5;
  return known;
}

export class ScaleFilter {
  readonly sFac: Float32Array;
  /** The wanted peak, in frequencies. */
  readonly sysRe = Float32Array.from({ length: NS }, (_, s) => Math.exp(-0.5 * (s - SAME) ** 2));
  readonly sysIm = new Float32Array(NS);
  /** The filter: numerator and denominator. */
  readonly sNumRe = new Float32Array(SD * NS);
  readonly sNumIm = new Float32Array(SD * NS);
  readonly sDen = new Float32Array(NS);
  /** The last sample, in frequencies; the values of each size lie side by side. */
  readonly _xRe = new Float32Array(SD * NS);
  readonly _xIm = new Float32Array(SD * NS);

  constructor(readonly o: { scaleStep: number; scaleLambda: number }) {
    this.sFac = Float32Array.from({ length: NS }, (_, s) => o.scaleStep ** (s - SAME));
    fft(this.sysRe, this.sysIm, NS);
  }

  _scaleSample({ cx, cy, w, h, scale, grab }: Seen): void {
    const { _xRe, _xIm } = this;
    for (let s = 0; s < NS; s++) {
      const factor = scale * this.sFac[s];
      const values = _scaleFeat(grab(cx, cy, w * factor, h * factor, SP));
      for (let d = 0; d < SD; d++) _xRe[s * SD + d] = values[d] * SWIN[s];
    }
    _xIm.fill(0);
    fft(_xRe, _xIm, NS);
  }

  _scaleUpdate(seen: Seen, rate: number): void {
    this._scaleSample(seen);
    const { _xRe, _xIm, sysRe, sysIm, sNumRe, sNumIm, sDen } = this;
    for (let s = 0; s < NS; s++) {
      let power = 0;
      for (let i = s * SD; i < (s + 1) * SD; i++) {
        const re = _xRe[i];
        const im = _xIm[i];
        sNumRe[i] += rate * (sysRe[s] * re + sysIm[s] * im - sNumRe[i]);
        sNumIm[i] += rate * (sysIm[s] * re - sysRe[s] * im - sNumIm[i]);
        power += re * re + im * im;
      }
      sDen[s] += rate * (power - sDen[s]);
    }
  }

  /** The factor by which the object's size differs from the tracker's. */
  _scaleDetect(seen: Seen): number {
    this._scaleSample(seen);
    const { _xRe, _xIm, sNumRe, sNumIm, sDen } = this;
    const re = new Float32Array(NS);
    const im = new Float32Array(NS);
    for (let s = 0; s < NS; s++) {
      for (let i = s * SD; i < (s + 1) * SD; i++) {
        re[s] += sNumRe[i] * _xRe[i] - sNumIm[i] * _xIm[i];
        im[s] += sNumRe[i] * _xIm[i] + sNumIm[i] * _xRe[i];
      }
      re[s] /= sDen[s] + this.o.scaleLambda;
      im[s] /= sDen[s] + this.o.scaleLambda;
    }
    fft(re, im, NS, true);
    const top = re.indexOf(Math.max(...re));
    const offset = subPix(re[(top + NS - 1) % NS], re[top], re[(top + 1) % NS]);
    return this.o.scaleStep ** (top - SAME + offset);
  }
}
