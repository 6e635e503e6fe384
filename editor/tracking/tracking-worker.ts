// Looks for the object beside the page, so that the window stays alive.
import { followFrom } from './follow';
import type { Found, Frame, Marked } from './types';

export type Order =
  /** Reduces a picture of the film to this size. */
  | { do: 'read'; picture: VideoFrame | ImageBitmap; width: number; height: number }
  /** The object as it looks in this frame is followed from now on. */
  | { do: 'learn'; frame: Frame; marked: Marked }
  | { do: 'find'; frame: Frame };

export type Answer = Frame | Found | null;

let pencil: OffscreenCanvasRenderingContext2D | undefined;
let find: ReturnType<typeof followFrom>;

function read({ picture, width, height }: Order & { do: 'read' }): Frame {
  pencil ??= new OffscreenCanvas(width, height).getContext('2d', { alpha: false, willReadFrequently: true })!;
  if (pencil.canvas.width !== width) pencil.canvas.width = width;
  if (pencil.canvas.height !== height) pencil.canvas.height = height;
  // Less would skip pixels of large films, and edges would flicker.
  pencil.imageSmoothingQuality = 'medium';
  pencil.drawImage(picture, 0, 0, width, height);
  picture.close();
  return { data: pencil.getImageData(0, 0, width, height).data, width, height };
}

addEventListener('message', ({ data: order }: MessageEvent<Order>) => {
  if (order.do === 'read') {
    const frame = read(order);
    postMessage(frame, { transfer: [frame.data.buffer] });
  } else if (order.do === 'learn') {
    find = followFrom(order.frame, order.marked);
    postMessage(null);
  } else postMessage(find(order.frame));
});
