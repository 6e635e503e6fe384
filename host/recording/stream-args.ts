// How ffmpeg makes a film of an H.264 stream as graphics hardware gives it.
import type { RecordingStart } from '../../common/bridge';
import { mfAudioArgs } from '../ffmpeg/encoders';

const USUAL_FPS = 30;

export const wholeRate = (fps: number): number => Math.max(1, Math.round(Number(fps) || USUAL_FPS));

/** The stream holds no times: each second has exactly `fps` frames. `audioPath` is "" for none. */
export function streamArgs({ fps, audioPath }: RecordingStart, film: string): string[] {
  return [
    ...`-y -fflags +genpts -f h264 -r ${wholeRate(fps)} -i -`.split(' '),
    ...(audioPath ? ['-i', audioPath] : []),
    '-c:v',
    'copy',
    ...(audioPath ? mfAudioArgs() : []),
    '-movflags',
    '+faststart',
    film,
  ];
}
