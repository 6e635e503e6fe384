// How many pixels a picture has, whatever kind of picture it is.
import type { Drawable } from '../types';

/** 0 × 0 while nothing is known of a film or an image yet. */
export function sizeOf(picture: Drawable): { w: number; h: number } {
  // Also on its way to another time a player shows its last picture.
  if (picture instanceof HTMLVideoElement) return { w: picture.videoWidth, h: picture.videoHeight };
  if (picture instanceof HTMLImageElement) return { w: picture.naturalWidth, h: picture.naturalHeight };
  if (picture instanceof VideoFrame) return { w: picture.displayWidth, h: picture.displayHeight };
  return { w: picture.width, h: picture.height };
}
