// Gives clips a steadier film to play, or takes it back.
import { reason } from '../base/failure';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { oneAtATime, type Panel } from '../base/window/long-job';
import { I18N, type TextKey } from '../i18n/i18n';
import { smoothOf, strengthOf } from '../model/clips/clip-span';
import type { Clip } from '../model/types';
import { fitClips, playsMedia, sayWhyNot, showsFilm } from '../timeline/edits/groups';
import { watchCuts } from '../timeline/placing/pieces';
import { replay } from './replay';
import { _applyClip, _restoreClip, type Steadied } from './steady-film';

const guard = oneAtATime();

export const alone = (refusal: TextKey, job: () => Promise<void>): Promise<void> =>
  guard(refusal, job).finally(() => redraw('panel'));

/** Runs the job for the selected clips that can be steadied, else for the entry's. */
export const forChosen = (entry: { clip: Clip }, job: (clips: Clip[]) => Promise<void>): Promise<void> =>
  alone('stab.waitPrevious', async () => {
    const clips = fitClips(entry.clip, showsFilm);
    if (clips.length === 0) return sayWhyNot('stab.selectClip');
    await job(clips);
  });

interface Job {
  /** Of the bar; without it there is none. */
  title: TextKey | null;
  failed: TextKey;
  wanted(clip: Clip): Steadied;
  /** What the user is told while the clip's film is made. */
  notice(steadied: Steadied): string | false;
  /** As for `replay`. */
  isLate?: boolean;
}

/**
 * Gives each clip the film that it is `wanted` to play, in one undo step. Answers how many clips play it; none after a
 * failure, which the user is told at the end: before, the next clip's notice would cover it.
 */
export async function steadyAll(
  clips: Clip[],
  { title, failed, wanted, notice, isLate }: Job,
): Promise<number> {
  let failure: unknown;
  const steady = async (copy: Clip): Promise<void> => {
    if (!playsMedia(copy)) return;
    const steadied = wanted(copy);
    if (strengthOf(copy) === steadied.strength && smoothOf(copy) === steadied.smooth) return;
    // A film is never made from another such film.
    _restoreClip(copy);
    if (!steadied.strength && !steadied.smooth) return;
    const text = notice(steadied);
    if (text) U.toast(text);
    await _applyClip(copy, steadied);
  };
  const panel: Panel = { title: title && I18N.t(title), host: 'clip' };
  const onError = (error: unknown): void => {
    console.warn('stabilise:', error);
    failure = error;
  };
  const result = await replay(panel, watchCuts(clips), steady, onError, { isLate });
  if (result.failed === 0) return result.noisy === 0 ? result.done : 0;
  U.toast(I18N.t(failed, { msg: reason(failure) }), true);
  return 0;
}
