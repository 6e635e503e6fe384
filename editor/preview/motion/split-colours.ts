// Pulls the colours of a picture apart, as a bad lens or a worn tape does.
import { workBuffer } from '../../base/surface';
import type { Drawable } from '../types';

const COLOURS = ['#f00', '#0f0', '#00f'];

const pictureBuffer = workBuffer();
const channelBuffer = workBuffer();
const sumBuffer = workBuffer();

/**
 * The picture with its red `dx` pixels to the left and `dy` up, and its blue as far the other way. Lasts until the
 * next one.
 */
export function splitColours(
  picture: Drawable,
  width: number,
  height: number,
  dx: number,
  dy = 0,
): HTMLCanvasElement {
  // Once: a film's frame is converted each time that it is drawn.
  const whole = pictureBuffer(width, height);
  const { width: w, height: h } = whole.canvas;
  whole.drawImage(picture, 0, 0, w, h);
  const sum = sumBuffer(w, h);
  sum.globalCompositeOperation = 'lighter';
  COLOURS.forEach((colour, i) => {
    const channel = channelBuffer(w, h);
    channel.drawImage(whole.canvas, 0, 0);
    channel.globalCompositeOperation = 'multiply';
    channel.fillStyle = colour;
    channel.fillRect(0, 0, w, h);
    const x = Math.round((i - 1) * dx);
    const y = Math.round((i - 1) * dy);
    sum.drawImage(channel.canvas, x, y);
    // The colour that would lack beside it.
    if (x > 0) sum.drawImage(channel.canvas, 0, 0, 1, h, 0, y, x, h);
    if (x < 0) sum.drawImage(channel.canvas, w - 1, 0, 1, h, w + x, y, -x, h);
  });
  sum.globalCompositeOperation = 'destination-in';
  sum.drawImage(whole.canvas, 0, 0);
  return sum.canvas;
}
