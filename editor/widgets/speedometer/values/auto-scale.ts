// Lets the scale of a dial grow with what was read, and takes it back again.
import type { WidgetSettings } from '../../core/types';
import { settingsOf } from '../settings';

const FEWEST = 10;
const LEAST_STEP = 10;
/** Above the highest reading. */
const ROOM = 1.08;
/** Of the scale. */
const RED_FROM = 0.85;

/** Where the red zone of a scale begins when nothing else is said. */
export const usualRed = (max: number, step: number): number => Math.round((max * RED_FROM) / step) * step;

/** Within an edit; `ok` readings were made, `maxV` is the highest. True when the scale has grown. */
export function _autoScale(w: WidgetSettings, maxV: number | null, ok: number): boolean {
  if (ok < FEWEST || maxV === null || !Number.isFinite(maxV)) return false;
  const { max: before, major, redFrom, autoMaxBase } = settingsOf(w);
  const base = autoMaxBase ?? before;
  const step = Math.max(LEAST_STEP, major);
  let max = before;
  if (maxV > base) {
    w.autoMaxBase = base;
    max = Math.ceil((maxV * ROOM) / (2 * step)) * 2 * step;
  } else if (autoMaxBase !== undefined) {
    max = base;
    delete w.autoMaxBase;
  }
  if (max === before) return false;
  w.max = max;
  if (redFrom !== null) w.redFrom = usualRed(max, step);
  return max > before;
}
