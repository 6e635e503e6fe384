// Pulls the colours of a picture apart, as a bad lens or a worn tape does.
import { workBuffer, workBuffers } from '../../base/surface';
import { inPieces } from '../blur/pieces';
import type { Ctx } from '../types';

/** Each has a surface of its own: one that is drawn anew before the frame is done needs fresh memory. */
const MOVED = [
  { colour: '#f00', way: -1, buffer: workBuffer() },
  { colour: '#00f', way: 1, buffer: workBuffer() },
];

const sumBuffer = workBuffers();

/**
 * The picture with its red `dx` pixels to the left and `dy` up, and its blue as far the other way. Lasts until the
 * next one. One that `isOpaque` needs no new outline.
 */
export function splitColours(
  picture: HTMLCanvasElement,
  dx: number,
  dy = 0,
  isOpaque = false,
): HTMLCanvasElement {
  const { width: w, height: h } = picture;
  const only = (g: Ctx, colour: string) => {
    g.drawImage(picture, 0, 0);
    g.globalCompositeOperation = 'multiply';
    g.fillStyle = colour;
    g.fillRect(0, 0, w, h);
  };
  const sum = sumBuffer(w, h);
  only(sum, '#0f0');
  sum.globalCompositeOperation = 'lighter';
  for (const { colour, way, buffer } of MOVED) {
    const channel = buffer(w, h);
    only(channel, colour);
    const x = Math.round(way * dx);
    sum.drawImage(channel.canvas, x, Math.round(way * dy));
    // The colour that would lack beside it.
    if (x > 0) sum.drawImage(channel.canvas, 0, 0, 1, h, 0, Math.round(way * dy), x, h);
    if (x < 0) sum.drawImage(channel.canvas, w - 1, 0, 1, h, w + x, Math.round(way * dy), -x, h);
  }
  if (isOpaque) return sum.canvas;
  sum.globalCompositeOperation = 'destination-in';
  inPieces(sum, () => sum.drawImage(picture, 0, 0));
  return sum.canvas;
}
