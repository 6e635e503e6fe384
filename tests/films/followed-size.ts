// Where an object is in the films that `followed.ts` makes; also for the page.

export const WIDTH = 960;
export const HEIGHT = 540;
export const FPS = 30;
/** Of the object at its first size. */
export const SIDE = { w: 90, h: 110 };

export interface Place {
  /** Its middle. */
  x: number;
  y: number;
  zoom?: number;
  /** Degrees. */
  turn?: number;
}
