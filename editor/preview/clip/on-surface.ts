// Films' frames as surfaces: without a graphics card a film takes ten times as long to draw.
import { hasCard } from '../../base/graphics-card';
import { pixelsOf } from '../../base/pixels';
import { workBuffers } from '../../base/surface';
import type { Drawable } from '../types';

const buffer = workBuffers();

/** What is no film stays as it is, and so does a film where that is quicker. */
export function onSurface(picture: Drawable): Drawable {
  const isFilm = picture instanceof HTMLVideoElement || picture instanceof VideoFrame;
  const pixels = isFilm && !hasCard() ? pixelsOf(picture) : null;
  if (!pixels) return picture;
  const g = buffer(pixels.width, pixels.height);
  g.putImageData(pixels, 0, 0);
  return g.canvas;
}
