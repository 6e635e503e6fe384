// Reads the pixels of whole pictures into memory that is used again: fresh memory takes many times longer than reading.

let memory = new Uint8ClampedArray(0);

/** Colours that no picture has whose alpha is multiplied in. */
const UNREAD = [255, 255, 255, 0];

/** Films' formats that the browser multiplies when it draws them. */
const PLANES_WITH_ALPHA = /^I.+A/;

/**
 * RGBA with alpha multiplied in, until the next picture is read. Null where the browser can't give them at once, as when
 * they lie on a graphics card, or would draw others.
 */
export function pixelsOf(picture: Exclude<CanvasImageSource, SVGImageElement>): ImageData | null {
  let frame: VideoFrame;
  try {
    // Takes no copy.
    frame = new VideoFrame(picture, { timestamp: 0 });
  } catch {
    return null;
  }
  try {
    return read(frame);
  } finally {
    frame.close();
  }
}

function read(frame: VideoFrame): ImageData | null {
  const { displayWidth: w, displayHeight: h, visibleRect, format } = frame;
  const { rotation, flip } = frame as { rotation?: number; flip?: boolean };
  const isUpright = rotation === 0 && !flip;
  const isWhole = visibleRect?.width === w && visibleRect.height === h;
  if (!isUpright || !isWhole || !format || PLANES_WITH_ALPHA.test(format)) return null;
  const length = 4 * w * h;
  if (memory.length < length) memory = new Uint8ClampedArray(length);
  const data = memory.subarray(0, length);
  data.set(UNREAD, length - 4);
  // Turned into another format, transparent colours would lose a little.
  const isTransparent = format.endsWith('A');
  frame.copyTo(data, isTransparent ? undefined : { format: 'RGBA' }).catch(() => {});
  if (UNREAD.every((value, i) => value === data[length - 4 + i])) return null;
  if (format === 'BGRA') swapRedAndBlue(new Uint32Array(data.buffer, 0, w * h));
  return new ImageData(data, w, h);
}

function swapRedAndBlue(pixels: Uint32Array): void {
  for (let i = 0; i < pixels.length; i++) {
    const pixel = pixels[i];
    pixels[i] = (pixel & 0xff00ff00) | ((pixel & 0xff) << 16) | ((pixel >> 16) & 0xff);
  }
}
