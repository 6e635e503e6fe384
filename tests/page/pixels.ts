// Makes small pictures pixel by pixel, and reads the pixels of any picture.
import type { Drawable } from '../../editor/preview/types';

export type Pixel = [r: number, g: number, b: number, a: number];

export function picture(
  width: number,
  height: number,
  pixelAt: (x: number, y: number) => Pixel,
): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const data = new ImageData(width, height);
  for (let i = 0; i < width * height; i++) data.data.set(pixelAt(i % width, Math.floor(i / width)), i * 4);
  canvas.getContext('2d')!.putImageData(data, 0, 0);
  return canvas;
}

/** Four bytes each, of the picture drawn in this size. */
export function pixels(source: Drawable, width: number, height: number): number[] {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const g = canvas.getContext('2d')!;
  g.drawImage(source, 0, 0, width, height);
  return [...g.getImageData(0, 0, width, height).data];
}

export const largestDifference = (a: readonly number[], b: readonly number[]): number =>
  a.reduce((most, value, i) => Math.max(most, Math.abs(value - b[i])), 0);
