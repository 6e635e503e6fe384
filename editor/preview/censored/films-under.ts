// Finds the films that a censor hides something of, and where in their pictures that is.
import { clamp } from '../../base/values/numbers';
import { endOf, inAfter, isActive, LAST_MOMENT, mediaSecond } from '../../model/clips/clip-span';
import { toAbs } from '../../model/clips/compound';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip, TimelineTrack } from '../../model/types';
import { isOpaque } from '../clip/opaque';
import { arrivedMatrix, restingMatrix } from '../clip/resting';
import { transformAt } from '../clip/transform';
import { censorBox } from '../masks/censor';

/** A clip of a track, or one of those inside a compound clip. */
export interface Part {
  /** As it lies on the timeline. */
  clip: Clip;
  /** Its record in the project. */
  record: Clip;
  /** The compound clip. */
  parent?: Clip;
}

export const partsOf = (clip: Clip): Part[] =>
  S.isCompound(clip)
    ? clip.children.map((record) => ({ clip: toAbs(clip, record), record, parent: clip }))
    : [{ clip, record: clip }];

/** When the playhead has passed the film, its last picture is shown. */
export const timeSeen = (): number => Math.min(S.playhead, S.pictureEnd() - LAST_MOMENT);

/** Seconds of the timeline between two of the moments for which it is known what a film hides, at most. */
const STEP = 0.2;

/**
 * When the film shows certain pictures of its file, at least five in each second from `from` to `to`. They are the same
 * ones wherever the clip lies, and in all of its pieces.
 */
export function momentsOf(clip: Clip, from: number, to: number): number[] {
  const secondAt = (time: number): number => mediaSecond(clip, inAfter(clip, time - clip.start));
  const pace = (secondAt(endOf(clip)) - secondAt(clip.start)) / clip.duration;
  // A frozen picture has no time of its own.
  const [begin, speed] = pace === 0 ? [clip.start, 1] : [secondAt(clip.start), pace];
  const step = STEP * 2 ** Math.floor(Math.log2(Math.abs(speed)));
  const [first, last] = [from, to]
    .map((time) => (begin + (time - clip.start) * speed) / step)
    .sort((a, b) => a - b);
  const moments: number[] = [];
  for (let i = Math.ceil(first); i <= last; i++) moments.push(clip.start + (i * step - begin) / speed);
  return moments;
}

/** A censor's field lies between -0.5 and 0.5 in both directions, and so does a film's picture. */
const HALF = 0.5;
/** What rounding may add to it. */
const EPSILON = 1e-6;

/** From the field of a censor to project pixels. */
function fieldMatrix({ clip, parent }: Part, time: number): DOMMatrix {
  const { w: W, h: H } = S.canvasSize();
  const place = transformAt(clip, time);
  const { w, h } = censorBox(clip, place, W, H);
  const { x, y, rotation } = place;
  const own = new DOMMatrix()
    .translate(W / 2 + x, H / 2 + y)
    .rotate(rotation)
    .scale(w, h);
  // It is meant to hide what lies where it rests.
  return parent ? restingMatrix(parent, time, W, H).multiply(own) : own;
}

/** The pixels of a film's picture, or those of the whole frame while they aren't known. */
export function pixelsOf(clip: Clip): { w: number; h: number } {
  const { width: w, height: h } = S.mediaById(clip.mediaId) ?? {};
  return w && h ? { w, h } : S.canvasSize();
}

/** From the picture of a film to project pixels: a censor is meant for what lies under it once that has arrived. */
export function pictureMatrix({ clip, parent }: Part, time: number, toFrame = arrivedMatrix): DOMMatrix {
  const { w: W, h: H } = S.canvasSize();
  const { w, h } = pixelsOf(clip);
  const own = toFrame(clip, time, w, h)
    .translate(w / 2, h / 2)
    .scale(w, h);
  return parent ? toFrame(parent, time, W, H).multiply(own) : own;
}

export const isFilm = ({ mediaId, audioOnly }: Clip): boolean =>
  !audioOnly && ['video', 'image'].includes(S.mediaById(mediaId)?.type ?? '');

export const hasFilm = (clip: Clip): boolean => partsOf(clip).some((part) => isFilm(part.clip));

/** From project pixels to its picture. */
type ShownFilm = Part & { toPicture: DOMMatrix };

/** What of these clips shows something at that point, from the top down to the first film that nothing can be seen through. */
export function filmsAt(point: DOMPointInit, clips: Clip[], time: number): ShownFilm[] {
  const found: ShownFilm[] = [];
  for (const outer of clips) {
    if (!isActive(outer, time)) continue;
    for (const part of partsOf(outer).toReversed()) {
      if (!isFilm(part.clip) || !isActive(part.clip, time)) continue;
      const toPicture = pictureMatrix(part, time).inverse();
      const { x, y } = toPicture.transformPoint(point);
      if (!(Math.max(Math.abs(x), Math.abs(y)) <= HALF + EPSILON)) continue;
      found.push({ ...part, toPicture });
      if (isOpaque(part.clip, S.mediaById(part.clip.mediaId))) return found;
    }
  }
  return found;
}

/** From the field of a censor to the picture of a film below it. */
export type UnderCensor = Part & { place: DOMMatrix };

/** What lies under the middle of a censor's field. `track` is the censor's own; without one it lies above all. */
export function filmsUnder(field: Part, track: TimelineTrack | undefined, time: number): UnderCensor[] {
  const matrix = fieldMatrix(field, time);
  const { w: W, h: H } = S.canvasSize();
  // Of a field that reaches out of the frame the rest counts.
  const middle = { x: clamp(matrix.e, 0, W), y: clamp(matrix.f, 0, H) };
  const { tracks } = S.project;
  const below = tracks.slice(track ? tracks.indexOf(track) + 1 : 0).filter(isSeen);
  const films = filmsAt(
    middle,
    below.flatMap(({ clips }) => clips),
    time,
  );
  return films.map(({ toPicture, ...part }) => ({ ...part, place: toPicture.multiply(matrix) }));
}
