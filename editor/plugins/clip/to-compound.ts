// Turns a widget into a compound clip of ordinary clips, as they look at the playhead.
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { clamp, uid } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { pictureOf } from '../../canvas/boxes/clip-box';
import { ColorGrade } from '../../image/grading/color-grade';
import { inAfter, LAST_MOMENT } from '../../model/clips/clip-span';
import { isOn } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import { Playback } from '../../playback/playback';
import { USUAL_MARGIN } from '../../text/painting/backgrounds';
import { Compound } from '../../timeline/edits/compound';
import { videoLayerFor } from '../../timeline/placing/free-layer';
import { addClip, removeClip } from '../../timeline/placing/track-clips';
import type { LayerEntry } from '../engine/types';
import { build, type Built } from './build';
import { resolve } from './resolve';

interface Size {
  w: number;
  h: number;
}

/** What only the plugin can draw, or what belongs to the widget's canvas as a whole. */
function mustStayWhole({ clip, r, b }: Built, frame: Size): boolean {
  const [w, h] = r.def.canvas;
  // Logic layers, pictures from the widget's package and texts in a font whose name starts with
  // "@" keep the widget whole. A picture without an asset can still become a clip.
  const isOfPlugin = ({ typ, asset, clip: { text } }: LayerEntry): boolean =>
    typ === 'logic' || Boolean(typ === 'image' && asset) || Boolean(text?.font.startsWith('@'));
  // Cross products compare the aspect ratios without rounding: 1920 × 1080 and 1280 × 720 both
  // give 1382400. Only with unequal ones does a mask that is on matter.
  return b.warstwy.some(isOfPlugin) || (isOn(clip.mask) && w * frame.h !== h * frame.w);
}

/** The layer in the project's frame, where it looks as it did on the widget's canvas, which is fitted into that. */
function inFrame({ clip: layer, typ }: LayerEntry, canvas: Size, frame: Size, T: number): Clip {
  const clip = deepClone(layer);
  const { transform, effects, shadow, text } = clip;
  // A canvas of 1000 × 1000 in a frame of 1920 × 1080 gives k = min(1.92, 1.08) = 1.08.
  const k = Math.min(frame.w / canvas.w, frame.h / canvas.h);
  transform.x *= k;
  transform.y *= k;
  effects.blur *= k;
  for (const length of ['blur', 'x', 'y'] as const) shadow[length] *= k;
  if (typ === 'text' && text) {
    // Must come before the size is multiplied below, or the share would be taken from the scaled
    // size.
    text.bgPad ??= USUAL_MARGIN / text.size;
    for (const length of ['size', 'strokeW', 'stroke2W', 'letterSpacing'] as const) text[length] *= k;
    // With the numbers above, an x of 0.5 becomes 0.5 × 1080 / 1920 = 0.28125, while y keeps its
    // value.
    text.x *= (k * canvas.w) / frame.w;
    text.y *= (k * canvas.h) / frame.h;
    return clip;
  }
  const picture = pictureOf(layer, T);
  if (!picture) return clip;
  const [w, h] = [picture.w - 2 * picture.margin, picture.h - 2 * picture.margin];
  const fit = (room: Size): number => Math.min(room.w / w, room.h / h);
  // Replaces the fit into the canvas by the fit into the frame. A picture of 2000 × 500 in the
  // example gets 1.08 × 0.5 / 0.96 = 0.5625.
  transform.scale *= (k * fit(canvas)) / fit(frame);
  return clip;
}

export function toCompound(entry: ClipEntry): void {
  const { clip, track } = entry;
  // A playhead outside the clip is moved to its nearest moment, since the widget is built for T.
  const T = clamp(Playback.editTime(), clip.start, clip.start + clip.duration - LAST_MOMENT);
  const resolved = resolve(clip);
  if (!resolved) return U.toast(I18N.t('pwidget.missingTitle'), true);
  const built = build(clip, T, resolved);
  const frame = S.canvasSize();
  if (mustStayWhole(built, frame)) {
    Compound.wrapAsClip(entry);
    return U.toast(I18N.t('pwidget.convertedWhole'));
  }
  const [w, h] = built.r.def.canvas;
  const layers = built.b.warstwy;
  // The first layer gets the highest number: of three they are 2, 1 and 0. Each child lasts as
  // long as the whole clip.
  const children = layers.map((layer, i): Clip => ({
    ...inFrame(layer, { w, h }, frame, T),
    id: uid(),
    start: 0,
    duration: clip.duration,
    in: layer.typ === 'video' ? inAfter(layer.clip, clip.start - layer.clip.start) : 0,
    _layer: layers.length - 1 - i,
    _trackType: layer.typ === 'text' || layer.typ === 'shape' ? 'text' : 'video',
  }));
  children.forEach(ColorGrade.keepLut);
  const compound: Clip = { ...clip, type: 'compound', compType: 'video', children };
  // Only the shallow copy loses its settings; the clip that is taken out keeps them.
  delete compound.pw;
  S.edit(() => {
    removeClip(entry);
    addClip(videoLayerFor(track, compound), compound);
  });
  S.select([clip.id]);
  U.toast(I18N.t('pwidget.convertedToClips'));
}
