// Tells which frame of a film a player really shows: on a busy machine the picture may come after the "seeked" event.
import { DEFAULT_FPS } from '../values/numbers';

/** µs of the player's time. */
export interface ShownFrame {
  begin: number;
  length: number;
}

/** Null while there is none. */
export function shownFrame(player: HTMLVideoElement, fps?: number): ShownFrame | null {
  try {
    const frame = new VideoFrame(player);
    const { timestamp, duration } = frame;
    frame.close();
    return { begin: timestamp, length: duration || 1e6 / (fps || DEFAULT_FPS) };
  } catch {
    return null;
  }
}

/** Whether the frame belongs to this second. Before the first frame and after the last none does. */
export function isOfTime(frame: ShownFrame | null, second: number): boolean {
  const since = frame ? second * 1e6 - frame.begin : -1;
  return since >= 0 && since < frame!.length;
}
