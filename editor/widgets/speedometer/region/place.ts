// Between the frame and the film in it: where a rectangle drawn on the picture lies in the source, and back.
import { radians } from '../../../base/values/numbers';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { shownMatrix } from '../../../preview/clip/resting';
import type { ClipBox } from '../../../preview/kinds';
import type { SourceRegion } from '../types';

type Sized = Pick<MediaItem, 'width' | 'height'>;

export interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** From source pixels to project pixels, with all that moves the film and a compound clip around it. */
function _geom(target: Clip, { width, height }: Sized, time: number): DOMMatrix {
  const own = shownMatrix(target, time, width, height);
  const { w, h } = S.canvasSize();
  const compound = S.project.tracks
    .flatMap(({ clips }) => clips)
    .find((clip) => S.isCompound(clip) && clip.children.some(({ id }) => id === target.id));
  return compound ? shownMatrix(compound, time, w, h).multiply(own) : own;
}

/** The box that a matrix makes of another. In a film that is stretched it isn't quite a box, but as large. */
function moved(matrix: DOMMatrix, { cx, cy, w, h, rot }: ClipBox): ClipBox {
  const { a, b, c, d } = matrix;
  const centre = matrix.transformPoint({ x: cx, y: cy });
  const angle = radians(rot);
  const [x, y] = [a * Math.cos(angle) + c * Math.sin(angle), b * Math.cos(angle) + d * Math.sin(angle)];
  const longer = Math.hypot(x, y);
  const area = a * d - b * c;
  const turned = (Math.atan2(y, x) * 180) / Math.PI;
  // Mirrored, the upper side runs backwards: digits don't stand on their heads for it.
  const isBackwards = area < 0 && Math.abs(turned) > 90;
  return {
    cx: centre.x,
    cy: centre.y,
    w: w * longer,
    h: (h * Math.abs(area)) / longer,
    rot: isBackwards ? turned - 180 * Math.sign(turned) : turned,
  };
}

/** `rect` is turned by `rot` degrees about its middle. */
export function canvasToSource(
  { x, y, w, h }: Rect,
  rot: number,
  target: Clip,
  media: Sized,
  time: number,
): SourceRegion {
  const box = { cx: x + w / 2, cy: y + h / 2, w, h, rot };
  const inSource = moved(_geom(target, media, time).inverse(), box);
  return {
    x: (inSource.cx - inSource.w / 2) / media.width,
    y: (inSource.cy - inSource.h / 2) / media.height,
    w: inSource.w / media.width,
    h: inSource.h / media.height,
    rot: inSource.rot,
  };
}

export function sourceToCanvas(
  { x, y, w, h, rot }: SourceRegion,
  target: Clip,
  media: Sized,
  time: number,
): ClipBox {
  const { width, height } = media;
  const box = { cx: (x + w / 2) * width, cy: (y + h / 2) * height, w: w * width, h: h * height, rot };
  return moved(_geom(target, media, time), box);
}
