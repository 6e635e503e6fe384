// The size at which a film is seen.
import type { MediaInfo } from './media-records';

interface Size {
  width: number;
  height: number;
}

/** Phones write upright films lying, with a note to turn them; players and ffmpeg turn them. */
export const shownSize = ({
  width,
  height,
  rotation,
}: Pick<MediaInfo, 'width' | 'height' | 'rotation'>): Size =>
  rotation % 180 ? { width: height, height: width } : { width, height };
