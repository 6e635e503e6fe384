// Turns a patch of the picture into the channels that the position filter compares.
import { eachEdge, hann, readGrey } from './edges';
import { CELL, G, NBIN, NCH, NG, P } from './options';

const ENERGY = 1 + NBIN;
const COLOURS = ENERGY + 1;
/** No single edge may outweigh the others. */
const STRONGEST = 0.2;
const FULL_ENERGY = CELL * CELL * 64;

const side = hann(G);
const HANN = Float32Array.from({ length: NG }, (_, cell) => side[cell % G] * side[Math.floor(cell / G)]);

const grey = new Float32Array(P * P);
const edges = new Float32Array(NG * NBIN);
const energy = new Float32Array(NG);

/** `pixels` is a patch of `P` × `P`; each channel of `feat` fills `NG` values, row after row. */
export function _features(pixels: Uint8ClampedArray, feat: Float32Array): void {
  readGrey(pixels, grey);
  sumEdges();
  writeEdges(feat);
  writeColours(pixels, feat);
  for (let channel = 0; channel < NCH; channel++) fade(feat.subarray(channel * NG, (channel + 1) * NG));
}

/** Each edge counts for the four cells around it, the nearer ones more. */
function sumEdges(): void {
  edges.fill(0);
  energy.fill(0);
  eachEdge(grey, P, (x, y, strength, direction) => {
    const fx = (x + 0.5) / CELL - 0.5;
    const fy = (y + 0.5) / CELL - 0.5;
    const left = Math.floor(fx);
    const top = Math.floor(fy);
    for (let row = Math.max(0, top); row <= Math.min(G - 1, top + 1); row++) {
      for (let column = Math.max(0, left); column <= Math.min(G - 1, left + 1); column++) {
        const part = strength * (1 - Math.abs(fx - column)) * (1 - Math.abs(fy - row));
        const cell = row * G + column;
        edges[cell * NBIN + direction] += part;
        energy[cell] += part;
      }
    }
  });
}

/** Edges count in proportion to those around them, so that light and contrast may change. */
function writeEdges(feat: Float32Array): void {
  for (let cell = 0; cell < NG; cell++) {
    const right = cell % G < G - 1 ? 1 : 0;
    const below = cell < NG - G ? G : 0;
    const around = Math.hypot(
      energy[cell],
      energy[cell + right],
      energy[cell + below],
      energy[cell + below + right],
    );
    for (let bin = 0; bin < NBIN; bin++)
      feat[(1 + bin) * NG + cell] = Math.min(STRONGEST, edges[cell * NBIN + bin] / (around + 1e-4));
    feat[ENERGY * NG + cell] = Math.min(1, energy[cell] / FULL_ENERGY);
  }
}

/** The means of grey, red against green, blue against yellow, and how colourful a cell is. */
function writeColours(pixels: Uint8ClampedArray, feat: Float32Array): void {
  const channels = [0, COLOURS, COLOURS + 1, COLOURS + 2].map((channel) =>
    feat.subarray(channel * NG, (channel + 1) * NG),
  );
  for (const channel of channels) channel.fill(0);
  const [greys, redGreen, blueYellow, colourful] = channels;
  const share = 1 / (CELL * CELL);
  for (let i = 0; i < P * P; i++) {
    const cell = Math.floor(i / P / CELL) * G + Math.floor((i % P) / CELL);
    const r = pixels[4 * i];
    const g = pixels[4 * i + 1];
    const b = pixels[4 * i + 2];
    const light = r + g + b + 1;
    greys[cell] += (share * grey[i]) / 255;
    redGreen[cell] += (share * (r - g)) / light;
    blueYellow[cell] += (share * (b - (r + g) / 2)) / light;
    colourful[cell] += (share * (Math.max(r, g, b) - Math.min(r, g, b))) / 255;
  }
}

/** A channel's mean would drown the peak of the response, and hard borders would count as edges. */
function fade(channel: Float32Array): void {
  const mean = channel.reduce((sum, value) => sum + value, 0) / NG;
  for (let cell = 0; cell < NG; cell++) channel[cell] = (channel[cell] - mean) * HANN[cell];
}
