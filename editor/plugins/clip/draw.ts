// Draws a widget clip: its layers on a surface of their own, then that as one picture.
import { surfScale, workBuffers } from '../../base/surface';
import { libraryPicture } from '../../media/library-pictures';
import { isOn } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { sharpness } from '../../preview/clip/draw-clip';
import { guarded } from '../../preview/clip/guard';
import { shownAt } from '../../preview/clip/shown';
import { drawStraight } from '../../preview/clip/straight';
import { Effects } from '../../preview/effects/effects';
import { Preview } from '../../preview/preview';
import type { Ctx, Drawable, FrameProvider } from '../../preview/types';
import type { LayerEntry } from '../engine/types';
import { Plugins } from '../plugins';
import { blends, execDraw } from '../sandbox/drawing/exec-draw';
import { build, type Built } from './build';
import { drawGround, forgetGrounds } from './ground';
import { runDrawing, switchOff } from './logic';
import { mediaIds } from './media';
import { missingPicture } from './missing';
import { resolve } from './resolve';
import { beginPicture, endPicture, isLeftOut, LONGEST_MS } from './too-slow';

const surfaces = workBuffers();

export function draw(
  g: Ctx,
  clip: Clip,
  track: TimelineTrack,
  time: number,
  provider: FrameProvider,
  W: number,
  H: number,
  extraAlpha: number,
): void {
  const shown = shownAt(clip, time, W, H, extraAlpha);
  if (!shown || isLeftOut(clip)) return;
  const resolved = resolve(clip);
  // It may be there in a moment.
  if (!resolved && Plugins.isComing()) return;
  let picture = resolved ? null : missingPicture(clip);
  const begun = beginPicture(g);
  if (resolved) {
    const [w, h] = resolved.def.canvas;
    const built = build(clip, time, resolved);
    const draw = (surface: Ctx): void => _rysujWarstwy(surface, built, track, provider);
    const isLaidOver = built.b.warstwy.every((layer) => laysOver(layer.clip));
    if (isLaidOver && drawStraight(g, shown, { w, h }, draw)) return endPicture(clip, g, begun);
    const scale = Math.max(1, sharpness(g, W, H) * Math.min(W / w, H / h));
    const surface = surfaces(Math.round(w * scale), Math.round(h * scale));
    surface.scale(scale, scale);
    draw(surface);
    endPicture(clip, surface, begun);
    picture = surface.canvas;
  }
  Preview._drawClip(g, clip, track, time, provider, W, H, extraAlpha, picture!);
}

/** It mixes with nothing that lies below it. */
const laysOver = ({ blend, fx, overlayFx, vignette, text }: Clip): boolean =>
  !Effects.blendOp(blend) && ![fx, overlayFx, vignette, text?.light].some(isOn) && !text?.widget;

/** The pictures of the library wait for no player; films do. */
const withLibrary = (provider: FrameProvider): FrameProvider => ({
  getFrame: (clip, media, time) =>
    media.type === 'image' && S.mediaById(media.id)
      ? libraryPicture(media.id, time - clip.start)
      : provider.getFrame(clip, media, time),
  mediaFor: (clip) => provider.mediaFor?.(clip) ?? null,
});

/** On a surface that counts in pixels of the widget's own canvas. */
export function _rysujWarstwy(
  surface: Ctx,
  built: Built,
  track: TimelineTrack,
  provider: FrameProvider,
): void {
  const pictures = withLibrary(provider);
  const end = S.isExporting() ? Infinity : performance.now() + LONGEST_MS;
  const put = (g: Ctx, layer: LayerEntry): void => {
    if (performance.now() < end) guarded(g, () => drawLayer(g, built, layer, track, pictures));
  };
  const done = drawGround(surface, built, put);
  for (const layer of built.b.warstwy.slice(done)) put(surface, layer);
  // Some of its panels may be missing.
  if (performance.now() >= end) forgetGrounds((id) => id !== built.clip.id);
}

const drawings = workBuffers();

/** Milliseconds for one logic layer: each frame counts, but none may take minutes. */
const LONGEST_IN_FILM = 20_000;

function drawLayer(
  surface: Ctx,
  built: Built,
  layer: LayerEntry,
  track: TimelineTrack,
  provider: FrameProvider,
): void {
  const { T, r } = built;
  const [w, h] = r.def.canvas;
  const put = (clip: Clip, picture?: Drawable): void =>
    Preview._drawClip(surface, clip, track, T, provider, w, h, 1, picture);
  const { clip, asset } = layer;
  if (layer.typ === 'logic') {
    const commands = runDrawing(built.clip.id, r, T, built.input!, layer);
    if (commands.length === 0) return;
    const draw = (drawing: Ctx): void => {
      const isFilm = S.isExporting();
      const isWhole = execDraw(drawing, commands, pictureFor(built), isFilm ? LONGEST_IN_FILM : undefined);
      if (!isWhole && isFilm) switchOff(r);
    };
    const shown = shownAt(clip, T, w, h, 1);
    if (!shown || (!blends(commands) && drawStraight(surface, shown, { w, h }, draw))) return;
    const scale = surfScale(surface);
    const drawing = drawings(Math.round(w * scale), Math.round(h * scale));
    drawing.scale(scale, scale);
    draw(drawing);
    put(clip, drawing.canvas);
  } else if (layer.typ === 'text') {
    const { font } = clip.text!;
    const family = font.startsWith('@') && (Plugins.fontFamily(r.plugin.klucz, font.slice(1)) ?? 'Arial');
    put(family ? { ...clip, text: { ...clip.text!, font: family } } : clip);
  } else if (layer.typ === 'image' && asset) {
    const picture = Plugins.image(r.plugin.klucz, asset);
    if (picture) put(clip, picture);
  } else put(clip);
}

/** For drawing commands: pictures of the package, and those of the library that the user chose for this widget. */
function pictureFor({ clip, r, b }: Built): (reference: string) => Drawable | null {
  const chosen = new Set(mediaIds(clip));
  return (reference) => {
    if (!reference.startsWith('media:')) return Plugins.image(r.plugin.klucz, reference);
    const id = reference.slice('media:'.length);
    return chosen.has(id) ? libraryPicture(id, b.t) : null;
  };
}
