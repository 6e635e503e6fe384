// What one export makes: settled before it starts, so that later changes in the dialog don't reach it.
import { LAST_MOMENT } from '../model/clips/clip-span';
import { S } from '../model/s';
import { bitrateChoice, CRF, format, type BitrateChoice, type FilmFormat } from './dialog/bitrate';
import { filmFps, frameCount, range, resolution } from './dialog/film-range';

export interface FilmPlan {
  outPath: string;
  format: FilmFormat;
  choice: BitrateChoice;
  w: number;
  h: number;
  fps: number;
  /** Seconds of the timeline. */
  t0: number;
  t1: number;
  frames: number;
}

export function planFilm(outPath: string): FilmPlan {
  const { w, h } = resolution();
  const fps = filmFps();
  const { t0, t1 } = range();
  const choice = bitrateChoice(w, h, fps, CRF);
  return { outPath, format: format(), choice, w, h, fps, t0, t1, frames: frameCount(t1 - t0, fps) };
}

export const secondsOf = ({ t0, t1 }: FilmPlan): number => t1 - t0;

/** The middle of a frame, in seconds of the timeline. The last frame may reach past the end. */
export const timeOf = ({ t0, t1, fps }: FilmPlan, frame: number): number =>
  Math.min(t0 + (frame + 0.5) / fps, Math.max(t0, Math.min(t1, S.pictureEnd()) - LAST_MOMENT));
