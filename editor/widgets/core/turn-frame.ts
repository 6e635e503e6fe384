// Gives the frame another shape: what stood inside it goes on to do so, and finds its way back.
import { _coerce } from '../../model/coerce';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { settleLook } from '../looks/remember';
import { isWidget } from './kinds';
import { holdOnFilms, isMoved } from './on-film';
import {
  _placeDefault,
  AXES,
  extentOf,
  fitFrame,
  fits,
  halfFrame,
  homeOf,
  keepInside,
  lengthen,
  move,
} from './place';
import type { WidgetClip } from './types';

declare module '../../model/types' {
  interface Clip {
    /** Where it stood in a frame of `ratio`, and where the turned frame has put it; of no use once it is moved from there. */
    _turned?: { ratio: string; was: Place; is: Place };
  }
}

/** What fitting a clip into a frame changes. */
const placeOf = ({ text, transform: { x, y, scale } }: Clip) => ({
  x,
  y,
  scale,
  textX: text?.x,
  textY: text?.y,
  len: text?.widget?.len,
});

type Place = ReturnType<typeof placeOf>;

function putBack({ text, transform }: Clip, { x, y, scale, textX, textY, len }: Place): void {
  Object.assign(transform, { x, y, scale });
  if (text) Object.assign(text, { x: textX, y: textY });
  if (text?.widget) text.widget.len = len;
}

/** Nobody has moved it out of the corner of its kind. */
function isAtHome(clip: WidgetClip): boolean {
  const home = homeOf(clip.text);
  return AXES.every(
    (axis) =>
      Math.abs(home[axis] - clip.text[axis]) < 1e-6 && clip.transform[axis] === 0 && !KF.has(clip, axis),
  );
}

/**
 * The clip keeps its place in relation to the frame, and stays inside. A logo that is nearer to an edge than to the
 * middle keeps its distance from there.
 */
function holdShare(clip: Clip): () => void {
  const before = AXES.map((axis) => ({ ...extentOf(clip, axis), half: halfFrame(axis) }));
  return () =>
    AXES.forEach((axis, i) => {
      const { middle, half, gap } = before[i];
      const now = extentOf(clip, axis);
      const place =
        clip._logo && gap < Math.abs(middle)
          ? Math.sign(middle) * (halfFrame(axis) - gap - now.size / 2)
          : (middle / half) * halfFrame(axis);
      if (!KF.has(clip, axis)) move(clip, axis, place - now.middle);
      keepInside(clip, axis, gap);
    });
}

/** Of the frame's width, from which a bar runs across it. */
const ACROSS = 0.9;

function holdWidget(clip: WidgetClip): () => void {
  const width = halfFrame('x');
  const wasAtHome = isAtHome(clip);
  const isAcross = extentOf(clip, 'x').size > 2 * ACROSS * width;
  const settle = holdShare(clip);
  return () => {
    if (!isAcross || !lengthen(clip, halfFrame('x') / width)) fitFrame(clip);
    if (wasAtHome) _placeDefault(clip);
    else settle();
  };
}

/** What is larger than the frame may be meant so. */
function holdSize(clip: Clip): () => void {
  const fitting = AXES.filter((axis) => fits(clip, axis));
  const settle = holdShare(clip);
  return () => {
    for (const axis of fitting) fitFrame(clip, axis);
    settle();
  };
}

/** What keys move stays as it is. A picture in the middle is whole in every frame, and backgrounds fill it. */
function isHeld(clip: Clip): boolean {
  if (isWidget(clip)) return true;
  const { type, text, transform, _turned } = clip;
  if (type === 'bg' || S.isCensor(clip) || isMoved(clip)) return false;
  return Boolean(text || _turned || transform.x || transform.y);
}

/** Where the user has put it: so it returns exactly, through whatever shapes the frame has had in between. */
function originOf(clip: Clip): NonNullable<Clip['_turned']> {
  const now = placeOf(clip);
  const here = { ratio: S.project.ratio, was: now, is: now };
  const last = _coerce(here, clip._turned);
  return JSON.stringify(last.is) === JSON.stringify(now) ? last : here;
}

function turn(clip: Clip, ratio: string): void {
  const { project } = S;
  const from = originOf(clip);
  putBack(clip, from.was);
  delete clip._turned;
  if (from.ratio === ratio) return;
  project.ratio = from.ratio;
  const settle = isWidget(clip) ? holdWidget(clip) : holdSize(clip);
  project.ratio = ratio;
  settle();
  clip._turned = { ...from, is: placeOf(clip) };
}

/** Project pixels by which rounding may move a clip on its film. */
const ROUNDING = 0.01;

/** The film may have been moved meanwhile: then its old place is of no use. */
function turnOnFilm(clip: Clip, settle: () => void): () => void {
  const from = originOf(clip);
  return () => {
    settle();
    delete clip._turned;
    const { was, ratio } = from;
    if (ratio !== S.project.ratio) clip._turned = { ...from, is: placeOf(clip) };
    else if (AXES.every((axis) => Math.abs(clip.transform[axis] - was[axis]) < ROUNDING)) putBack(clip, was);
  };
}

/** Within the edit: no picture, widget or title that was whole is cut off by the new frame. */
export function turnFrame(ratio: string): void {
  const { project } = S;
  const before = project.ratio;
  if (ratio === before) return;
  const onFilms = holdOnFilms();
  const settles = [...onFilms].map(([clip, settle]) => turnOnFilm(clip, settle));
  for (const clip of [...S.everyClip()].filter((clip) => !onFilms.has(clip) && isHeld(clip))) {
    project.ratio = before;
    turn(clip, ratio);
  }
  project.ratio = ratio;
  for (const settle of settles) settle();
  for (const { clip } of S.selectedClips()) if (isWidget(clip)) settleLook(clip);
}
