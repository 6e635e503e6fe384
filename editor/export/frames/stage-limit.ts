// Ends an export that would hang.
import { inTime } from '../../base/in-time';
import { I18N } from '../../i18n/i18n';
import { state } from '../state';

/** What one stage of a frame may take, in ms. */
export const STRAZNIK_MS = 60_000;

/** Rejects with the stage's name when the work takes longer; the work itself goes on. */
export const _straznik = <Result>(
  work: Promise<Result>,
  stage: string,
  limit = STRAZNIK_MS,
): Promise<Result> => inTime(work, limit, () => stuck(stage, limit));

export const stuck = (stage: string, limit = STRAZNIK_MS): Error =>
  new Error(I18N.t('export.stuck', { stage, s: Math.round(limit / 1000), f: state._frame + 1 }));
