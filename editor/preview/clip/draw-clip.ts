// Draws one clip of any kind at one time, with all that belongs to it.
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { insideTime, toAbs, type Compound } from '../../model/clips/compound';
import type { Clip, TimelineTrack } from '../../model/types';
import { heldAtEdge } from '../censored/with-censors';
import { _drawBlended } from './blend';
import { _drawCensor } from '../masks/censor';
import { Effects } from '../effects/effects';
import { guarded } from './guard';
import { layered, painters } from '../kinds';
import { drawPainted, drawPicture, isDrawnOnce } from './paint-clip';
import { placePicture } from './placement';
import { shownAt, type Shown } from './shown';
import { sourcePicture } from './source-picture';
import { state } from '../state';
import type { Ctx, Drawable, FrameProvider, Under } from '../types';

/**
 * Draws a clip that is no compound; `W` × `H` is the frame in the units of `g`. `forcedSource` is a picture
 * that was composed for it, `noBlend` tells that `g` is the clip's own layer already.
 */
export function _drawClip(
  g: Ctx,
  clip: Clip,
  _track: TimelineTrack,
  time: number,
  provider: FrameProvider,
  W: number,
  H: number,
  extraAlpha = 1,
  forcedSource?: Drawable,
  noBlend = false,
): void {
  const shown = shownAt(clip, time, W, H, extraAlpha);
  if (!shown) return;
  if (clip.type === 'censor') {
    // Never blended: it reads what it hides, and a layer of its own is empty.
    _drawCensor(g, clip, shown.place, shown.alpha, W, H);
    return;
  }
  const painter = painters.get(clip.type);
  const source = painter || clip.audioOnly ? null : sourcePicture(g, shown, provider, forcedSource);
  if (!painter && !source) return;
  const draw = (layer: Ctx): void =>
    painter ? drawPainted(layer, shown, painter) : drawPicture(layer, shown, source!);
  const blend = noBlend ? null : Effects.blendOp(clip.blend);
  if (!blend) draw(g);
  else if (source && isDrawnOnce(clip)) {
    // The same picture without a layer.
    g.save();
    g.globalCompositeOperation = blend;
    draw(g);
    g.restore();
  } else _drawBlended(g, blend, draw);
}

/** Draws a clip of any kind. */
export function _drawClipOrCompound(
  g: Ctx,
  clip: Clip,
  track: TimelineTrack,
  time: number,
  provider: FrameProvider,
  W: number,
  H: number,
  extraAlpha = 1,
): void {
  const own = layered.get(clip.type);
  if (own) {
    if (!state._isProbe) own.draw(g, clip, track, time, provider, W, H, extraAlpha);
    return;
  }
  let children: HTMLCanvasElement | undefined;
  if (S.isCompound(clip)) {
    const shown = shownAt(clip, time, W, H, extraAlpha);
    if (!shown) return;
    children = composeChildren(g, clip, shown, track, provider);
  }
  _drawClip(g, clip, track, time, provider, W, H, extraAlpha, children);
}

/** In a 120th of its size every frame has whole pixels both ways: the picture must fit it exactly. */
const SCALE_STEPS = 120;
const EPSILON = 1e-6;

/** Surface pixels of a unit of the frame, at which a picture that fills it stays sharp. */
export function sharpness({ canvas: { width, height } }: Ctx, W: number, H: number): number {
  return Math.ceil(Math.min(width / W, height / H) * SCALE_STEPS - EPSILON) / SCALE_STEPS;
}

/** The compound's own picture, as large as the project, or as a larger surface; its surface stays its own. */
function composeChildren(
  g: Ctx,
  compound: Compound,
  shown: Shown,
  track: TimelineTrack,
  provider: FrameProvider,
): HTMLCanvasElement {
  const { time, W, H } = shown;
  const inside = insideTime(compound, time - compound.start);
  const children = compound.children
    .flatMap((child) =>
      isActive(child, inside) ? child : (heldAtEdge(child, inside, () => compound.children) ?? []),
    )
    .map((child) => toAbs(compound, child));
  const scale = Math.max(1, sharpness(g, W, H));
  const layer = childrenLayer(compound.id, Math.round(W * scale), Math.round(H * scale));
  layer.scale(scale, scale);
  const before = state._under;
  if (children.some(S.isCensor)) state._under = under(g, shown, scale);
  for (const child of children)
    guarded(layer, () => _drawClipOrCompound(layer, child, track, time, provider, W, H));
  state._under = before;
  return layer.canvas;
}

function childrenLayer(id: string, width: number, height: number): Ctx {
  let canvas = state._compCanvases.get(id);
  if (!canvas) {
    canvas = document.createElement('canvas');
    state._compCanvases.set(id, canvas);
  }
  const layer = canvas.getContext('2d')!;
  if (canvas.width === width && canvas.height === height) layer.reset();
  else Object.assign(canvas, { width, height });
  return layer;
}

/** `scale` is that of the compound's own surface. */
function under(g: Ctx, shown: Shown, scale: number): Under {
  const { W, H } = shown;
  const { matrix, dw, dh } = placePicture(shown, { w: W, h: H });
  const toSurface = g
    .getTransform()
    .multiply(matrix)
    .scale(dw / W, dh / H)
    .translate(-W / 2, -H / 2)
    .scale(1 / scale);
  return { surface: g.canvas, toSurface };
}
