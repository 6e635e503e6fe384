// The size at which a film is seen.
import type { MediaInfo } from './media-records';

interface Size {
  width: number;
  height: number;
}

/** Camcorders and DVDs store pixels that aren't square, like 720 of "16:15". */
export function squareWidth({ width, sar }: Pick<MediaInfo, 'width' | 'sar'>): number {
  const [n = 0, d = 0] = /^\d+:\d+$/.test(sar) ? sar.split(':').map(Number) : [];
  return n > 0 && d > 0 ? (width * n) / d : width;
}

/** Phones write upright films lying, with a note to turn them; players and ffmpeg turn them. */
export const shownSize = ({
  width,
  height,
  rotation,
}: Pick<MediaInfo, 'width' | 'height' | 'rotation'>): Size =>
  rotation % 180 ? { width: height, height: width } : { width, height };
