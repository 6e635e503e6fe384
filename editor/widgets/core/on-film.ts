// What belongs to a film under it keeps its place in that picture when the frame gets another shape.
import { _clipBox } from '../../canvas/boxes/clip-box';
import { endOf, LAST_MOMENT } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip } from '../../model/types';
import { filmsAt, isFilm, type Part, partsOf, pictureMatrix } from '../../preview/censored/films-under';
import { transformAt } from '../../preview/clip/transform';
import { isWidget, kindOf } from './kinds';

export const isMoved = (clip: Clip): boolean => KF.has(clip, 'x') || KF.has(clip, 'y');

/** Figures that frame something or point at it, as frames and markers do. */
const POINTERS = ['frame', 'ring', 'arrow'];

/** Keys may let it follow something in the film, and a magnifier shows a part of it. */
const belongsToFilm = (clip: Clip): boolean =>
  S.isCensor(clip) ||
  POINTERS.includes(clip.shape?.kind ?? '') ||
  (isWidget(clip) ? kindOf(clip.text)?.seesBelow === true : isMoved(clip));

function change({ transform, kf }: Clip, field: 'x' | 'y' | 'scale', to: (value: number) => number): void {
  transform[field] = to(transform[field]);
  for (const key of kf[field] ?? []) key.v = to(key.v);
}

/** Null when there is no film under its middle. */
function hold({ clip, record }: Part, below: Clip[]): (() => void) | null {
  const { w: W, h: H } = S.canvasSize();
  const moments = [clip.start + clip.duration / 2, clip.start, endOf(clip) - LAST_MOMENT].map((time) => {
    const box = _clipBox(clip, time, W, H);
    const [film] = box ? filmsAt({ x: box.cx, y: box.cy }, below, time) : [];
    return { time, box, film };
  });
  // For a while something else may lie under a censor, or nothing.
  const own = moments.find(({ film }) => film?.record._hides?.some(({ by }) => by === clip.id));
  const { time, box, film } = own ?? moments[0];
  // It takes the place of the film below.
  if (isFilm(clip) && transformAt(clip, time).scale >= 1) return null;
  if (!box || !film) return null;
  return () => {
    const { w, h } = S.canvasSize();
    const { a: zoom, e, f } = pictureMatrix(film, time).multiply(film.toPicture);
    // Shapes and pictures are fitted into the frame before their own scale counts.
    const fitted = S.isCompound(clip) ? 1 : _clipBox(clip, time, w, h)!.w / box.w;
    const { x: right = 0, y: down = 0 } = clip.text ?? {};
    change(record, 'x', (x) => zoom * ((W / 2) * (1 + right) + x) + e - (w / 2) * (1 + right));
    change(record, 'y', (y) => zoom * ((H / 2) * (1 + down) + y) + f - (h / 2) * (1 + down));
    change(record, 'scale', (scale) => (scale * zoom) / fitted);
  };
}

/** What a magnifier shows may lie far from where it stands itself. Null when no film is there. */
function holdSpot({ clip, record }: Part, below: Clip[]): (() => void) | null {
  const axes = isWidget(record) && kindOf(record.text)?.spot;
  if (!axes) return null;
  const { widget } = record.text;
  const { w: W, h: H } = S.canvasSize();
  const [x, y] = axes.map((axis, i) => ((i === 0 ? W : H) / 2) * (1 + Number(widget[axis] ?? 0)));
  const time = clip.start + clip.duration / 2;
  const [film] = filmsAt({ x, y }, below, time);
  if (!film) return null;
  return () => {
    const { w, h } = S.canvasSize();
    const { a, b, c, d, e, f } = pictureMatrix(film, time).multiply(film.toPicture);
    widget[axes[0]] = (2 * (a * x + c * y + e)) / w - 1;
    widget[axes[1]] = (2 * (b * x + d * y + f)) / h - 1;
  };
}

/** Call the answers once the frame has its new shape and the films their places. */
export function holdOnFilms(): { held: Map<Clip, () => void>; spots: (() => void)[] } {
  const held = new Map<Clip, () => void>();
  const spots: (() => void)[] = [];
  const add = (part: Part, below: Clip[]): void => {
    const settle = belongsToFilm(part.clip) && hold(part, below);
    if (settle) held.set(part.record, settle);
    const show = holdSpot(part, below);
    if (show) spots.push(show);
  };
  // The lowest first: others may lie on them.
  const below: Clip[] = [];
  for (const track of S.project.tracks.toReversed()) {
    for (const clip of track.clips) {
      if (S.isCompound(clip)) {
        const inside: Clip[] = [];
        for (const { clip: child, record } of partsOf(clip)) {
          // In the compound clip's own frame.
          add({ clip: child, record }, inside);
          inside.unshift(child);
        }
      }
      add({ clip, record: clip }, below);
    }
    if (isSeen(track)) below.unshift(...track.clips);
  }
  return { held, spots };
}
