// How many pixels a picture has, whatever kind of picture it is.
import type { Drawable } from './types';

/** 0 × 0 while a player or an image has no picture yet. */
export function sizeOf(picture: Drawable): { w: number; h: number } {
  if (picture instanceof HTMLVideoElement) {
    const hasFrame = picture.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;
    return hasFrame ? { w: picture.videoWidth, h: picture.videoHeight } : { w: 0, h: 0 };
  }
  if (picture instanceof HTMLImageElement) return { w: picture.naturalWidth, h: picture.naturalHeight };
  if (picture instanceof VideoFrame) return { w: picture.displayWidth, h: picture.displayHeight };
  return { w: picture.width, h: picture.height };
}
