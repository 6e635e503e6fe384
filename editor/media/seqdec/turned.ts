// Turns decoded pictures as their film's file asks, which the decoder doesn't.
import { radians } from '../../base/values/numbers';

export interface TurnedPicture {
  surface: OffscreenCanvas;
  /** What the surface shows. */
  frame: VideoFrame | null;
}

/** Draws the frame, which `drawable` shows, turned clockwise; nothing when it is there already. */
export function turn(
  picture: TurnedPicture,
  frame: VideoFrame,
  drawable: OffscreenCanvas | VideoFrame,
  degrees: number,
): OffscreenCanvas {
  const { surface } = picture;
  if (picture.frame === frame) return surface;
  const { displayWidth: w, displayHeight: h } = frame;
  const [width, height] = degrees % 180 ? [h, w] : [w, h];
  if (surface.width !== width) surface.width = width;
  if (surface.height !== height) surface.height = height;
  const ctx = surface.getContext('2d')!;
  ctx.translate(width / 2, height / 2);
  ctx.rotate(radians(degrees));
  ctx.drawImage(drawable, -w / 2, -h / 2, w, h);
  ctx.resetTransform();
  picture.frame = frame;
  return surface;
}
