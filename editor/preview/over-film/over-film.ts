// Draws a frame without the films at its bottom: those that fill it needn't be drawn and read back.
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { tonesOf } from '../blur/toned';
import { endsCensored, isNearby } from '../censored/with-censors';
import { sizeOf } from '../clip/drawable';
import { filterOf } from '../clip/paint-clip';
import { placePicture } from '../clip/placement';
import { shownAt, type Shown } from '../clip/shown';
import { lookOf } from '../clip/still';
import { isPlain } from '../clip/straight';
import { Effects } from '../effects/effects';
import { _drawTrack, enterFrame, forEachVisual, visibleTracks } from '../frame';
import { _fxState } from '../motion/motion';
import { state } from '../state';
import { crossfadeAt } from '../transitions/frame';
import { Transitions } from '../transitions/transitions';
import type { Ctx, FrameProvider } from '../types';
import { canLay, type Film } from './lay-films';

interface OverFilm {
  /** From the bottom up; black lies below them. */
  films: Film[];
  /** What lies over them, in words; null when it may look different every time. */
  look: string | null;
}

/**
 * Leaves the surface transparent where nothing lies over the films, and as it was when that looks as `before`. Null when
 * there are no such films or when what lies over them can't be drawn apart: nothing is drawn then, or nothing of use.
 */
export function renderOverFilm(
  time: number,
  provider: FrameProvider,
  g: Ctx,
  before: string | null = null,
): OverFilm | null {
  const { w: W, h: H } = S.canvasSize();
  state._fastActive = false;
  state._transPairs = Transitions.activeAt(time);
  if (hasCensor(time)) return null;
  const above = visibleTracks(time, provider, W, H);
  const films: Film[] = [];
  for (let track; (track = above.at(-1)); above.pop()) {
    const found = filmsOf(track, time, provider, g, W, H);
    if (!found) break;
    films.push(...found);
  }
  if (films.length === 0 || !canLay(films, g.canvas.width)) return null;
  if (above.some((track) => pairsOn(track).length > 0)) return null;
  const look = lookOf(above, time, provider, W, H);
  if (look !== null && look === before) return { films, look };
  watchBlending(g);
  enterFrame(g, W, H, true);
  blends = false;
  state._belowRead = false;
  for (const track of above.toReversed()) _drawTrack(g, track, time, provider, W, H);
  return blends || state._belowRead ? null : { films, look };
}

const pairsOn = (track: TimelineTrack) =>
  state._transPairs.filter(({ aTrack, bTrack }) => aTrack === track || bTrack === track);

/** All that the track shows, the lowest first; null when something of it must be drawn. */
function filmsOf(
  track: TimelineTrack,
  time: number,
  provider: FrameProvider,
  g: Ctx,
  W: number,
  H: number,
): Film[] | null {
  const shown: (Shown | null)[] = [];
  const pairs = pairsOn(track);
  for (const { a, b, aTrack, bTrack, p } of pairs) {
    const strengths = p === undefined ? [1, 0] : crossfadeAt(a.transition.type, p);
    // A censor stays on its film while that fades.
    if (!strengths || aTrack !== bTrack || endsCensored(a)) return null;
    shown.push(shownAt(a, Transitions.tailTime(a, time), W, H, strengths[0]));
    shown.push(shownAt(b, time, W, H, strengths[1]));
  }
  const paired = new Set(pairs.flatMap(({ a, b }) => [a, b]));
  const others = track.clips.filter((clip) => isActive(clip, time) && !paired.has(clip));
  if ([...paired, ...others].some((clip) => !isFilm(clip))) return null;
  shown.push(...others.map((clip) => shownAt(clip, time, W, H, 1)));
  const films = shown.filter((one) => one !== null).map((one) => asFilm(one, provider, g));
  return films.every((film) => film !== null) ? films : null;
}

/** But for its filter and opacity it is drawn as it is. */
const isFilm = (clip: Clip): boolean =>
  clip.type === 'video' && !clip.audioOnly && !Effects.blendOp(clip.blend) && isPlain(clip);

/** Null when its picture doesn't fill the surface pixel for pixel, or has a filter that only surfaces know. */
function asFilm(shown: Shown, provider: FrameProvider, { canvas }: Ctx): Film | null {
  const { clip, time, alpha } = shown;
  const media = S.mediaById(clip.mediaId);
  const tones = tonesOf(filterOf(shown));
  const picture = media && tones && provider.getFrame(clip, media, time);
  if (!(picture instanceof VideoFrame) || !isHD(picture)) return null;
  const { w, h } = sizeOf(picture);
  const { width, height } = picture.visibleRect!;
  // Other pixels are shown wider than they are.
  const isSquare = w === width && h === height;
  const fits = isSquare && w === canvas.width && h === canvas.height;
  return fits && isUnmoved(shown, w, h) ? { picture, opacity: alpha, tones: tones! } : null;
}

/** In the colours of every film that is made. */
const isHD = ({ format, colorSpace }: VideoFrame): boolean =>
  format === 'I420' &&
  colorSpace.matrix === 'bt709' &&
  colorSpace.primaries === 'bt709' &&
  !colorSpace.fullRange;

function isUnmoved(shown: Shown, w: number, h: number): boolean {
  const { W, H } = shown;
  const { matrix, dw, dh } = placePicture(shown, { w, h });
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
