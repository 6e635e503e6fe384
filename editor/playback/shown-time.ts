// The time of the film that the preview shows.
import { DEFAULT_FPS, frameIndex } from '../base/values/numbers';
import { LAST_MOMENT } from '../model/clips/clip-span';
import { S } from '../model/s';
import { beginningSoon } from './active';
import { state } from './state';

export const projectFps = (): number => S.project.fps || DEFAULT_FPS;

/**
 * Where commands act, while the film plays too: at the start of the frame that is shown, or of the clip that begins
 * within it.
 */
export function editTime(): number {
  if (!state.playing) return S.playhead;
  const frame = frameIndex(S.playhead, projectFps()) / projectFps();
  return Math.max(frame, ...beginningSoon(frame, S.playhead - frame).map(({ at }) => at));
}

/**
 * While the film stands, the middle of a frame: there the export takes its pictures. Of a film with another rate, or
 * uneven frames, it would else be another one. At the very end the last frame stays.
 */
export function shownTime(): number {
  if (state.playing) return S.playhead;
  const end = Math.max(0, S.totalDuration() - LAST_MOMENT);
  const frame = frameIndex(Math.min(S.playhead, end), projectFps());
  const middle = Math.min((frame + 0.5) / projectFps(), end);
  // Whoever goes to the beginning of a clip wants to see that clip.
  return beginningSoon(middle, S.playhead - middle).length ? S.playhead : middle;
}

/** The time whose pictures the preview shows: those of the last frame are all there, though some end just before. */
export const pictureTime = (): number => Math.min(shownTime(), Math.max(0, S.pictureEnd() - LAST_MOMENT));
