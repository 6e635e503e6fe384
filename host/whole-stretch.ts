// Filters that give the pictures of a stretch even times, from its very beginning to its end.
import type { MediaInfo } from '../common/bridge';
import { secondsText } from './stretch-args';

/** Files that only count milliseconds name 1000 frames per second or more. */
const FPS_MAX = 240;
const FPS_USUAL = 60;

/** How many frames a second `wholeStretch` gives. */
export const evenFps = (info: MediaInfo | null): number =>
  info && info.fps <= FPS_MAX ? info.fps : FPS_USUAL;

/** Recordings of a still screen have no picture for seconds, also where the stretch begins or ends. */
export function wholeStretch(info: MediaInfo | null, duration: number): string {
  const fps = evenFps(info);
  return [
    `fps=${(fps === info?.fps && info.fpsRat) || fps}:start_time=0`,
    'tpad=stop=-1:stop_mode=clone',
    `trim=duration=${secondsText(duration)}`,
  ].join(',');
}
