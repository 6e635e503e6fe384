// Tells which clip hides everything below it, so that nothing is drawn that can't be seen.
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { sizeOf } from './drawable';
import { _fxState, Effects } from './neutral';
import { filterOf, isOn } from './paint-clip';
import { placePicture } from './placement';
import { shownAt } from './shown';
import { state } from './state';
import type { Drawable, FrameProvider } from './types';

/** Files whose pictures can't be transparent anywhere. */
const OPAQUE = /\.(mp4|m4v|mov|avi|mts|m2ts|mpe?g|vob|wmv|3gp|jpe?g)$/i;
const SEES_THROUGH = /blur|opacity/;
/** Rounding must not make a picture that fits exactly too small. */
const EPSILON = 1e-6;

const isReady = (picture: Drawable): boolean =>
  !(picture instanceof HTMLVideoElement) || picture.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;

/** Parts of the source picture may be taken out. */
const isCutOut = ({ chroma, bgRemove, imgBg, mask }: Clip): boolean =>
  !state._fastActive && (chroma?.enabled || bgRemove || imgBg?.enabled || isOn(mask));

/** No pixel of the frame shows what lies below this clip. In doubt it doesn't hide it. */
export function coversFrame(...clipInFrame: Parameters<typeof covers>): boolean {
  try {
    return covers(...clipInFrame);
  } catch {
    return false;
  }
}

function covers(clip: Clip, time: number, provider: FrameProvider, W: number, H: number): boolean {
  const media = clip.type === 'video' || clip.type === 'image' ? S.mediaById(clip.mediaId) : undefined;
  if (!media || !OPAQUE.test(media.path) || clip.audioOnly || S.isCompound(clip)) return false;
  if (isCutOut(clip) || isOn(clip.fx) || Effects.blendOp(clip.blend)) return false;
  const shown = shownAt(clip, time, W, H, 1);
  if (!shown || shown.alpha < 1 || SEES_THROUGH.test(filterOf(shown))) return false;
  const picture = provider.getFrame(clip, media, time);
  if (!picture || !isReady(picture)) return false;
  const { w, h } = sizeOf(picture);
  const { place, anim } = shown;
  const { matrix, dw, dh } = placePicture(clip, place, anim, _fxState(clip, time), w, h, W, H);
  const reaches = (middle: number, drawn: number, length: number) =>
    Math.abs(middle - length / 2) + length / 2 <= drawn / 2 + EPSILON;
  return matrix.b === 0 && reaches(matrix.e, dw, W) && reaches(matrix.f, dh, H);
}
