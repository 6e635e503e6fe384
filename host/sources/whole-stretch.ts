// Filters that give the pictures of a stretch even times, from its very beginning to its end.
import type { MediaInfo } from '../../common/bridge';
import { FPS_UNEVEN } from './probe';
import { secondsText } from '../ffmpeg/stretch-args';

/** Recordings of a still screen have no picture for seconds, also where the stretch begins or ends. */
export function wholeStretch(info: MediaInfo | null, duration: number): string {
  return [
    `fps=${info?.fpsRat || info?.fps || FPS_UNEVEN}:start_time=0`,
    'tpad=stop=-1:stop_mode=clone',
    `trim=duration=${secondsText(duration)}`,
  ].join(',');
}
