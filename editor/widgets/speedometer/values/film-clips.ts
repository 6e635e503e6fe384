// The clips that play the file from which a speedometer was read.
import { endOf, isActive, reversedFile, stabilisedFile } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import { isSeen } from '../../../model/tracks/tracks';
import type { Clip, WorkFileRef } from '../../../model/types';
import { partsOf } from '../../../playback/active';
import type { FilmFile } from '../types';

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

/** Old projects don't tell the stretch. */
export function _sameVariant(clip: Clip, { variant }: Pick<FilmFile, 'variant'>): boolean {
  const own = _variant(clip);
  const stored = variant || '';
  return own === stored || (stored !== '' && !stored.includes('@') && stored === own.split('@')[0]);
}

export const showsMedium = (clip: Clip, mediaId: string): boolean =>
  clip.mediaId === mediaId && clip.type !== 'text' && !clip.audioOnly;

const plays = (clip: Clip, file: FilmFile): boolean =>
  showsMedium(clip, file.mediaId) && _sameVariant(clip, file);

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
export const playingClips = (file: FilmFile, isOf = plays): Playing[] =>
  S.project.tracks
    .filter(({ type }) => type !== 'audio')
    .flatMap(({ clips }) => clips)
    .flatMap((clip) =>
      partsOf(clip)
        .filter((part) => isOf(part, file))
        .map((part) => ({
          clip: part,
          from: Math.max(part.start, clip.start),
          to: Math.min(endOf(part), endOf(clip)),
        })),
    );
