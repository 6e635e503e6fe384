// The one panel that shows how far a long job is.
import { I18N } from '../../i18n/i18n';
import { clamp } from '../values/numbers';
import { fmtTime } from '../values/time-texts';
import { stayAwake } from './awake';

const HIDE_DELAY_MS = 300;
/** Before this much time and this share, the time left would be a wild guess. */
const ESTIMATE_AFTER_MS = 1500;
const ESTIMATE_FROM_PERCENT = 3;

const panel = (): HTMLElement | null => document.getElementById('progressPanel');

function write(box: HTMLElement, part: 'title' | 'pct' | 'eta', text: string): void {
  box.querySelector(`.progress-${part}`)!.textContent = text;
}

function fillBar(box: HTMLElement, percent: number): void {
  box.querySelector<HTMLElement>('.progress-fill')!.style.width = `${percent.toFixed(1)}%`;
}

let cancelJob: (() => unknown) | undefined;
let sleep: (() => void) | undefined;

async function callOff(): Promise<void> {
  try {
    await cancelJob?.();
  } catch {
    // The job reports its own failures.
  }
}

function onCancel(click: Event): void {
  (click.currentTarget as HTMLButtonElement).disabled = true;
  void callOff();
}

function offerCancel(box: HTMLElement, cancel: (() => unknown) | undefined): void {
  cancelJob = cancel;
  const button = box.querySelector<HTMLButtonElement>('.progress-cancel')!;
  button.hidden = !cancel;
  button.disabled = false;
  button.addEventListener('click', onCancel);
}

function timeLeft(percent: number, elapsedMs: number): string {
  if (percent < ESTIMATE_FROM_PERCENT || elapsedMs <= ESTIMATE_AFTER_MS) return '';
  const seconds = Math.round(((elapsedMs / 1000) * (100 - percent)) / percent);
  return I18N.t('progress.eta', { t: fmtTime(seconds) });
}

/** Shows one job at a time: the latest `start` takes the panel over. */
export const progress = {
  /** When the job started, in ms. */
  _t0: 0,
  _pct: 0,
  _shown: false,
  /** Counts the starts: a job sees by it whether another one has taken the panel. */
  _starts: 0,
  _hideT: undefined as ReturnType<typeof setTimeout> | undefined,

  /** The cancel button shows only with a `cancel` function, which is called at most once. */
  start(title: string, cancel?: () => unknown): void {
    clearTimeout(progress._hideT);
    progress._t0 = Date.now();
    progress._pct = 0;
    progress._shown = true;
    progress._starts++;
    const box = panel();
    if (!box) return;
    sleep ??= stayAwake();
    write(box, 'title', title);
    fillBar(box, 0);
    write(box, 'pct', I18N.t('progress.starting'));
    write(box, 'eta', '');
    offerCancel(box, cancel);
    box.classList.toggle('alone', !!document.querySelector('#shield.open'));
    box.classList.add('open');
  },

  /** A `percent` that isn't a number keeps the last one; `detail` stands in place of the percentage. */
  set(percent: number | null | undefined, detail?: string): void {
    const box = progress._shown && panel();
    if (!box) return;
    if (Number.isFinite(percent)) progress._pct = clamp(percent!, 0, 100);
    fillBar(box, progress._pct);
    write(box, 'pct', detail ?? `${Math.round(progress._pct)}%`);
    write(box, 'eta', timeLeft(progress._pct, Date.now() - progress._t0));
  },

  /** Covers the whole window but the panel, for jobs during which nothing may be touched. */
  block(on: boolean): void {
    document.getElementById('shield')?.classList.toggle('open', on);
    // It stays in the middle until it's gone.
    if (on) panel()?.classList.add('alone');
  },

  /** Safe in every clean-up: does nothing when no job is showing. */
  done(): void {
    if (!progress._shown) return;
    progress._shown = false;
    cancelJob = undefined;
    sleep?.();
    sleep = undefined;
    progress.block(false);
    const box = panel();
    if (!box) return;
    fillBar(box, 100);
    progress._hideT = setTimeout(() => box.classList.remove('open'), HIDE_DELAY_MS);
  },
};
