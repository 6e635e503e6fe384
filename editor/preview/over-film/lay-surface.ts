// Lays a drawn picture over one as encoders take them: in YUV 4:2:0, the colours of HD television (BT.709).

/** A byte for each pixel, then a quarter as many for its blue and for its red. */
export type Planes = Uint8Array<ArrayBuffer>;

export const planesLength = (width: number, height: number): number => (width * height * 3) / 2;

// All factors count in 1/65536. Black is 16 and white 235; blue and red lie between 16 and 240 around 128.
const HALF = 32_768;
const BLACK = 16 * 257;
const GREY = 128 * 257;

/** Of a pixel that is already multiplied by its alpha. */
const light = (pixel: number): number =>
  ((pixel >>> 16) & 255) * 11_966 +
  ((pixel >>> 8) & 255) * 40_254 +
  (pixel & 255) * 4064 +
  (pixel >>> 24) * BLACK +
  HALF;

/** How much of what lies below shines through. */
const hole = (pixel: number): number => (255 - (pixel >>> 24)) * 257;

/** The part of a picture outside of which it is empty. All four are even. */
export interface Area {
  top: number;
  bottom: number;
  left: number;
  right: number;
}

const evenBefore = (place: number) => place - (place % 2);
const evenAfter = (place: number) => place + (place % 2);

export function areaOf(pixels: Int32Array, width: number): Area {
  const isDrawn = (pixel: number) => pixel !== 0;
  const top = Math.max(0, Math.floor(pixels.findIndex(isDrawn) / width));
  const bottom = Math.floor(pixels.findLastIndex(isDrawn) / width) + 1;
  let left = width;
  let right = 0;
  for (let row = top * width; row < bottom * width; row += width) {
    for (let x = 0; x < left; x++) if (pixels[row + x]) left = x;
    for (let x = width; x > right; x--) if (pixels[row + x - 1]) right = x;
  }
  return {
    top: evenBefore(top),
    bottom: evenAfter(bottom),
    left: evenBefore(left),
    right: evenAfter(right),
  };
}

/** `pixels` holds alpha, red, green and blue from the highest byte down, multiplied by alpha. Both sizes are even. */
export function laySurface(planes: Planes, pixels: Int32Array, width: number, area: Area): void {
  const { top, bottom, left, right } = area;
  const blues = pixels.length;
  const reds = blues * 1.25;
  for (let y = top; y < bottom; y += 2) {
    const row = y * width;
    let colour = row / 4 + left / 2;
    for (let at = row + left; at < row + right; at += 2, colour++) {
      const below = at + width;
      const a = pixels[at];
      const b = pixels[at + 1];
      const c = pixels[below];
      const d = pixels[below + 1];
      if ((a | b | c | d) === 0) continue;
      planes[at] = (light(a) + hole(a) * planes[at]) >> 16;
      planes[at + 1] = (light(b) + hole(b) * planes[at + 1]) >> 16;
      planes[below] = (light(c) + hole(c) * planes[below]) >> 16;
      planes[below + 1] = (light(d) + hole(d) * planes[below + 1]) >> 16;

      // The four share their colour. Red and blue are far enough apart to be added in one go.
      const both = (a & 0xff00ff) + (b & 0xff00ff) + (c & 0xff00ff) + (d & 0xff00ff);
      const red = both >>> 16;
      const blue = both & 0xffff;
      const green = ((a >>> 8) & 255) + ((b >>> 8) & 255) + ((c >>> 8) & 255) + ((d >>> 8) & 255);
      const alpha = (a >>> 24) + (b >>> 24) + (c >>> 24) + (d >>> 24);
      const rest = alpha * GREY + 4 * HALF;
      const shining = (4 * 255 - alpha) * 257;
      planes[blues + colour] =
        (blue * 28_784 - red * 6596 - green * 22_188 + rest + shining * planes[blues + colour]) >> 18;
      planes[reds + colour] =
        (red * 28_784 - green * 26_145 - blue * 2639 + rest + shining * planes[reds + colour]) >> 18;
    }
  }
}
