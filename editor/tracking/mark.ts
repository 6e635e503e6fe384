// Finds the marked rectangle in the film's reduced frames.
import { clamp, radians } from '../base/values/numbers';
import type { PickRect } from '../canvas/types';
import { filmToProject } from './film-place';
import type { Film, Marked, Point } from './types';

const MOST_WIDTH = 640;
const LEAST_WIDTH = 64;
/** Sides of what is followed: pixels, and the part of the frame's. */
const LEAST_SIDE = 8;
const MOST_SIDE = 0.7;

/** Pixels of the frames in which the object is looked for, whatever the film's size. */
export function reducedSize({ w, h }: Film): { width: number; height: number } {
  const width = clamp(Math.round(w), LEAST_WIDTH, MOST_WIDTH);
  return { width, height: Math.max(2, Math.round((h * width) / w)) };
}

export const middleOf = ({ x, y, w, h }: PickRect): Point => ({ x: x + w / 2, y: y + h / 2 });

/** From pixels of the reduced frames to project pixels. */
export function frameToProject(film: Film, time: number): DOMMatrix {
  const { width, height } = reducedSize(film);
  return filmToProject(film, time).scale(film.w / width, film.h / height);
}

/** `rot` in degrees. In a turned or mirrored film the box lies another way. */
export function markIn(film: Film, rect: PickRect, rot: number, time: number): Marked {
  const { width, height } = reducedSize(film);
  const toFrame = frameToProject(film, time).inverse();
  const { x, y } = toFrame.transformPoint(middleOf(rect));
  const turn = radians(rot);
  /** A side of the box as the film sees it. */
  const side = (length: number, angle: number): Point => {
    const end = { x: length * Math.cos(angle), y: length * Math.sin(angle) };
    return { x: toFrame.a * end.x + toFrame.c * end.y, y: toFrame.b * end.x + toFrame.d * end.y };
  };
  const across = side(rect.w, turn);
  const down = side(rect.h, turn + Math.PI / 2);
  return {
    x,
    y,
    w: clamp(Math.hypot(across.x, across.y), LEAST_SIDE, MOST_SIDE * width),
    h: clamp(Math.hypot(down.x, down.y), LEAST_SIDE, MOST_SIDE * height),
    // Half a turn more would show the same box.
    angle: Math.atan(across.y / across.x),
  };
}
