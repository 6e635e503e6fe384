// The time ruler above the tracks.
import { U } from '../base/u';
import { state } from './state';

/** Steps between labelled marks, in seconds; the first that is wide enough is taken. */
const STEPS = [0.1, 0.25, 0.5, 1, 2, 5, 10, 15, 30, 60, 120, 300, 600];
const LABEL_ROOM = 70;
const TICKS_BETWEEN = 3;

export function majorStep(pxPerSec: number): number {
  return STEPS.find((step) => step * pxPerSec >= LABEL_ROOM) ?? STEPS[STEPS.length - 1];
}

/** 90 → "01:30", 7.5 → "00:07.5". */
export function rulerLabel(seconds: number): string {
  const tenths = Math.round(seconds * 10);
  const minutes = Math.floor(tenths / 600);
  const rest = (tenths % 600) / 10;
  return `${String(minutes).padStart(2, '0')}:${rest < 10 ? '0' : ''}${rest}`;
}

export function renderRuler(width: number): void {
  const step = majorStep(state.pxPerSec);
  const marks = document.createDocumentFragment();
  const mark = (seconds: number, label?: string) => {
    const tick = document.createElement('span');
    tick.className = label === undefined ? 'tick' : 'tick major';
    tick.style.left = `${seconds * state.pxPerSec}px`;
    if (label !== undefined) tick.append(U.el('span', '', label));
    marks.append(tick);
  };
  // Counted in whole steps: adding up 0.1 would drift.
  for (let i = 0; i * step * state.pxPerSec <= width; i++) {
    mark(i * step, rulerLabel(i * step));
    for (let k = 1; k <= TICKS_BETWEEN; k++) mark((i + k / (TICKS_BETWEEN + 1)) * step);
  }
  state.els.ruler.replaceChildren(marks);
}
