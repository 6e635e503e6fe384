// What turns the drawn frames into the film's pictures, in whichever way.
import type { DrawnFrame } from '../frames/send-frames';

export interface FilmEncoder {
  /** Takes the frame as it is now. The next must be drawn on another surface. */
  add(frame: number, drawn: DrawnFrame): Promise<void>;
  /** Waits until the host has all frames. */
  finish(): Promise<void>;
  /** Lets go of everything at once, whatever is under way. */
  stop(): void;
}
