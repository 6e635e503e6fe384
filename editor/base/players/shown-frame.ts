// Tells which frame of a film a player really shows: on a busy machine the picture may come after the "seeked" event.
import { DEFAULT_FPS } from '../values/numbers';

/** µs of the player's time. */
export interface ShownFrame {
  begin: number;
  length: number;
}

/** Players that have been drawn. None is given another film. */
const drawn = new WeakSet<HTMLVideoElement>();

/** For some ms a new player hands out its first frame already, while whoever draws the player draws nothing. */
function isDrawable(player: HTMLVideoElement): boolean {
  if (drawn.has(player)) return true;
  const g = new OffscreenCanvas(2, 1).getContext('2d', { willReadFrequently: true })!;
  g.fillRect(0, 0, 2, 1);
  // Empties what lies beside the picture, which may be transparent itself.
  g.globalCompositeOperation = 'copy';
  g.drawImage(player, 0, 0, 1, 1);
  const isDrawn = g.getImageData(1, 0, 1, 1).data[3] === 0;
  if (isDrawn) drawn.add(player);
  return isDrawn;
}

/** Null while there is none that can be drawn. */
export function shownFrame(player: HTMLVideoElement, fps?: number): ShownFrame | null {
  try {
    const frame = new VideoFrame(player);
    const { timestamp, duration } = frame;
    frame.close();
    if (!isDrawable(player)) return null;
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
