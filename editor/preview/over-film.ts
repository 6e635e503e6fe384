// Draws a frame without the film at its bottom: a film that is shown as it is needn't be drawn and read back.
import { isActive } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, TimelineTrack } from '../model/types';
import { isNearby } from './censored/with-censors';
import { sizeOf } from './clip/drawable';
import { filterOf, isDrawnOnce } from './clip/paint-clip';
import { placePicture } from './clip/placement';
import { shownAt } from './clip/shown';
import { lookOf } from './clip/still';
import { _drawTrack, enterFrame, forEachVisual, visibleTracks } from './frame';
import { _fxState } from './motion/motion';
import { state } from './state';
import { Transitions } from './transitions/transitions';
import type { Ctx, FrameProvider } from './types';

interface OverFilm {
  /** Fills the surface pixel for pixel. */
  film: VideoFrame;
  /** What lies over it, in words; null when it may look different every time. */
  look: string | null;
}

/**
 * Leaves the surface transparent where nothing lies over the film, and as it was when that looks as `before`. Null when
 * there is no such film or when what lies over it can't be drawn apart: nothing is drawn then, or nothing of use.
 */
export function renderOverFilm(
  time: number,
  provider: FrameProvider,
  g: Ctx,
  before: string | null = null,
): OverFilm | null {
  const { w: W, h: H } = S.canvasSize();
  state._transPairs = Transitions.activeAt(time);
  const above = visibleTracks(time, provider, W, H);
  const film = state._transPairs.length ? null : asItIs(above.pop(), time, provider, g, W, H);
  if (!film || hasCensor(time)) return null;
  const look = lookOf(above, time, provider, W, H);
  if (look !== null && look === before) return { film, look };
  watchBlending(g);
  enterFrame(g, W, H, true);
  blends = false;
  state._belowRead = false;
  for (const track of above.toReversed()) _drawTrack(g, track, time, provider, W, H);
  return blends || state._belowRead ? null : { film, look };
}

/** The picture of the track's only clip when drawing wouldn't change a pixel of it. */
function asItIs(
  track: TimelineTrack | undefined,
  time: number,
  provider: FrameProvider,
  { canvas }: Ctx,
  W: number,
  H: number,
): VideoFrame | null {
  const [clip, another] = track?.clips.filter((clip) => isActive(clip, time)) ?? [];
  const media = clip && !another ? S.mediaById(clip.mediaId) : undefined;
  // `visibleTracks` found that it hides all below, so it is opaque and drawn without blending.
  if (!media || media.type !== 'video' || clip.grade?.enabled || !isDrawnOnce(clip)) return null;
  const picture = provider.getFrame(clip, media, time);
  if (!(picture instanceof VideoFrame) || !isHD(picture)) return null;
  const { w, h } = sizeOf(picture);
  const { width, height } = picture.visibleRect!;
  // Other pixels are shown wider than they are.
  const isSquare = w === width && h === height;
  const fits = isSquare && w === canvas.width && h === canvas.height;
  return fits && isUnmoved(clip, time, w, h, W, H) ? picture : null;
}

/** In the colours of every film that is made. */
const isHD = ({ format, colorSpace }: VideoFrame): boolean =>
  format === 'I420' &&
  colorSpace.matrix === 'bt709' &&
  colorSpace.primaries === 'bt709' &&
  !colorSpace.fullRange;

function isUnmoved(clip: Clip, time: number, w: number, h: number, W: number, H: number): boolean {
  const shown = shownAt(clip, time, W, H, 1);
  if (!shown || shown.alpha < 1 || filterOf(shown) !== 'none') return false;
  const { matrix, dw, dh } = placePicture(clip, shown.place, shown.anim, _fxState(clip, time), w, h, W, H);
  const { a, b, c, d, e, f } = matrix;
  return [a - 1, b, c, d - 1, e - W / 2, f - H / 2, dw - W, dh - H].every((off) => Math.abs(off) < 1e-6);
}

/** It hides what is drawn below it. */
function hasCensor(time: number): boolean {
  let has = S.project.tracks.some(({ clips }) =>
    clips.some((clip) => isNearby(clip, time) && S.isCensor(clip)),
  );
  forEachVisual(time, ({ type }) => (has ||= type === 'censor'));
  return has;
}

/** Something was drawn that mixes with what lies below in a way of its own. */
let blends = false;

const MODE = 'globalCompositeOperation';

function watchBlending(g: Ctx): void {
  if (Object.hasOwn(g, MODE)) return;
  const { get, set } = Object.getOwnPropertyDescriptor(CanvasRenderingContext2D.prototype, MODE)!;
  Object.defineProperty(g, MODE, {
    get,
    set(mode: GlobalCompositeOperation) {
      blends ||= mode !== 'source-over';
      set!.call(g, mode);
    },
  });
}
