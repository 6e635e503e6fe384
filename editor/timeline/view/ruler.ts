// The time ruler above the tracks.
import { fmtTime } from '../../base/values/time-texts';
import { el } from '../../base/window/elements';
import { timeToX } from './scale';
import { state } from '../state';

/** Steps between labelled marks, in seconds; the first that is wide enough is taken. */
const STEPS = [0.1, 0.25, 0.5, 1, 2, 5, 10, 15, 30, 60, 120, 300, 600];
const LABEL_ROOM = 70;
const TICKS_BETWEEN = 3;

const majorStep = (): number => STEPS.find((step) => timeToX(step) >= LABEL_ROOM) ?? STEPS[STEPS.length - 1];

/** 90 → "01:30", 7.5 → "00:07.5". */
const label = (seconds: number): string => fmtTime(seconds).replace(/^(?=\d:)/, '0');

function tick(seconds: number, className: string): HTMLElement {
  const element = el('span', className);
  element.style.left = `${timeToX(seconds)}px`;
  return element;
}

/** Draws the marks in and near the view: an hour has ten thousands of them. */
export function renderRuler(): void {
  const step = majorStep();
  const first = Math.max(0, Math.floor(state.drawn.from / timeToX(step)));
  const last = Math.ceil(state.drawn.to / timeToX(step));
  const ticks: HTMLElement[] = [];
  // Counted in whole steps: adding up 0.1 would drift.
  for (let i = first; i <= last; i++) {
    const major = tick(i * step, 'tick major');
    major.append(el('span', '', label(i * step)));
    ticks.push(major);
    for (let k = 1; k <= TICKS_BETWEEN; k++) ticks.push(tick((i + k / (TICKS_BETWEEN + 1)) * step, 'tick'));
  }
  state.els.ruler.replaceChildren(...ticks);
}
