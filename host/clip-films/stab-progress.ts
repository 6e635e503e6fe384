// Tells the editor how far a clip is that is steadied or gets smooth slow motion.
import { secondsDone } from '../ffmpeg/ffmpeg';
import { push } from '../state';

/** The part of the bar that a step fills, in percent. */
export interface Share {
  base: number;
  span: number;
}

export function reportShare({ base, span }: Share, done: number): void {
  const pct = Math.min(99, Math.round(base + Math.min(1, done) * span));
  push('stabiliseProgress', { pct });
}

/** For `onStderr` of a step that makes `length` seconds. */
export const postepStab = (share: Share, length: number) => (log: string) => {
  const seconds = secondsDone(log);
  if (seconds !== null) reportShare(share, seconds / length);
};
