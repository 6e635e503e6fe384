// Runs what takes long: the progress panel shows how far it is, and its button cancels it.
import type { HostEvents, LongJob } from '../../../common/bridge';
import { I18N, type TextKey } from '../../i18n/i18n';
import { zx } from '../bridge';
import { U } from '../u';
import { fileName } from '../values/paths';

type News = HostEvents['jobProgress'];

let hearers: Set<(news: News) => void> | undefined;

/** For what has no panel: while `work` runs, `hear` is told how far the host is with such a job, in whole percent. */
export async function hearing<T>(
  job: LongJob,
  hear: (pct: number, file: string) => void,
  work: () => Promise<T>,
): Promise<T> {
  if (!hearers) {
    hearers = new Set();
    zx.on('jobProgress', (news) => hearers!.forEach((one) => one(news)));
  }
  const hearer = (news: News): void => {
    if (news.job === job) hear(news.pct, news.file);
  };
  hearers.add(hearer);
  try {
    return await work();
  } finally {
    hearers.delete(hearer);
  }
}

export interface Panel {
  /** Null for a job that is too short for a panel. */
  title: string | null;
  /** What the host does for the job: it moves the bar by itself, and ends when the user cancels. */
  host?: LongJob;
  /** The source of a job that the host may be doing for others too, at the same time. */
  path?: string;
  noCancel?: boolean;
  /** The panel opens with the first news: the host may have nothing to do. */
  quiet?: boolean;
}

export interface Bar {
  /** Aborted when the user cancels. */
  signal: AbortSignal;
  /** For what the page does itself; `detail` stands in place of the percentage. */
  set(pct: number, detail?: string): void;
  /** Goes on to clip `i` of `n`, from 0, which the host's percent are then about. Throws after a cancel. */
  toClip(i: number, n: number): void;
}

/**
 * Shows the panel while `work` runs, and closes it whatever happens.
 *
 *     await longJob({ title, host: 'conversion', path }, () => zx.convert(path));
 *     await longJob({ title }, async ({ signal, set }) => {
 *       for (const [i, frame] of frames.entries()) {
 *         signal.throwIfAborted();
 *         await read(frame);
 *         set((100 * i) / frames.length);
 *       }
 *     });
 *
 * Both reject with "cancelled" when the user cancels, which `wasCancelled` tells from a failure.
 */
export async function longJob<T>(
  { title, host, path, noCancel, quiet }: Panel,
  work: (bar: Bar) => Promise<T>,
): Promise<T> {
  const { progress } = U;
  const began = Date.now();
  const control = new AbortController();
  const cancel = (): unknown => {
    control.abort(new Error('cancelled'));
    return host && zx.jobCancel(host);
  };

  let start = -1;
  const open = (): void => {
    if (title === null) return;
    progress.start(title, noCancel ? undefined : cancel);
    // The panel may come back after another job's; the time left is still reckoned from the beginning.
    progress._t0 = began;
    start = progress._starts;
  };
  /** The panel shows the job that began last. */
  const isOurs = (): boolean => progress._starts === start;
  const set = (pct: number, detail?: string): void => {
    // These are the first news of a quiet job, or the one that had taken the panel is over.
    if (start < 0 || !progress._shown) open();
    if (isOurs()) progress.set(pct, detail);
  };

  let [clip, clips] = [0, 1];
  const show = (pct: number): void => {
    const detail = clips > 1 ? I18N.t('progress.clipOfN', { i: clip + 1, n: clips, pct }) : undefined;
    set((100 * clip + pct) / clips, detail);
  };
  const toClip = (i: number, n: number): void => {
    control.signal.throwIfAborted();
    [clip, clips] = [i, n];
    if (i > 0 && isOurs()) show(0);
  };

  const hear = (pct: number, file: string): void => {
    if (!path || file === fileName(path)) show(pct);
  };

  if (!quiet) open();
  try {
    const run = (): Promise<T> => work({ signal: control.signal, set, toClip });
    return await (host ? hearing(host, hear, run) : run());
  } finally {
    if (isOurs()) progress.done();
  }
}

/** Answers a guard that runs one job at a time; while it does, others are refused with a notice. */
export function oneAtATime() {
  let isBusy = false;
  return async <T>(refusal: TextKey, job: () => Promise<T>): Promise<T | undefined> => {
    if (isBusy) return void U.toast(I18N.t(refusal));
    isBusy = true;
    try {
      return await job();
    } finally {
      isBusy = false;
    }
  };
}
