// The selection box: where a clip rests in the frame, without its animations.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { sizeOf } from '../../preview/clip/drawable';
import { type ClipBox, painters, sources } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import type { Ctx } from '../../preview/types';

interface Size {
  w: number;
  h: number;
}

/** Of the frame: so the box of a compound clip is told from those of the films inside. */
const COMPOUND_SIZE = 0.96;

/** In pixels of its own; null when there is none. */
function pictureOf(clip: Clip, time: number): Size | null {
  const make = sources.get(clip.type);
  if (make) {
    const made = make(clip, time);
    if (!made) return null;
    const { w, h } = sizeOf(made.picture);
    return { w: w - 2 * made.margin, h: h - 2 * made.margin };
  }
  const media = clip.audioOnly ? null : (S.mediaById(clip.mediaId) ?? Playback.mediaFor?.(clip));
  return media?.width && media.height ? { w: media.width, h: media.height } : null;
}

function restingSize(clip: Clip, time: number, W: number, H: number): Size | null {
  if (S.isCompound(clip)) return { w: W * COMPOUND_SIZE, h: H * COMPOUND_SIZE };
  const picture = pictureOf(clip, time);
  if (!picture) return null;
  const fit = Math.min(W / picture.w, H / picture.h);
  return { w: picture.w * fit, h: picture.h * fit };
}

/** Null when there is nothing to frame. `g` measures texts. */
export function _clipBox(
  clip: Clip,
  time: number,
  W: number,
  H: number,
  g: Ctx = Preview.ctx,
): ClipBox | null {
  if (clip.type === 'bg') return { cx: W / 2, cy: H / 2, w: W, h: H, rot: 0 };
  // not built yet: the boxes of plugin widgets
  const painter = painters.get(clip.type);
  if (painter) return painter.box?.(clip, time, W, H, g) ?? null;
  const place = Preview.transformAt(clip, time);
  const at = { cx: W / 2 + place.x, cy: H / 2 + place.y, rot: place.rotation };
  if (clip.type === 'censor') return { ...at, ...Preview.censorBox(clip, place, W, H) };
  const size = restingSize(clip, time, W, H);
  if (!size) return null;
  return { ...at, w: size.w * place.scale * place.scaleX, h: size.h * place.scale * place.scaleY };
}
