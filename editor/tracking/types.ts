// The records of following an object. Lengths are pixels of the reduced frames that are looked at.
import type { Clip, MediaItem } from '../model/types';

export interface Point {
  x: number;
  y: number;
}

/** A rectangle turned about its middle by radians, clockwise. */
export interface Marked extends Point {
  w: number;
  h: number;
  angle: number;
}

/** A frame in RGBA. */
export interface Frame {
  data: Uint8ClampedArray<ArrayBuffer>;
  width: number;
  height: number;
}

/** A clip that shows a film; its times are those of the timeline. */
export interface Film {
  clip: Clip;
  media: MediaItem;
  /** The compound clip around it. */
  parent?: Clip;
  /** Pixels. */
  w: number;
  h: number;
}

/** Where the object is in a frame. */
export interface Found {
  cx: number;
  cy: number;
  /** Its size against that in the first frame. */
  scale: number;
  /** It was not clearly seen. */
  isWeak: boolean;
}

/** `t` is a time of the timeline, `film` the clip that shows the object then. */
export type Sample = Found & { film: Film; t: number };
