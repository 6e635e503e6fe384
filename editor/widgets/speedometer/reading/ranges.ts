// Which stretches of a film lie under a speedometer, and how much of them has been read.
import { endOf, playedFile } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import type { WidgetClip } from '../../core/types';
import { readingOf } from '../settings';
import type { ReadingSegment, SpeedoReading, Stretch } from '../types';
import {
  _variant,
  fullVariant,
  type Playing,
  playingClips,
  sameMoment,
  secondIn,
  stretchOf,
} from '../values/film-clips';
import { hasReadings, isOfOther, speedos } from '../values/speedos';
import { joined } from '../values/stretches';
import { changedParts, type Job } from './plan';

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

const stretchRead = ({ t0, dt, v }: ReadingSegment): Stretch => [t0, t0 + (v.length - 1) * dt];

/** A stretch to read, and the file with its pictures. */
export interface Source {
  stretch: Stretch;
  /** All that the file shows, in seconds of the reading too. */
  holds: Stretch;
  variant: string;
  path: string;
}

/**
 * Digits marked on the film itself are read there, whatever its clips play. Those marked on a stabilised picture stand
 * elsewhere in the film: they are read in the pictures that the clips show.
 */
export function sourcesOf(clip: WidgetClip, read: SpeedoReading): Source[] {
  const media = S.mediaById(read.mediaId);
  const file = { mediaId: read.mediaId, variant: fullVariant(read) };
  if (!media) return [];
  // One that has taken the place of another is read for all that have the old readings, and wherever these are, as an
  // undo may show more of it again.
  const isOther = isOfOther(read);
  const clips = isOther ? speedos().filter(hasReadings(read)) : [clip];
  const old = isOther ? read.segs.map(stretchRead) : [];
  const films = clips
    .flatMap((one) => under(one, playingClips(read)))
    .map((part) => ({ ...part, variant: file.variant && _variant(part.clip) }));
  return [...new Set(films.map(({ variant }) => variant))].flatMap((variant) => {
    const own = films.filter((part) => part.variant === variant);
    const path = variant ? playedFile(own[0].clip, media) : media.playPath || media.path;
    const length = Math.min(stretchOf(variant).length, media.duration || Infinity);
    const edges = [0, length].map((second) => sameMoment(second, variant, file.variant));
    const holds: Stretch = [Math.min(...edges), Math.max(...edges)];
    const needed = own.map(({ clip: film, from, to }): Stretch => {
      const ends = [secondIn(file, film, from), secondIn(file, film, to)];
      return [Math.min(...ends) - MARGIN, Math.max(...ends) + MARGIN];
    });
    const stretches = [...needed, ...old]
      .map(([from, to]): Stretch => [Math.max(holds[0], from), Math.min(holds[1], to)])
      .filter(([from, to]) => from < to);
    return joined(stretches, NEAR).map((stretch) => ({ stretch, holds, variant, path }));
  });
}

export type FilmJob = Job & Pick<Source, 'variant' | 'path'>;

/** The dirty parts. Null when one was read in a file that no clip plays any more. */
export function changedIn(sources: Source[], read: SpeedoReading): FilmJob[] | null {
  const jobs: FilmJob[] = [];
  for (const job of changedParts(read)) {
    const [begin, end] = [job.seconds[0] + job.dt / 2, job.seconds.at(-1)! - job.dt / 2];
    const source = sources.find(({ holds: [first, last] }) => first <= begin && end <= last);
    if (!source) return null;
    jobs.push({ ...source, ...job });
  }
  return jobs;
}

/** From 0 to 1. */
export function coverage(clip: WidgetClip): number {
  const read = readingOf(clip.text.widget);
  if (!read) return 0;
  let [all, covered] = [0, 0];
  for (const { stretch } of sourcesOf(clip, read)) {
    const [from, to] = stretch;
    all += to - from;
    for (const [first, last] of read.segs.map(stretchRead))
      covered += Math.max(0, Math.min(to, last) - Math.max(from, first));
  }
  return all > 0 ? Math.min(1, covered / all) : 0;
}
