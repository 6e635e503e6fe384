// What turns the drawn frames into the film's pictures, in whichever way.

export interface FilmEncoder {
  /** On how many surfaces to draw in turn: drawing on one that is still being read means copying it first. */
  surfaces: number;
  /** Takes the frame as the surface shows it; once this resolves the surface may be drawn on. */
  add(surface: HTMLCanvasElement, frame: number): Promise<void>;
  /** Waits until the host has all frames. */
  finish(): Promise<void>;
  /** Lets go of everything at once, whatever is under way. */
  stop(): void;
}
