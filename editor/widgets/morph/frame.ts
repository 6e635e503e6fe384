// The pictures between two shapes.
import { libraryPicture } from '../../media/library-pictures';
import type { Ctx } from '../../preview/types';
import { lastFew } from '../core/last-few';
import type { Morph } from './settings';
import { _prepare, type PreparedShape } from './shape';

type Blend = (a: PreparedShape, b: PreparedShape, p: number, soft: number, out: Uint8ClampedArray) => void;

/** The outline lies between both, and so do the colours. */
const morph: Blend = (a, b, p, soft, out) => {
  const q = 1 - p;
  for (let i = 0, c = 0; i < a.sdf.length; i++, c += 4) {
    const cover = 0.5 - (a.sdf[i] * q + b.sdf[i] * p) / soft;
    if (cover <= 0) continue;
    out[c] = a.rgba[c] * q + b.rgba[c] * p;
    out[c + 1] = a.rgba[c + 1] * q + b.rgba[c + 1] * p;
    out[c + 2] = a.rgba[c + 2] * q + b.rgba[c + 2] * p;
    out[c + 3] = (a.rgba[c + 3] * q + b.rgba[c + 3] * p) * Math.min(1, cover);
  }
};

const coverOf = ({ sdf, rgba }: PreparedShape, i: number, soft: number): number =>
  (Math.min(1, Math.max(0, 0.5 - sdf[i] / soft)) * rgba[4 * i + 3]) / 255;

const dissolve: Blend = (a, b, p, soft, out) => {
  for (let i = 0, c = 0; i < a.sdf.length; i++, c += 4) {
    const ofA = coverOf(a, i, soft) * (1 - p);
    const ofB = coverOf(b, i, soft) * p;
    const alpha = ofA + ofB;
    if (alpha <= 0.001) continue;
    for (let channel = c; channel < c + 3; channel++)
      out[channel] = (a.rgba[channel] * ofA + b.rgba[channel] * ofB) / alpha;
    out[c + 3] = 255 * alpha;
  }
};

interface Frame {
  g: Ctx;
  image: ImageData;
  /** What it was made from. */
  parts: readonly unknown[];
}

const MOST_FRAMES = 24;

/** Each clip has a surface of its own: a film that stands is drawn again and again. */
const frameOf = lastFew(MOST_FRAMES, (_clip: string, N: number): Frame => {
  const canvas = Object.assign(document.createElement('canvas'), { width: N, height: N });
  return { g: canvas.getContext('2d', { willReadFrequently: true })!, image: new ImageData(N, N), parts: [] };
});

/** `p` of the way from the first picture to the second, 0 to 1. */
export function frame(
  { imgA, imgB, quality: N, soft, mode }: Morph,
  p: number,
  clip: string,
): HTMLCanvasElement {
  const a = _prepare(libraryPicture(imgA) ?? 'a', N);
  const b = _prepare(libraryPicture(imgB) ?? 'b', N);
  const shown = frameOf(clip, N);
  const parts = [a, b, p.toFixed(4), soft, mode];
  if (parts.some((part, i) => part !== shown.parts[i])) {
    shown.image.data.fill(0);
    (mode === 'dissolve' ? dissolve : morph)(a, b, p, (soft * N) / 512, shown.image.data);
    shown.g.putImageData(shown.image, 0, 0);
    shown.parts = parts;
  }
  return shown.g.canvas;
}
