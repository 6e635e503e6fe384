// Puts a clip's picture, text or background into the frame, with its filters, shadow, particles and vignette.
import { radians } from '../../base/values/numbers';
import { surfScale, workBuffers } from '../../base/surface';
import { isOn } from '../../model/clips/clips';
import type { Clip } from '../../model/types';
import { _animFilter } from '../animations/animations';
import { Effects } from '../effects/effects';
import { keepsOpaque, splitBlur, splitNamed, surfFilter } from '../blur/filter';
import { inOneGo } from './blend';
import { guarded } from './guard';
import { hidden, type Painter } from '../kinds';
import { _fxState } from '../motion/motion';
import { _drawWithFx, mirrored, pullsApart } from '../motion/motion-draw';
import { _drawParticles } from '../particles/particles';
import { enter, placePicture, sidesOutside } from './placement';
import { castShadow, drawSolidShadow } from './shadow';
import { sharpened } from '../blur/sharpened';
import type { Shown } from './shown';
import type { SizedPicture } from '../blur/sized-picture';
import { softened, type Sides } from '../blur/soft-picture';
import { toned } from '../blur/toned';
import type { SourcePicture } from './source-picture';
import { state } from '../state';
import { _drawVignette } from '../effects/vignettes';
import type { Ctx, Pixels } from '../types';

/** In project pixels, without what fast preview leaves out. */
export function filterOf({ clip, anim }: Shown): string {
  const filter = Effects.buildFilter(clip);
  return _animFilter(state._fastActive ? splitNamed(filter).rest : filter, anim);
}

/** The picture is all that is drawn of the clip, and it is drawn once. */
export const isDrawnOnce = (clip: Clip): boolean =>
  !clip.shadow?.enabled &&
  !isOn(clip.fx) &&
  !isOn(clip.vignette) &&
  (state._fastActive || !isOn(clip.overlayFx));

/** Project pixels by which a picture that fills the frame may be too small. */
const ALMOST = 1;

/** Nothing shows beyond these sides of the picture from now on. */
function endAt(g: Ctx, { left, right, top, bottom }: Sides, dw: number, dh: number): void {
  const [x, y] = [left ? -dw / 2 : -2 * dw, top ? -dh / 2 : -2 * dh];
  g.beginPath();
  g.rect(x, y, (right ? dw / 2 : 2 * dw) - x, (bottom ? dh / 2 : 2 * dh) - y);
  g.clip();
}

export function drawPicture(g: Ctx, shown: Shown, source: SourcePicture): void {
  const { clip, time, W, H } = shown;
  const motion = _fxState(clip, time);
  const placement = placePicture(shown, { w: source.sw, h: source.sh, margin: source.margin }, motion);
  const { dw, dh } = placement;
  if (!dw || !dh) return;
  const fx = isOn(clip.fx) ? clip.fx : null;
  const unit = surfScale(g);
  let filter = filterOf(shown);
  let drawn: SizedPicture = { ...source, dw, dh };
  const outside = sidesOutside(placement, W, H, ALMOST);
  const isSplit = !!fx && pullsApart(fx.type);
  const isSolid = source.isOpaque && keepsOpaque(filter);
  const sharp = isSolid && sharpened(g, drawn, filter, unit);
  if (sharp) [drawn, filter] = sharp;
  if (source.isOpaque) [drawn, filter] = toned(g, drawn, filter, unit);
  if (!keepsOpaque(filter)) {
    // Halves that were blurred before would show a seam.
    if (fx?.type === 'mirror') drawn = mirrored(drawn, unit);
    [drawn, filter] = softened(g, drawn, filter, unit, outside, { isWide: isSplit });
  }

  g.save();
  g.globalAlpha = shown.alpha * motion.alpha;
  g.filter = surfFilter(g, filter);
  // The usual smoothing skips pixels of a picture that is drawn much smaller; fine patterns would flicker.
  if (!state._fastActive && drawn.sw >= 2 * drawn.dw * unit) g.imageSmoothingQuality = 'medium';
  enter(g, placement);
  if (isSplit && drawn.dw > dw) endAt(g, outside, dw, dh);
  if (clip.shadow?.enabled) {
    castShadow(g, clip.shadow, unit);
    if (isSolid) drawSolidShadow(g, dw, dh);
  }
  let alpha = g.globalAlpha;
  // What isn't ready to be drawn after all is left out; the clip's particles and vignette are not.
  guarded(g, () => {
    const { picture, sw, sh } = drawn;
    _drawWithFx(g, picture, sw, sh, drawn.dw, drawn.dh, clip, fx, time, filter, shown.alpha, isSolid, {
      dw,
      dh,
    });
    alpha = g.globalAlpha;
  });
  g.globalAlpha = alpha;
  g.shadowColor = 'transparent';
  if (!state._fastActive && isOn(clip.overlayFx)) _drawParticles(g, clip.overlayFx, time, dw, dh);
  if (isOn(clip.vignette)) _drawVignette(g, clip.vignette, dw, dh);
  g.restore();
}

const filtered = workBuffers();

/** A blur reaches so many times its radius. */
const BLUR_REACH = 3;

/** What the filter makes of these pixels of the surface lies within. */
function filteredPart({ filter }: Ctx, [x, y, w, h]: Pixels): Pixels {
  const reach = Math.ceil(BLUR_REACH * splitBlur(filter).radius);
  return [x - reach, y - reach, w + 2 * reach, h + 2 * reach];
}

/**
 * Texts and widgets are made of many drawings, and each would pass through the filter by itself. `pixels` are those that
 * are drawn.
 */
function filterOnce(g: Ctx, draw: (layer: Ctx) => void, pixels: () => Pixels | null | undefined): void {
  // In a compound clip a magnifier looks for the picture below that one.
  if (g.filter === 'none' || state._under) return draw(g);
  state._under = { surface: g.canvas, toSurface: new DOMMatrix() };
  try {
    const drawn = pixels();
    inOneGo(g, filtered, draw, drawn ? filteredPart(g, drawn) : undefined);
  } finally {
    state._under = null;
  }
}

/** Texts, widgets and backgrounds. */
export function drawPainted(g: Ctx, shown: Shown, painter: Painter): void {
  const { clip, time, place, anim, W, H, tl } = shown;
  if (state._inPreview && hidden.clipId === clip.id) return;
  const motion = _fxState(clip, time);
  const placed = {
    ...place,
    x: place.x + anim.dx + motion.dx,
    y: place.y + anim.dy + motion.dy,
    scale: place.scale * anim.scale * motion.scale,
    rotation: place.rotation + anim.rot + motion.rot,
    sx: anim.scaleX,
    sy: anim.scaleY,
    tl,
  };
  if (clip.type === 'bg') {
    painter.draw(g, clip, W, H, shown.alpha, placed);
    return;
  }
  g.save();
  g.filter = surfFilter(g, filterOf(shown));
  filterOnce(
    g,
    (layer) => painter.draw(layer, clip, W, H, shown.alpha * motion.alpha, placed),
    () => painter.pixels?.(g, clip, W, H, placed),
  );
  const box = !state._fastActive && isOn(clip.overlayFx) && painter.box?.(clip, time, W, H, g);
  if (box) {
    g.translate(box.cx, box.cy);
    g.rotate(radians(box.rot));
    _drawParticles(g, clip.overlayFx, time, box.w, box.h);
  }
  g.restore();
}
