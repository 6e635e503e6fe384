// The clips of a stretch of the timeline, those inside compound clips and widgets included.
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { type Wanted, wantedAt } from '../../playback/wanted';
import { Transitions } from '../../preview/transitions/transitions';
import { state } from '../state';

/** Of every track when none are given. A clip that a transition still shows counts as well. */
export const partsInRange = (t0: number, t1: number, tracks = S.project.tracks): Clip[] =>
  tracks.flatMap(({ clips }) =>
    clips
      .filter((clip) => clip.start < t1 && Transitions.tailUntil(clip) > t0)
      .flatMap((clip) => Playback.partsOf(clip)),
  );

export const seenInRange = (t0: number, t1: number): Clip[] =>
  partsInRange(t0, t1, S.project.tracks.filter(isSeen));

/** The frames that this time of the film shows; a clip whose own film is gone stays empty. */
export const filmsAt = (time: number): Wanted[] =>
  wantedAt(time).filter(({ clip }) => !state._filmless.has(clip.id));
