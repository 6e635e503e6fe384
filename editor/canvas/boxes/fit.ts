// Makes a clip fill the frame, or fit into it as a whole.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import { SCALE_MAX, SCALE_MIN } from '../../model/prop-access';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { keyTime, step } from '../../panels/kit/gesture';
import { _siblings } from '../../panels/kit/subject';
import type { ClipBox } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import { _clipBox } from './clip-box';
import { turnedSize } from './geometry';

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
  return Number.isFinite(scale) && scale > 0 ? U.clamp(scale, SCALE_MIN, SCALE_MAX) : 1;
}

/** Without scale and stretch. The picture of a compound clip is the whole frame. */
function ownSize(
  clip: Clip,
  box: ClipBox | null,
  time: number,
  W: number,
  H: number,
): [w: number, h: number] {
  if (!box || S.isCompound(clip)) return [W, H];
  const { scale, scaleX, scaleY } = Preview.transformAt(clip, time);
  return [box.w / (scale * scaleX), box.h / (scale * scaleY)];
}

function fit(clip: Clip, mode: Mode, time: number): void {
  const { w: W, h: H } = S.canvasSize();
  const box = _clipBox(clip, time, W, H);
  const size = ownSize(clip, box, time, W, H);
  for (const property of ['x', 'y', 'scale', 'scaleX', 'scaleY']) KF.clear(clip, property);
  const scale = scaleFor(mode, ...size, box?.rot ?? 0, W, H);
  Object.assign(clip.transform, { x: 0, y: 0, scale, scaleX: 1, scaleY: 1 });
  if (clip.text) Object.assign(clip.text, { x: 0, y: 0 });
  // A text may stand at its left edge, and a follower where its leader has gone.
  const { cx, cy } = _clipBox(clip, time, W, H) ?? { cx: W / 2, cy: H / 2 };
  Object.assign(clip.transform, { x: W / 2 - cx, y: H / 2 - cy });
}

/** Each of the other selected clips is fitted by its own shape. */
export function _fitClip(clip: Clip, mode: Mode): void {
  const time = keyTime();
  step(() => [clip, ..._siblings(clip)].forEach((each) => fit(each, mode, time)));
  redraw('panel', 'timeline', 'frame');
  U.toast(I18N.t(mode === 'cover' ? 'preview.clipFillsScreen' : 'preview.clipFitScreen'));
}

export const fillScreen = (clip: Clip): void => _fitClip(clip, 'cover');
export const fitScreen = (clip: Clip): void => _fitClip(clip, 'contain');
