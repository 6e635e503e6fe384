// What moving a clip, moving its group and trimming have in common.
import type { Clip } from '../../model/types';

export interface ClipDrag {
  /** The clips that change while the mouse moves. */
  clips: Clip[];
  /** Going up and down means something too. */
  changesTracks?: boolean;
  /** Times that snap, in seconds. */
  edges(): number[];
  /** The mouse is now `seconds` later on the timeline than at the press. */
  follow(seconds: number, pointer: PointerEvent): void;
  /** Settles what the last movement left; the caller closes the edit. Gives a notice for the user, or "". */
  drop(): string;
  /** Takes away what was only shown during the drag. */
  clear?(): void;
}
