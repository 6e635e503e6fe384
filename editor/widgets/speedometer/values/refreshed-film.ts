// Keeps readings with their film when a refreshed one takes its place.
import type { Swap } from '../../../jobs/refresh/swap';
import { fileSize } from '../../../model/clips/clips';
import { S } from '../../../model/s';
import { isSpeedo, readingOf } from '../settings';
import type { SpeedoReading } from '../types';
import { _sameVariant, _variant } from './film-clips';
import { isOfOther } from './speedos';

/** All its times, towards the beginning. */
function _przesunOdczyt(read: SpeedoReading, seconds: number): void {
  for (const segment of read.segs) segment.t0 -= seconds;
  for (const key of read.keys) key.t -= seconds;
  read.dirty = read.dirty.map(([from, to]) => [from - seconds, to - seconds]);
}

/** Within the edit that gives the clips the new film; these are what is counted. */
export function followFilm({ from, to, range, clips }: Swap): number {
  for (const clip of S.everyClip()) {
    const read = isSpeedo(clip) ? readingOf(clip.text.widget) : null;
    if (read?.mediaId !== from.id) continue;
    const playing = clips.find(([film]) => !read.variant || _sameVariant(film, read));
    if (!playing) continue;
    // The seconds of working files count from their own start.
    if (!read.variant) _przesunOdczyt(read, range?.a ?? 0);
    else read.variant = _variant(playing[1]);
    if (!isOfOther(read)) read.bytes = fileSize(to.id);
    read.mediaId = to.id;
  }
  return 0;
}
