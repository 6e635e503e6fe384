// The picture of a clip that stays on screen past its end, while a transition leads on from it.
import { DEFAULT_FPS } from '../../base/values/numbers';
import { endOf, hasWorkFile, LAST_MOMENT } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { endsCensored } from '../censored/with-censors';

/**
 * The timeline time at which the clip is drawn: a film plays on into the material behind the cut, up to its last full
 * frame. Everything else holds its last moment, and so does a film of which a censor hides something.
 */
export function tailTime(a: Clip, time: number): number {
  const end = endOf(a) - LAST_MOMENT;
  if (time <= end) return time;
  const media = playsOn(a);
  return media ? Math.max(end, Math.min(time, materialEnd(a, media))) : end;
}

function playsOn(a: Clip): MediaItem | null {
  // Reversed and stabilised clips play a file that holds just their own stretch.
  if (S.isCompound(a) || a.freeze || hasWorkFile(a)) return null;
  const media = S.mediaById(a.mediaId);
  return media?.type === 'video' && !media.missing && !endsCensored(a) ? media : null;
}

/** The timeline time of the last full frame in the file. */
function materialEnd(a: Clip, { duration, fps }: MediaItem): number {
  if (!(duration > 0)) return Infinity;
  const lastFull = duration - 1 / (fps || S.project.fps || DEFAULT_FPS);
  return a.start + (lastFull - a.in) / (a.speed || 1);
}
