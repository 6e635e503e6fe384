// Runs in the editor's page: reads the number off a picture of `numberedFilm`.
import { DIGITS } from '../films/numbered-film';

const canvas = new OffscreenCanvas(DIGITS, 1);
const ctx = canvas.getContext('2d', { willReadFrequently: true })!;

export function numberIn(picture: CanvasImageSource): number {
  // A player without a picture draws nothing, and the number before would be read again.
  ctx.clearRect(0, 0, DIGITS, 1);
  ctx.drawImage(picture, 0, 0, DIGITS, 1);
  const { data } = ctx.getImageData(0, 0, DIGITS, 1);
  return Array.from({ length: DIGITS }, (_, i) => (data[i * 4] > 128 ? 2 ** i : 0)).reduce((a, b) => a + b);
}
