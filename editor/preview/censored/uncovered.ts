// Finds the moments at which the film shows what a censor once hid.
import { workBuffer } from '../../base/surface';
import { DEFAULT_FPS } from '../../base/values/numbers';
import { endOf, isActive, LAST_MOMENT } from '../../model/clips/clip-span';
import { isOn } from '../../model/clips/clips';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip } from '../../model/types';
import { isDrawnOnce } from '../clip/paint-clip';
import { placesOf } from '../clip/still';
import { renderFrame } from '../frame';
import { standing } from '../kinds';
import { state } from '../state';
import { Transitions } from '../transitions/transitions';
import type { Ctx, FrameProvider } from '../types';
import { isFilm, momentsOf, partsOf } from './films-under';
import { greyFilms, placesAt, SIDE } from './grey-films';
import { isNearby } from './with-censors';

/** Seconds. */
const ROUNDING = 1e-6;
/** Of 255, for what can hardly be seen. */
const UNSEEN = 25;

const frames = ['#000', '#fff'].map((color) => ({
  color,
  surface: workBuffer({ willReadFrequently: true }),
}));

/** The composed children of compound clips: the preview's own are read between its frames. */
const composed: typeof state._compCanvases = new Map();

function drawFrame(g: Ctx, time: number, films: FrameProvider): void {
  const kept = state._compCanvases;
  state._compCanvases = composed;
  state._isProbe = true;
  try {
    renderFrame(time, films, g);
  } finally {
    state._isProbe = false;
    state._compCanvases = kept;
  }
}

function differ(one: Uint8ClampedArray, other: Uint8ClampedArray): boolean {
  const [pixels, others] = [one, other].map(({ buffer }) => new Int32Array(buffer));
  // Nearly all are the same, which is seen at once.
  for (let i = 0; i < pixels.length; i++) {
    if (pixels[i] === others[i]) continue;
    for (let n = 4 * i; n < 4 * i + 3; n++) if (Math.abs(one[n] - other[n]) > UNSEEN) return true;
  }
  return false;
}

/** Whatever lies between the film and the viewer: its hidden places are seen where it matters which colour they have. */
function isUncovered(filmId: string, time: number): boolean {
  const { w, h } = S.canvasSize();
  const size = SIDE / Math.max(w, h);
  const [black, white] = frames.map(({ color, surface }) => {
    const g = surface(w * size, h * size);
    drawFrame(g, time, greyFilms(filmId, color));
    return g.getImageData(0, 0, g.canvas.width, g.canvas.height).data;
  });
  return differ(black, white);
}

/** It changes with nothing but its place, as far as one can see it while all films are grey. */
function isStill(clip: Clip, time: number): boolean {
  const stands = standing.get(clip.type);
  const isPicture = isFilm(clip) || S.isCompound(clip) || S.isCensor(clip) || !!stands?.(clip, time);
  return isPicture && isDrawnOnce(clip) && !(isOn(clip.mask) && KF.hasAny(clip));
}

/** While it stays the same nothing has come between the film and its censors. Null when that can't be told so. */
function lookAt({ time, film }: Moment): string | null {
  if (Transitions.activeAt(time).length > 0) return null;
  const { w: W, h: H } = S.canvasSize();
  const isShown = (clip: Clip): boolean => isActive(clip, time);
  const outer = S.project.tracks.filter(isSeen).flatMap((track) => track.clips);
  const inner = outer.filter(isShown).filter(S.isCompound).flatMap(partsOf);
  const all = [...outer, ...inner.map((part) => part.clip)];
  // A censor may still be drawn beside its own time.
  if (all.some((clip) => !isShown(clip) && isNearby(clip, time) && S.isCensor(clip))) return null;
  const shown = all.filter(isShown);
  if (!shown.every((clip) => isStill(clip, time))) return null;
  return JSON.stringify([film.id, placesAt(film, time)]) + placesOf(shown, time, W, H);
}

/** A moment of a film that has something to hide. */
interface Moment {
  time: number;
  /** As it lies on the timeline then. */
  film: Clip;
  /** The clip of the track: the film, or the compound clip around it. */
  clip: Clip;
}

/** Frames in which the clip comes or goes by an animation: what is hidden may show in a single one. */
function quickFrames(clip: Clip): number[] {
  const fps = S.project.fps || DEFAULT_FPS;
  const { animIn, animOut, start } = clip;
  const end = endOf(clip);
  const spans = [
    { type: animIn.type, from: start, to: Math.min(end, start + animIn.duration) },
    { type: animOut.type, from: Math.max(start, end - animOut.duration), to: end },
  ];
  return spans.filter(isOn).flatMap(({ from, to }) => {
    const first = Math.ceil(from * fps - 0.5);
    return Array.from({ length: Math.ceil((to - from) * fps) }, (_, i) => (first + i + 0.5) / fps);
  });
}

/** Of all that is seen between two times; a transition shows a film longer. */
function momentsIn(t0: number, t1: number): Moment[] {
  const clips = S.project.tracks.filter(isSeen).flatMap((track) => track.clips);
  // A censor may fade in, or out.
  const edges = clips
    .flatMap((clip) => [clip, ...partsOf(clip).map((part) => part.clip)])
    .filter(S.isCensor)
    .flatMap((censor) => [censor.start + ROUNDING, endOf(censor) - LAST_MOMENT]);
  const moments = clips.flatMap((clip) =>
    partsOf(clip)
      .filter(({ record }) => record._hides)
      .flatMap(({ clip: film }) => {
        const [from, to] = [Math.max(film.start, clip.start), Math.min(endOf(film), endOf(clip))];
        const until = to < endOf(clip) ? to : Transitions.tailUntil(clip);
        // What begins just then has begun, whatever rounding took off.
        const moments = momentsOf(film, from, until).map((time) => time + ROUNDING);
        const quick = [...edges, ...quickFrames(clip), ...quickFrames(film)];
        const within = quick.filter((time) => from < time && time < to);
        const times = new Set([from, ...moments, ...within, to - LAST_MOMENT]);
        return [...times].map((time) => ({ time, film, clip }));
      }),
  );
  return moments
    .filter(({ time, film }) => t0 <= time && time < t1 && placesAt(film, time).length > 0)
    .sort((a, b) => a.time - b.time);
}

interface Uncovered {
  /** Seconds of the timeline at which it begins. */
  time: number;
  clip: Clip;
}

/** Seconds within which what is seen again is still the same place of the film. */
const SAME_PLACE = 0.5;
const LONGEST_TURN_MS = 30;
const nextTurn = (): Promise<void> => new Promise((done) => setTimeout(done));

/**
 * The places between two times of the timeline at which a film shows what a censor once hid in it. `isOver` is told
 * which part of the work is done.
 */
export async function findUncovered(
  t0: number,
  t1: number,
  isOver = (_done: number): boolean => false,
): Promise<Uncovered[]> {
  const found: Uncovered[] = [];
  const known = new Map<string, boolean>();
  let last = -Infinity;
  let began = performance.now();
  const moments = momentsIn(t0, t1);
  for (const [i, moment] of moments.entries()) {
    if (isOver(i / moments.length)) break;
    const { time, film, clip } = moment;
    const look = lookAt(moment) ?? `${film.id} ${time}`;
    if (!known.has(look)) known.set(look, isUncovered(film.id, time));
    if (known.get(look)) {
      if (time - last > SAME_PLACE) found.push({ time, clip });
      last = time;
    }
    if (performance.now() - began < LONGEST_TURN_MS) continue;
    await nextTurn();
    began = performance.now();
  }
  composed.clear();
  return found;
}
