// Where times of the clip stand on the lanes, and the marks of the ruler above them.
import { projectFps } from '../../playback/shown-time';
import { num } from '../figures';
import { state } from '../state';
import { spanOf } from '../time';
import { part } from './parts';

const UNMEASURED = 600;
/** Pixels. */
const NARROWEST_STEP = 70;
const STEPS = [0.5, 1, 2, 5, 10, 15, 30, 60, 120, 300, 600];
const FRAME_STEPS = [1, 2, 5, 10];
const MOST_TICKS = 400;

let width = UNMEASURED;
export const tracksWidth = (): number => width;

/** Once for each drawing: after every change of the page the browser would arrange it anew. */
export function measureTracks(): void {
  width = part('kfeTracks').clientWidth || UNMEASURED;
}

/** In percent of the width. */
export const _pct = (t: number): number => ((t - state.view.t0) / spanOf(state.view)) * 100;

/** The time under the mouse. */
export function _tAt(clientX: number): number {
  const { left } = part('kfeTracks').getBoundingClientRect();
  return state.view.t0 + secondsOf(clientX - left);
}

export const secondsOf = (pixels: number): number => (pixels / tracksWidth()) * spanOf(state.view);

export interface Tick {
  t: number;
  label: string;
}

export function _ticks(width = tracksWidth()): Tick[] {
  const { t0, t1 } = state.view;
  const fps = projectFps();
  const perSecond = width / spanOf(state.view);
  const steps = [...FRAME_STEPS.map((n) => n / fps), ...STEPS];
  const step = steps.find((seconds) => seconds * perSecond >= NARROWEST_STEP) ?? STEPS.at(-1)!;
  const first = Math.ceil(t0 / step - 1e-9);
  const count = Math.min(MOST_TICKS, Math.floor((t1 + 1e-9) / step) - first + 1);
  return Array.from({ length: Math.max(0, count) }, (_, i) => {
    const t = (first + i) * step;
    return { t, label: _tickLabel(t, step, fps) };
  });
}

/** "12s", and between whole seconds "1s+10" with frames or "1.5s". */
function _tickLabel(t: number, step: number, fps: number): string {
  if (step >= 1) return `${Math.round(t)}s`;
  const isInFrames = step < 0.5 && Math.abs(step * fps - Math.round(step * fps)) < 1e-6;
  if (!isInFrames) return `${num(t)}s`;
  const seconds = Math.floor(t + 1e-9);
  const frames = Math.round((t - seconds) * fps);
  return frames === 0 ? `${seconds}s` : `${seconds}s+${frames}`;
}
