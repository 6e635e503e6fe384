// Ends an export that would hang.
import { unless } from '../../base/in-time';
import { I18N } from '../../i18n/i18n';
import { awakeTime } from '../awake-time';
import { state } from '../state';

/** What one stage of a frame may take, in ms. */
export const STRAZNIK_MS = 60_000;

/** Rejects with the stage's name when the work takes longer; the work itself goes on. */
export function _straznik<Result>(
  work: Promise<Result>,
  stage: string,
  limit = STRAZNIK_MS,
): Promise<Result> {
  const began = awakeTime();
  return unless(() => awakeTime() - began > limit && stuck(stage, limit), work);
}

export const stuck = (stage: string, limit = STRAZNIK_MS): Error =>
  new Error(I18N.t('export.stuck', { stage, s: Math.round(limit / 1000), f: state._frame + 1 }));
