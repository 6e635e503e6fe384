// What a transition's look is given to draw one frame of itself.
import type { Ctx } from '../types';
import type { TransitionId } from './list';

export type Rect = [x: number, y: number, w: number, h: number];

export interface LookFrame {
  /** The frame's surface, in project pixels; the tracks below are there already. */
  g: Ctx;
  /** The project frame; smaller in the previews of the tiles. */
  W: number;
  H: number;
  /** Progress, 0..1. */
  p: number;
  /** `p` eased in and out, for looks that name no curve of their own. */
  ease: number;
  /** 0 at both ends, 1 in the middle. */
  k: number;
  /** Size unit: one pixel of a frame that is 1920 wide. */
  u: number;
  /** The frame's diagonal. */
  D: number;
  /** Three colours that the user may have chosen. */
  colors(): [string, string, string];
  /** Draws the clip that ends, with all that belongs to it. */
  drawA(alpha?: number): void;
  /** Draws the clip that begins. */
  drawB(alpha?: number): void;
  /** Draws the one that is seen: the first up to the middle, then the second. */
  drawActive(): void;
  /**
   * The whole frame with only that clip, on a work surface that lasts until the look ends. It has as many
   * pixels as the frame's surface, so say where to put it: `g.drawImage(snapA(), 0, 0, W, H)`.
   */
  snapA(): HTMLCanvasElement;
  snapB(): HTMLCanvasElement;
  /** On the surface of `snapA`. */
  snapActive(): HTMLCanvasElement;
  /** Where a part of the frame lies on these: `g.drawImage(source, ...part(x, y, w, h), dx, dy, dw, dh)`. */
  part(x: number, y: number, w: number, h: number): Rect;
}

/** Paints the frame and leaves the surface's settings as they were; its caller restores them in any case. */
export type Look = (frame: LookFrame) => void;

/** Drawings by the ids of the list. */
export type Looks = Partial<Record<TransitionId, Look>>;
