// Shows on the progress bar how far a job is that goes through several clips.
import type { HostEvents } from '../../common/bridge';
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { I18N, type TextKey } from '../i18n/i18n';

export interface ClipsJob {
  /** The host's news of the job already reach the bar. */
  _progListener: boolean;
  /** How many clips the job has; 0 while what the host does isn't to be seen. */
  _progN: number;
  /** The one being worked on, from 0. */
  _progIdx: number;
  /** Called once, when the host turns out to have something to do. */
  _onWork: (() => void) | null;
}

export const idleJob = (): ClipsJob => ({ _progListener: false, _progN: 0, _progIdx: 0, _onWork: null });

type ProgressEvent = Exclude<Extract<keyof HostEvents, `${string}Progress`>, 'gatherProgress'>;

export function showClips(job: ClipsJob, event: ProgressEvent): void {
  if (job._progListener) return;
  job._progListener = true;
  zx.on(event, (news) => {
    if (job._progN === 0) return;
    job._onWork?.();
    job._onWork = null;
    showClip(job, U.clamp(news.pct, 0, 100));
  });
}

/** `pct` is how far the present clip is. */
export function showClip({ _progIdx: i, _progN: n }: ClipsJob, pct: number): void {
  const detail = n > 1 ? I18N.t('progress.clipOfN', { i: i + 1, n, pct: Math.round(pct) }) : undefined;
  U.progress.set(((i + pct / 100) / n) * 100, detail);
}

/** Its button cancels all jobs of clips. */
export const openBar = (title: TextKey): void => U.progress.start(I18N.t(title), zx.clipJobsCancel);

/** Without a title there is no bar. */
export async function underBar<T>(title: TextKey | null, job: () => Promise<T>): Promise<T> {
  if (!title) return job();
  openBar(title);
  try {
    return await job();
  } finally {
    U.progress.done();
  }
}
