// Makes a stage that changes every pixel of a picture. Without a graphics card it has a way of its own: the processor would
// take ten times as long for the card's shaders.
import { hasCard } from '../base/graphics-card';
import { pixelsOf } from '../base/pixels';
import { workBuffers } from '../base/surface';
import type { Drawable } from '../preview/types';
import { gpuStage, hasSize, resized, type Table } from './gpu-stage';

/** RGBA with red in the lowest byte. Alpha isn't multiplied in. */
export interface Pixels {
  width: number;
  height: number;
  all: Int32Array;
}

type Numbers = Record<string, number>;
type Tables = Record<string, Table>;

const answerBuffer = workBuffers();

/** Has what the last stage answered. */
let answer: CanvasRenderingContext2D | null = null;
/** The answer's pixels. */
let bytes: ImageData | null = null;

/** Null when the picture can't be read. */
function read(source: Drawable, width: number, height: number): ImageData | null {
  const isWhole = hasSize(source, width, height);
  if (isWhole && source === answer?.canvas) return bytes;
  const direct = isWhole ? pixelsOf(source) : null;
  const pixels = direct ?? pixelsOf(resized(source, width, height));
  if (!pixels) return null;
  if (bytes?.width !== width || bytes.height !== height) bytes = new ImageData(width, height);
  bytes.data.set(pixels.data);
  // Players whose films are transparent give no pixels directly.
  const isOpaque = direct && source instanceof HTMLVideoElement;
  if (!isOpaque) divideByAlpha(new Int32Array(bytes.data.buffer));
  return bytes;
}

function divideByAlpha(pixels: Int32Array): void {
  for (let i = 0; i < pixels.length; i++) {
    const pixel = pixels[i];
    const alpha = pixel >>> 24;
    if (alpha === 255 || alpha === 0) continue;
    const level = (shift: number) => Math.min(255, Math.round((((pixel >> shift) & 255) * 255) / alpha));
    pixels[i] = (alpha << 24) | (level(16) << 16) | (level(8) << 8) | level(0);
  }
}

/**
 * `change` does to the pixels what the shader does, with the same numbers and tables. The stage answers the picture with
 * `w` × `h` pixels on a surface that all stages share: it holds until any of them runs again, and may be smaller. Where it
 * can't be changed, the picture itself comes back.
 */
export function pixelStage(
  shader: string,
  change: (pixels: Pixels, numbers: Numbers, tables: Tables) => void,
) {
  const onCard = gpuStage(shader);
  return (source: Drawable, w: number, h: number, numbers: Numbers, tables: Tables = {}): Drawable => {
    if (hasCard()) return onCard(source, w, h, numbers, tables);
    const [width, height] = [w, h].map((length) => Math.max(1, Math.round(length)));
    const picture = read(source, width, height);
    if (!picture) return source;
    change({ width, height, all: new Int32Array(picture.data.buffer) }, numbers, tables);
    // The next stage writes over the last one's answer: another surface would need fresh memory.
    if (source !== answer?.canvas || !hasSize(source, width, height)) answer = answerBuffer(width, height);
    answer.putImageData(picture, 0, 0);
    return answer.canvas;
  };
}
