// Where a clip's mask lies in the frame, on turned, mirrored and stretched clips too.
import { S } from '../../model/s';
import type { Clip, ClipMask } from '../../model/types';
import { restingMatrix } from '../../preview/clip/resting';
import { maskAt, maskBox } from '../../preview/masks/masks';
import { pictureOf } from '../boxes/clip-box';
import type { Point } from '../types';

export interface MaskGeometry {
  mask: ClipMask;
  /** Of the picture in its own pixels, the source pixels. */
  sw: number;
  sh: number;
  /** From source pixels to project pixels. */
  picture: DOMMatrix;
  /** The same for a shape of `w` × `h` source pixels, from its middle and along its sides. */
  shape: DOMMatrix;
  w: number;
  h: number;
}

/** Null without a mask, or while the picture's size isn't known. */
export function _maskGeom(clip: Clip, time: number): MaskGeometry | null {
  if (!clip.mask || clip.mask.type === 'none') return null;
  const source = S.isCompound(clip) ? { ...S.canvasSize(), margin: 0 } : pictureOf(clip, time);
  if (!source?.w || !source.h) return null;
  const { w: sw, h: sh, margin } = source;
  const mask = maskAt(clip, time);
  const { cx, cy, w, h } = maskBox(mask, sw, sh);
  const picture = restingMatrix(clip, time, sw, sh, margin);
  return { mask, sw, sh, picture, shape: picture.translate(cx, cy).rotate(mask.rotation ?? 0), w, h };
}

export const _maskToSource = ({ picture }: MaskGeometry, point: Point): Point =>
  picture.inverse().transformPoint(point);

/** Project pixels for one of the matrix's own, across and down. */
export const scalesOf = ({ a, b, c, d }: DOMMatrix): Point => ({ x: Math.hypot(a, b), y: Math.hypot(c, d) });
