// The selection box: where a clip rests in the frame, without its animations.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { mediaOf } from '../../playback/frames';
import { sizeOf } from '../../preview/clip/drawable';
import { type ClipBox, layered, painters, sources } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import type { Ctx } from '../../preview/types';

interface Size {
  w: number;
  h: number;
}

/** Of the frame: so the box of a compound clip is told from those of the films inside. */
const COMPOUND_SIZE = 0.96;

/** In pixels of its own, with the `margin` that hangs over on every side; null when there is none. */
export function pictureOf(clip: Clip, time: number): (Size & { margin: number }) | null {
  const own = layered.get(clip.type);
  if (own) return { ...own.size(clip), margin: 0 };
  const make = sources.get(clip.type);
  if (make) {
    const made = make(clip, time);
    return made && { ...sizeOf(made.picture), margin: made.margin };
  }
  const media = clip.audioOnly ? null : mediaOf(clip);
  return media?.width && media.height ? { w: media.width, h: media.height, margin: 0 } : null;
}

function restingSize(clip: Clip, time: number, W: number, H: number): Size | null {
  if (S.isCompound(clip)) return { w: W * COMPOUND_SIZE, h: H * COMPOUND_SIZE };
  const picture = pictureOf(clip, time);
  if (!picture) return null;
  const { margin } = picture;
  return fitted({ w: picture.w - 2 * margin, h: picture.h - 2 * margin }, W, H);
}

function fitted({ w, h }: Size, W: number, H: number): Size {
  const fit = Math.min(W / w, H / h);
  return { w: w * fit, h: h * fit };
}

/** Null when there is nothing to frame. `g` measures texts; `made` is the size of a picture that was made for the clip. */
export function _clipBox(
  clip: Clip,
  time: number,
  W: number,
  H: number,
  g: Ctx = Preview.ctx,
  made?: Size,
): ClipBox | null {
  if (clip.type === 'bg') return { cx: W / 2, cy: H / 2, w: W, h: H, rot: 0 };
  const own = layered.get(clip.type);
  if (own) return own.box(clip, time, g);
  const painter = painters.get(clip.type);
  if (painter) return painter.box?.(clip, time, W, H, g) ?? null;
  const place = Preview.transformAt(clip, time);
  const at = { cx: W / 2 + place.x, cy: H / 2 + place.y, rot: place.rotation };
  if (clip.type === 'censor') return { ...at, ...Preview.censorBox(clip, place, W, H) };
  const size = made ? fitted(made, W, H) : restingSize(clip, time, W, H);
  if (!size) return null;
  return { ...at, w: size.w * place.scale * place.scaleX, h: size.h * place.scale * place.scaleY };
}
