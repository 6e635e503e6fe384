// The registers by which areas above bring handles of their own onto the picture, and hear what is done there.
import type { TextKey } from '../i18n/i18n';
import type { Ctx } from '../preview/types';
import type { Point, Press } from './types';

/** What a press somewhere would do. */
export interface Grip {
  cursor: string;
  title?: TextKey;
  /** The time of a position key, in its clip's own seconds. */
  key?: number;
  take(press: Press): void;
}

export interface OwnHandles {
  /** Goes before the handles and the clips that lie there. */
  gripAt(point: Point, time: number): Grip | null;
  draw(g: Ctx, time: number): void;
}

export const ownHandles: OwnHandles[] = [];

/** Called again and again while clips are dragged or words typed. */
export const onDrag: (() => void)[] = [];

/** Called when a right click puts a tool away. */
export const onPutAway: (() => void)[] = [];
