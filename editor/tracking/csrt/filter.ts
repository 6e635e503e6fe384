// Solves the position filter: what to multiply a picture's channels with, so that they peak where the object is.
import { fftOfTwo, twoFromFft } from './fft';
import { NCH, NG } from './options';

/** How strongly the two halves of the solution pull at each other: from the first to the last iteration. */
const FIRST_PULL = 5;
const GROWTH = 3;
const MOST_PULL = 20;
const REGULAR = 0.05;

/** For two channels at a time. */
const grids = () => new Float32Array(2 * NG);
/** The picture against the wanted peak, and against itself. */
const [sxyRe, sxyIm, sxx] = [grids(), grids(), grids()];
const [gRe, gIm, lRe, lIm] = [grids(), grids(), grids(), grids()];

interface Learnt {
  fRe: Float32Array;
  fIm: Float32Array;
  yRe: Float32Array;
  yIm: Float32Array;
  nRe: Float32Array;
  nIm: Float32Array;
  mask: Float32Array;
}

/** From the channels `f` and the label `y` to the filter `n`, all in frequencies. */
export function _makeFilter(
  { fRe, fIm, yRe, yIm, nRe, nIm, mask }: Learnt,
  { lambda, admmIters, useSpatialMask }: { lambda: number; admmIters: number; useSpatialMask: boolean },
): void {
  for (let channel = 0; channel < NCH; channel += 2) {
    const part = (all: Float32Array) => all.subarray(channel * NG, (channel + 2) * NG);
    const [xRe, xIm, hRe, hIm] = [part(fRe), part(fIm), part(nRe), part(nIm)];
    for (let i = 0; i < 2 * NG; i++) {
      const cell = i % NG;
      sxyRe[i] = xRe[i] * yRe[cell] + xIm[i] * yIm[cell];
      sxyIm[i] = xIm[i] * yRe[cell] - xRe[i] * yIm[cell];
      sxx[i] = xRe[i] * xRe[i] + xIm[i] * xIm[i];
      hRe[i] = sxyRe[i] / (sxx[i] + lambda);
      hIm[i] = sxyIm[i] / (sxx[i] + lambda);
    }
    if (useSpatialMask) keepToMask(hRe, hIm, mask, admmIters);
  }
}

/** Alternates between the best filter and the best one that is zero outside the mask, until they meet (ADMM). */
function keepToMask(hRe: Float32Array, hIm: Float32Array, mask: Float32Array, iterations: number): void {
  cut(hRe, hIm, mask, 1);
  lRe.fill(0);
  lIm.fill(0);
  let pull = FIRST_PULL;
  for (let round = 0; round < iterations; round++) {
    for (let i = 0; i < 2 * NG; i++) {
      gRe[i] = (sxyRe[i] + pull * hRe[i] - lRe[i]) / (sxx[i] + pull);
      gIm[i] = (sxyIm[i] + pull * hIm[i] - lIm[i]) / (sxx[i] + pull);
      hRe[i] = pull * gRe[i] + lRe[i];
      hIm[i] = pull * gIm[i] + lIm[i];
    }
    cut(hRe, hIm, mask, 1 / (REGULAR + pull));
    for (let i = 0; i < 2 * NG; i++) {
      lRe[i] += pull * (gRe[i] - hRe[i]);
      lIm[i] += pull * (gIm[i] - hIm[i]);
    }
    pull = Math.min(MOST_PULL, GROWTH * pull);
  }
}

function cut(re: Float32Array, im: Float32Array, mask: Float32Array, factor: number): void {
  twoFromFft(re, im);
  for (let i = 0; i < 2 * NG; i++) re[i] *= mask[i % NG] * factor;
  fftOfTwo(re, im);
}
