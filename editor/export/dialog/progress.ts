// What the export dialog shows of a running export.
import { byId } from '../../base/window/elements';
import { durShort } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { state } from '../state';

/** The stretch of the bar that each stage fills, in percent. The rest is for finishing the file. */
const STAGES = { copies: [0, 4], sound: [4, 8], frames: [8, 98] } as const;
const CLOCK_MS = 500;

const setBar = (percent: number): void => void (byId('expProgressFill').style.width = `${percent}%`);

/** `share` of the stage is done, from 0 to 1. */
export function showShare(stage: keyof typeof STAGES, share: number): void {
  const [from, to] = STAGES[stage];
  setBar(from + share * (to - from));
}

export const showWhole = (): void => setBar(100);

/** After Cancel only the result is news. */
export function showStage(text: string): void {
  if (!state._cancel) showResult(text);
}

export const showResult = (text: string): void => void (byId('expProgressText').textContent = text);

/** The button beside Export ends what runs; afterwards it only closes the dialog, and says so. */
export function nameCancel(key: 'modalExport.cancel' | 'modalMicTest.close'): void {
  const button = byId('btnExportCancel');
  button.dataset.i18n = key;
  I18N.apply(button.parentElement!);
}

export interface Stopwatch {
  /** With fractions; stands still once it has been stopped. */
  seconds(): number;
  /** Leaves the last time on show. */
  stop(): void;
}

export function startStopwatch(): Stopwatch {
  const began = performance.now();
  let ended: number | undefined;
  const seconds = () => ((ended ?? performance.now()) - began) / 1000;
  const show = () => {
    const text = I18N.t('export.elapsed', { t: durShort(Math.round(seconds())) });
    // Otherwise the window is drawn anew for nothing.
    if (byId('expElapsed').textContent !== text) byId('expElapsed').textContent = text;
  };
  show();
  const clock = setInterval(show, CLOCK_MS);
  return {
    seconds,
    stop() {
      ended ??= performance.now();
      clearInterval(clock);
      show();
    },
  };
}
