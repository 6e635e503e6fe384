// Tells the user when film has gone away under a censor, which stays where it is and may hide something else.
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import { OVERLAP_TOLERANCE } from '../../model/tracks/no-overlap';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';

const isFilm = (clip: Clip): boolean =>
  S.isCompound(clip) || (S.mediaById(clip.mediaId)?.type === 'video' && !clip.audioOnly);

/** For clips that are about to begin at these times; "" when no censor that follows something loses it. */
export function censorWarning(moves: ReadonlyMap<Clip, number>): string {
  const wayOf = (clip: Clip): number => (moves.get(clip) ?? clip.start) - clip.start;
  const clips = S.project.tracks.flatMap((track) => track.clips);
  const losesFilm = (censor: Clip): boolean =>
    clips.some(
      (clip) =>
        isFilm(clip) &&
        S.overlaps(censor.start, endOf(censor), clip) &&
        Math.abs(wayOf(clip) - wayOf(censor)) > OVERLAP_TOLERANCE,
    );
  const isLeft = clips.some((clip) => clip.type === 'censor' && KF.has(clip, 'x') && losesFilm(clip));
  return isLeft ? `\n${I18N.t('tl.censorLeft')}` : '';
}
