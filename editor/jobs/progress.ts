// Shows on the progress bar how far a job is that goes through several clips.
import type { HostEvents } from '../../common/bridge';
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';

export interface ClipsJob {
  /** The host's news of the job already reach the bar. */
  _progListener: boolean;
  /** How many clips the job has. */
  _progN: number;
  /** The one being worked on, from 0. */
  _progIdx: number;
}

type ProgressEvent = Exclude<Extract<keyof HostEvents, `${string}Progress`>, 'gatherProgress'>;

export function showClips(job: ClipsJob, event: ProgressEvent): void {
  if (job._progListener) return;
  job._progListener = true;
  zx.on(event, (news) => {
    const pct = U.clamp(news.pct, 0, 100);
    const { _progIdx: i, _progN: n } = job;
    const detail = n > 1 ? I18N.t('progress.clipOfN', { i: i + 1, n, pct: Math.round(pct) }) : undefined;
    U.progress.set(((i + pct / 100) / n) * 100, detail);
  });
}
