// Times of the edited clip: its frames, the playhead within it, and the part of it that is shown.
import { clamp } from '../base/values/numbers';
import { localTime } from '../model/prop-access';
import type { Clip } from '../model/types';
import { Playback } from '../playback/playback';
import { projectFps } from '../playback/shown-time';
import { state } from './state';

/** The playhead in the clip's own seconds. */
export const local = (clip: Clip): number => localTime(clip, Playback.editTime());

export const frameOf = (t: number): number => Math.round(t * projectFps());

/**
 * Within the clip and on a frame. The frames count from the start of the film: there the playhead walks, and the clip
 * may begin between two of them.
 */
export function snapT(clip: Clip, t: number, isFree = false): number {
  const inside = clamp(t, 0, clip.duration);
  if (isFree || !state.snap) return inside;
  return clamp(Playback.toFrame(clip.start + inside) - clip.start, 0, clip.duration);
}

const FEWEST_FRAMES = 8;
const SHORTEST_VIEW = 0.1;

export const spanOf = ({ t0, t1 }: typeof state.view): number => Math.max(1e-6, t1 - t0);

/** Shows so many seconds from `t0` on, as far as the clip reaches. */
export function setView(clip: Clip, t0: number, span: number): void {
  const longest = Math.max(clip.duration, 1 / projectFps());
  const shortest = Math.min(longest, Math.max(FEWEST_FRAMES / projectFps(), SHORTEST_VIEW));
  const shown = clamp(span, shortest, longest);
  const from = clamp(t0, 0, longest - shown);
  state.view = { t0: from, t1: from + shown };
}
