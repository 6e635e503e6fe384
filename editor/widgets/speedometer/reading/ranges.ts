// Which stretches of a film lie under a speedometer, and how much of them has been read.
import { endOf } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import { sourceTime } from '../../../playback/active';
import type { WidgetClip } from '../../core/types';
import { isAnimated } from '../region/region';
import { readingOf } from '../settings';
import type { FilmFile, SpeedoReading, Stretch } from '../types';
import { _sameVariant, _variant, type Playing, playingClips, showsMedium } from '../values/film-clips';
import { joined } from '../values/stretches';

// Seconds.
const SHORTEST = 0.02;
/** Read on either side, for the smoothing. */
const MARGIN = 0.4;
/** Stretches that are nearer to each other are read as one. */
const NEAR = 1;

/** The part of each clip that lies under the speedometer. */
const under = (clip: WidgetClip, films: Playing[]): Playing[] =>
  films
    .map(({ clip: film, from, to }) => ({
      clip: film,
      from: Math.max(from, clip.start),
      to: Math.min(to, endOf(clip)),
    }))
    .filter(({ from, to }) => to - from >= SHORTEST);

export function srcRanges(clip: WidgetClip, file: FilmFile): Stretch[] {
  const end = S.mediaById(file.mediaId)?.duration || Infinity;
  const stretches = under(clip, playingClips(file)).map(({ clip: film, from, to }): Stretch => {
    const ends = [sourceTime(film, from), sourceTime(film, to)];
    return [Math.max(0, Math.min(...ends) - MARGIN), Math.min(end, Math.max(...ends) + MARGIN)];
  });
  return joined(stretches, NEAR);
}

/**
 * The file that was marked. When the film has been stabilised or reversed since, that version of it: the digits stand
 * there too, but a region that moves follows the seconds of the old one.
 */
export function fileToRead(clip: WidgetClip, read: SpeedoReading): FilmFile {
  const films = under(
    clip,
    playingClips(read, (film, { mediaId }) => showsMedium(film, mediaId)),
  );
  const isThere = films.some(({ clip: film }) => _sameVariant(film, read));
  if (isThere || films.length === 0 || isAnimated(read)) return read;
  return { mediaId: read.mediaId, variant: _variant(films[0].clip) };
}

/** From 0 to 1. */
export function coverage(clip: WidgetClip): number {
  const read = readingOf(clip.text.widget);
  if (!read) return 0;
  let [all, covered] = [0, 0];
  for (const [from, to] of srcRanges(clip, read)) {
    all += to - from;
    for (const { t0, dt, v } of read.segs)
      covered += Math.max(0, Math.min(to, t0 + (v.length - 1) * dt) - Math.max(from, t0));
  }
  return all > 0 ? Math.min(1, covered / all) : 0;
}
