// The records of editing on the picture. Places and lengths are project pixels from the frame's top left corner.
import type { Clip, ClipEntry, TextData } from '../model/types';
import type { ClipBox } from '../preview/kinds';

export interface Point {
  x: number;
  y: number;
}

/** A press on the picture; the field in which a title is typed hands its own on, too. */
export type Press = Pick<MouseEvent, 'clientX' | 'clientY' | 'button' | 'ctrlKey' | 'shiftKey' | 'altKey'> & {
  pointerId?: number;
};

/** A picked box, before it is turned about its middle. */
export interface PickRect extends Point {
  w: number;
  h: number;
}

/** The title in which the user types. */
export interface TextEdit {
  clip: Clip & { text: TextData };
  ta: HTMLTextAreaElement;
  /** The next frame of the screen, in which what was typed is drawn; 0 before the first letter. */
  raf: number;
}

/** A clip under the mouse. */
export interface Hit extends ClipEntry {
  box: ClipBox;
}

/** The upright rectangle around a turned box. */
export interface Bounds {
  cx: number;
  cy: number;
  x1: number;
  x2: number;
  y1: number;
  y2: number;
}

/** A line to which a moved clip has snapped. */
export interface Guide {
  /** The x of a vertical line, the y of a horizontal one. */
  p: number;
  /** Its ends; a line of the frame goes all across it. */
  a: number | null;
  b: number | null;
  /** Of another clip, not of the frame. */
  obj: boolean;
}
