// Makes a clip fill the frame, or fit into it as a whole.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { clamp } from '../../../base/values/numbers';
import { _clipBox } from '../../../canvas/boxes/clip-box';
import { turnedSize } from '../../../canvas/boxes/geometry';
import { angleOf } from '../../../canvas/gizmo/drags';
import { I18N } from '../../../i18n/i18n';
import { LAST_MOMENT } from '../../../model/clips/clip-span';
import { activeChildren, toAbs, type Compound } from '../../../model/clips/compound';
import { KF } from '../../../model/keyframes';
import { localTime, SCALE_MAX, SCALE_MIN } from '../../../model/prop-access';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { keyTime } from '../../../playback/key-time';
import type { ClipBox } from '../../../preview/kinds';
import { Preview } from '../../../preview/preview';
import { step } from '../../kit/gesture';
import { _siblings } from '../../kit/subject';

type Mode = 'cover' | 'contain';

/** The scale at which a clip of `w` × `h` covers the frame, or fits into it. */
function scaleFor(mode: Mode, w: number, h: number, rot: number, W: number, H: number): number {
  let scale: number;
  if (mode === 'cover') {
    // Seen from the clip it's the frame that is turned.
    const [width, height] = turnedSize(W, H, rot);
    scale = Math.max(width / w, height / h);
  } else {
    const [width, height] = turnedSize(w, h, rot);
    scale = Math.min(W / width, H / height);
  }
  return Number.isFinite(scale) && scale > 0 ? clamp(scale, SCALE_MIN, SCALE_MAX) : 1;
}

/** In a compound clip's own frame; around them there may be black bars. */
function filmsInside(compound: Compound, time: number, W: number, H: number): ClipBox[] {
  const local = Math.min(localTime(compound, time), compound.duration - LAST_MOMENT);
  return activeChildren(compound, local).flatMap((child) => {
    const isFilm = ['video', 'image'].includes(S.mediaById(child.mediaId)?.type ?? '');
    return (isFilm && _clipBox(toAbs(compound, child), compound.start + local, W, H)) || [];
  });
}

/** What is to fill the frame, as it lies there while the clip has neither place, scale nor turn. */
function contentOf(clip: Clip, time: number, W: number, H: number): ClipBox {
  const whole = { cx: W / 2, cy: H / 2, w: W, h: H, rot: 0 };
  if (S.isCompound(clip)) {
    const [largest] = filmsInside(clip, time, W, H).sort((a, b) => b.w * b.h - a.w * a.h);
    return largest ?? whole;
  }
  const box = _clipBox(clip, time, W, H);
  if (!box) return whole;
  const { scale, scaleX, scaleY } = Preview.transformAt(clip, time);
  return { ...whole, w: box.w / (scale * scaleX), h: box.h / (scale * scaleY) };
}

function fit(clip: Clip, mode: Mode, time: number): void {
  const { w: W, h: H } = S.canvasSize();
  const content = contentOf(clip, time, W, H);
  for (const property of ['x', 'y', 'scale', 'scaleX', 'scaleY']) KF.clear(clip, property);
  const { flipH, flipV } = clip.transform;
  const toFrame = new DOMMatrix()
    .rotate(_clipBox(clip, time, W, H)?.rot ?? 0)
    .scale(flipH ? -1 : 1, flipV ? -1 : 1);
  const { a, b } = toFrame.rotate(content.rot);
  const scale = scaleFor(mode, content.w, content.h, angleOf({ x: a, y: b }), W, H);
  Object.assign(clip.transform, { x: 0, y: 0, scale, scaleX: 1, scaleY: 1 });
  if (clip.text) Object.assign(clip.text, { x: 0, y: 0 });
  // A text may stand at its left edge, and a follower where its leader has gone.
  const { cx, cy } = _clipBox(clip, time, W, H) ?? { cx: W / 2, cy: H / 2 };
  const { x, y } = toFrame.scale(scale).transformPoint({ x: content.cx - W / 2, y: content.cy - H / 2 });
  Object.assign(clip.transform, { x: W / 2 - cx - x, y: H / 2 - cy - y });
}

/** Each of the other selected clips is fitted by its own shape. */
function _fitClip(clip: Clip, mode: Mode): void {
  const time = keyTime();
  step(() => [clip, ..._siblings(clip)].forEach((each) => fit(each, mode, time)));
  redraw('panel', 'timeline', 'frame');
  U.toast(I18N.t(mode === 'cover' ? 'preview.clipFillsScreen' : 'preview.clipFitScreen'));
}

export const fillScreen = (clip: Clip): void => _fitClip(clip, 'cover');
export const fitScreen = (clip: Clip): void => _fitClip(clip, 'contain');
