// Looks for the object beside the page, so that the window stays alive.
import { followFrom } from './follow';
import { reduce } from './reduce';
import type { Found, Frame, Marked } from './types';

export type Order =
  /** Reduces a picture of the film to this size. */
  | { do: 'read'; picture: VideoFrame | ImageBitmap; width: number; height: number }
  /** The object as it looks in this frame is followed from now on. */
  | { do: 'learn'; frame: Frame; marked: Marked }
  /** After a cut the frame is new: the object may be anywhere. */
  | { do: 'find'; frame: Frame; isNew?: boolean };

export type Answer = Frame | Found | null;

let find: ReturnType<typeof followFrom>;
let pencil: OffscreenCanvasRenderingContext2D | undefined;
let pixels = new Uint8Array(0);

type Reading = Order & { do: 'read' };

function draw({ picture, width, height }: Reading): Frame {
  pencil ??= new OffscreenCanvas(width, height).getContext('2d', { alpha: false, willReadFrequently: true })!;
  if (pencil.canvas.width !== width) pencil.canvas.width = width;
  if (pencil.canvas.height !== height) pencil.canvas.height = height;
  // Less would skip pixels of large films, and edges would flicker.
  pencil.imageSmoothingQuality = 'medium';
  pencil.drawImage(picture, 0, 0, width, height);
  return { data: pencil.getImageData(0, 0, width, height).data, width, height };
}

/** Several times as fast as drawing. Rejects for kinds of pictures that the browser can't turn into RGBA. */
async function copy(frame: VideoFrame, { width, height }: Reading): Promise<Frame> {
  const size = frame.allocationSize({ format: 'RGBA' });
  if (pixels.length !== size) pixels = new Uint8Array(size);
  await frame.copyTo(pixels, { format: 'RGBA' });
  return reduce(pixels, frame.visibleRect!.width, frame.visibleRect!.height, width, height);
}

async function read(order: Reading): Promise<Frame> {
  const { picture } = order;
  const frame =
    picture instanceof VideoFrame ? await copy(picture, order).catch(() => draw(order)) : draw(order);
  picture.close();
  return frame;
}

async function answer(order: Order): Promise<void> {
  if (order.do === 'read') {
    const frame = await read(order);
    postMessage(frame, { transfer: [frame.data.buffer] });
  } else if (order.do === 'learn') {
    find = followFrom(order.frame, order.marked);
    postMessage(null);
  } else postMessage(find(order.frame, order.isNew));
}

addEventListener('message', ({ data: order }: MessageEvent<Order>) => {
  answer(order).catch((error: unknown) =>
    // Where the page hears it.
    setTimeout(() => {
      throw error;
    }),
  );
});
