// Compares a picture with the filter: where the object most likely is, and how sure that is.
import { fft2 } from './fft';
import { G, NCH, NG } from './options';

/** Channels that weigh less are left out. */
const LEAST_WEIGHT = 1e-7;
/** Cells around the peak, on every side, that belong to it. */
const PEAK_REACH = 2;

const im = new Float32Array(NG);
const one = new Float32Array(NG);

interface Spectra {
  fRe: Float32Array;
  fIm: Float32Array;
}

/** Adds a channel's agreement with the filter, in frequencies. */
function addChannel(
  { fRe, fIm }: Spectra,
  hRe: Float32Array,
  hIm: Float32Array,
  channel: number,
  weight: number,
  re: Float32Array,
): void {
  for (let cell = 0, i = channel * NG; cell < NG; cell++, i++) {
    re[cell] += weight * (fRe[i] * hRe[i] + fIm[i] * hIm[i]);
    im[cell] += weight * (fIm[i] * hRe[i] - fRe[i] * hIm[i]);
  }
}

export function _response(
  spectra: Spectra,
  { hRe, hIm, wch }: { hRe: Float32Array; hIm: Float32Array; wch: Float32Array },
  response: Float32Array,
): void {
  response.fill(0);
  im.fill(0);
  for (let channel = 0; channel < NCH; channel++)
    if (wch[channel] > LEAST_WEIGHT) addChannel(spectra, hRe, hIm, channel, wch[channel], response);
  fft2(response, im, true);
}

/** Channels that find the object by themselves weigh more. */
export function _updateWeights(
  spectra: Spectra,
  { nRe, nIm, wch }: { nRe: Float32Array; nIm: Float32Array; wch: Float32Array },
  rate: number,
): void {
  const peaks = wch.map((_, channel) => {
    one.fill(0);
    im.fill(0);
    addChannel(spectra, nRe, nIm, channel, 1, one);
    fft2(one, im, true);
    return Math.max(0, ...one);
  });
  const all = peaks.reduce((sum, peak) => sum + peak, 0);
  if (all < 1e-12) return;
  for (let channel = 0; channel < NCH; channel++)
    wch[channel] = wch[channel] * (1 - rate) + (rate * peaks[channel]) / all;
  const sum = wch.reduce((total, weight) => total + weight, 0);
  for (let channel = 0; channel < NCH; channel++) wch[channel] /= sum;
}

export interface Peak {
  /** Cells by which the object has moved. */
  dx: number;
  dy: number;
  psr: number;
}

export function peakOf(response: Float32Array): Peak {
  const top = response.indexOf(Math.max(...response));
  const [x, y] = [top % G, Math.floor(top / G)];
  const at = (column: number, row: number) => response[((row + G) % G) * G + ((column + G) % G)];
  return {
    dx: signed(x) + subPix(at(x - 1, y), response[top], at(x + 1, y)),
    dy: signed(y) + subPix(at(x, y - 1), response[top], at(x, y + 1)),
    psr: psrOf(response, x, y),
  };
}

/** The response wraps round: its second half stands for movements to the left or up. */
const signed = (index: number): number => (index > G / 2 ? index - G : index);

/** How far beside the highest of three values the top of their parabola lies, in steps. */
export function subPix(left: number, middle: number, right: number): number {
  const bend = left - 2 * middle + right;
  const offset = Math.abs(bend) > 1e-9 ? (0.5 * (left - right)) / bend : 0;
  return Math.abs(offset) <= 1 ? offset : 0;
}

/** How far the peak stands out of the rest, in standard deviations: the peak-to-sidelobe ratio. */
function psrOf(response: Float32Array, x: number, y: number): number {
  let [count, sum, squares] = [0, 0, 0];
  for (let cell = 0; cell < NG; cell++) {
    const dx = Math.abs(signed((cell - x + G) % G));
    const dy = Math.abs(signed((Math.floor(cell / G) - y + G) % G));
    if (dx <= PEAK_REACH && dy <= PEAK_REACH) continue;
    count++;
    sum += response[cell];
    squares += response[cell] ** 2;
  }
  const mean = sum / count;
  return (response[y * G + x] - mean) / Math.sqrt(Math.max(1e-12, squares / count - mean * mean));
}
