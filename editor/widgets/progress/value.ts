// How far a progress widget got, and what it writes.
import type { Clip } from '../../model/types';
import { withLabel } from '../core/label';
import { _span01 } from '../core/times';
import type { ProgressSettings } from './settings';

/** From 0 to 1, at `tl` seconds after the clip's start. */
export function progressAt(clip: Pick<Clip, 'duration'>, w: ProgressSettings, tl: number): number {
  const p = _span01(clip, w, tl, w.ease);
  return w.reverse ? 1 - p : p;
}

export function progressText({ decimals, decSep }: ProgressSettings, p: number): string {
  const steps = 10 ** decimals;
  // A half goes up, which `toFixed` alone doesn't ensure.
  const figures = (Math.round(100 * p * steps) / steps).toFixed(decimals);
  return `${decSep === ',' ? figures.replace('.', ',') : figures}%`;
}

/** With the label, for the style that is only a text. */
export const progressContent = (w: ProgressSettings, p: number): string => withLabel(progressText(w, p), w);
