// The picture that a clip shows at a time, after everything that changes its single pixels.
import { surfScale } from '../../base/surface';
import { S } from '../../model/s';
import { sizeOf } from './drawable';
import { sources, stages, stagesOf } from '../kinds';
import { onSurface } from './on-surface';
import { isOpaque } from './opaque';
import { placePicture } from './placement';
import type { Shown } from './shown';
import { state } from '../state';
import type { Ctx, Drawable, FrameProvider, StageInput } from '../types';

export interface SourcePicture {
  picture: Drawable;
  sw: number;
  sh: number;
  /** Source pixels on every side that hang over the frame when the rest is fitted into it. */
  margin: number;
  /** A full rectangle without a transparent pixel. */
  isOpaque: boolean;
}

/** What rounding may add to a share. */
const EPSILON = 1e-6;

/** Units of the frame for each pixel of a picture of `w` × `h`, along the side that is stretched more. */
export function stretchOf(shown: Omit<Shown, 'alpha'>, w: number, h: number): number {
  const { matrix, dw, dh } = placePicture(shown, { w, h });
  return Math.max(dw / w, dh / h) * Math.hypot(matrix.a, matrix.b);
}

/** Halves of the picture, as long as the surface gets all the pixels that it can show, and rows stay whole. */
function enoughFor(g: Ctx, shown: Shown, w: number, h: number): number {
  const needed = stretchOf(shown, w, h) * surfScale(g);
  let enough = 1;
  const isWhole = (length: number) => Number.isInteger((length * enough) / 2);
  while (enough / 2 >= needed - EPSILON && isWhole(w) && isWhole(h)) enough /= 2;
  return enough;
}

/** Null when there is nothing to draw, or nothing yet. `ready` is a picture that was composed for the clip. */
export function sourcePicture(
  g: Ctx,
  shown: Shown,
  provider: FrameProvider,
  ready?: Drawable,
): SourcePicture | null {
  const { clip, time } = shown;
  const make = sources.get(clip.type);
  const isMedia = !ready && !make;
  const media = isMedia ? (S.mediaById(clip.mediaId) ?? provider.mediaFor?.(clip) ?? null) : null;
  const made = ready ? null : make?.(clip, time);
  const picture = ready ?? (make ? made?.picture : media && provider.getFrame(clip, media, time));
  if (!picture) return null;
  const { w, h } = sizeOf(picture);
  if (!w || !h) return null;
  const input = { clip, media, time, sw: w, sh: h, enough: enoughFor(g, shown, w, h) };
  const staged = throughStages(picture, input);
  const margin = ((made?.margin ?? 0) * staged.sw) / w;
  return { ...staged, margin, isOpaque: isOpaque(clip, media) };
}

/** Fast preview does without. */
function throughStages(picture: Drawable, input: StageInput): Omit<SourcePicture, 'isOpaque' | 'margin'> {
  if (state._fastActive) return { picture: onSurface(picture), sw: input.sw, sh: input.sh };
  for (const stage of stagesOf(input.clip)) {
    const changed = state._isProbe && stage !== stages.mask ? null : stage.change(picture, input);
    if (!changed) continue;
    const { w, h } = sizeOf(changed);
    picture = changed;
    Object.assign(input, { sw: w, sh: h, enough: Math.min(1, (input.enough * input.sw) / w) });
  }
  return { picture: onSurface(picture), sw: input.sw, sh: input.sh };
}

/** What can be seen of a picture, for whoever measures or copies it outside a frame. */
export function seenOf(picture: Drawable, input: StageInput): Drawable {
  state._fastActive = false;
  return throughStages(picture, input).picture;
}
