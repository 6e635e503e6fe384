// The clips that show the film from which a speedometer was read, in whichever of its files.
import {
  endOf,
  isActive,
  mediaSecond,
  reversedFile,
  stabilisedFile,
  strengthOf,
} from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import { isSeen } from '../../../model/tracks/tracks';
import type { Clip, WorkFileRef } from '../../../model/types';
import { partsOf, sourceTime } from '../../../playback/active';
import type { FilmFile } from '../types';

type Named = Pick<FilmFile, 'variant'>;

const stretch = (file: WorkFileRef | null | undefined): string =>
  file ? `@${(file.srcIn || 0).toFixed(3)}+${(file.srcDur || 0).toFixed(3)}` : '';

/**
 * Names the file that a clip plays: each stretch that was stabilised or reversed is a file of its own, whose seconds
 * begin at 0. '' is the plain one.
 */
export function _variant(clip: Clip): string {
  const steady = stabilisedFile(clip);
  if (steady?.path)
    return `stab:${clip.reversed ? 'rev' : ''}${stretch(steady)}${stretch(reversedFile(clip))}`;
  const reverse = reversedFile(clip);
  return reverse?.path ? `rev${stretch(reverse)}` : '';
}

/** Old projects don't tell it. */
const lacksStretch = ({ variant }: Named): boolean => !!variant && !variant.includes('@');

export function _sameVariant(clip: Clip, file: Named): boolean {
  const own = _variant(clip);
  return (file.variant || '') === (lacksStretch(file) ? own.split('@')[0] : own);
}

/** Digits marked on the clip are read in this file: the film's own, unless the clip's picture was moved to steady it. */
export const markedVariant = (clip: Clip): string => (strengthOf(clip) ? _variant(clip) : '');

/** Whether the digits are read in the picture that the clip shows. */
export const isReadIn = (clip: Clip, { variant }: Named): boolean => !!variant || strengthOf(clip) === '';

/** Which part of its medium a file holds: the second with which it begins, how many it has, and -1 for backwards. */
export function stretchOf(variant: string) {
  const numbers = (variant.match(/[\d.]+/g) ?? []).map(Number);
  const isSteady = variant.startsWith('stab:');
  const [first = 0, length = Infinity] = isSteady ? numbers.splice(0, 2) : [0, numbers[1]];
  // A stabilised file was made from the reversed one, whose stretch is left.
  const [from, seconds] = numbers;
  return seconds === undefined
    ? { begin: first, length, pace: 1 }
    : { begin: from + seconds - first, length, pace: -1 };
}

/** At which of its seconds one file of a medium shows what another does at `second`. */
export function sameMoment(second: number, of: string, within: string): number {
  if (of === within) return second;
  const [from, to] = [stretchOf(of), stretchOf(within)];
  return (from.begin + second * from.pace - to.begin) * to.pace;
}

/** The second of the file that was read at which it shows what the clip shows at a time of the timeline. */
export function secondIn(file: FilmFile, clip: Clip, time: number): number {
  const played = sourceTime(clip, time);
  return _sameVariant(clip, file) ? played : sameMoment(mediaSecond(clip, played), '', file.variant || '');
}

/** All files of a medium show the same moments, where their stretch is known. */
const plays = (clip: Clip, file: FilmFile): boolean =>
  clip.mediaId === file.mediaId &&
  clip.type !== 'text' &&
  !clip.audioOnly &&
  (!lacksStretch(file) || _sameVariant(clip, file));

/** The topmost that is seen at that moment; one inside a compound clip as if it lay on the timeline by itself. */
export function _targetAt(file: FilmFile, time: number): Clip | null {
  for (const track of S.project.tracks) {
    if (!isSeen(track)) continue;
    for (const clip of track.clips) {
      if (!isActive(clip, time)) continue;
      const found = partsOf(clip).findLast((part) => isActive(part, time) && plays(part, file));
      if (found) return found;
    }
  }
  return null;
}

/** A clip as it lies on the timeline, and the part of it that a compound clip around it leaves. */
export interface Playing {
  clip: Clip;
  from: number;
  to: number;
}

/** All of them, those on hidden tracks too. */
export const playingClips = (file: FilmFile): Playing[] =>
  S.project.tracks
    .filter(({ type }) => type !== 'audio')
    .flatMap(({ clips }) => clips)
    .flatMap((clip) =>
      partsOf(clip)
        .filter((part) => plays(part, file))
        .map((part) => ({
          clip: part,
          from: Math.max(part.start, clip.start),
          to: Math.min(endOf(part), endOf(clip)),
        })),
    );

/** The name of the file in whose seconds a reading counts, with the stretch of a clip that plays it. */
export function fullVariant(read: FilmFile): string {
  if (!lacksStretch(read)) return read.variant || '';
  const [film] = playingClips(read);
  return film ? _variant(film.clip) : '';
}
