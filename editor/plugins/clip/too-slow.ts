// Leaves widgets out of the preview that hold it up again and again. Films show them all the same.
import { debounce } from '../../base/debounce';
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { Plugins } from '../plugins';
import { markSoon, memories, memoryOf } from './memory';

const SLOW_MS = 1000;
/** Seconds that pictures in a row may take, of those that take more than one. */
const MOST_SLOW = 3;
/** After which one picture is given up. */
export const LONGEST_MS = MOST_SLOW * SLOW_MS;

const settingsOf = ({ pw, duration }: Clip): string => JSON.stringify([pw, duration, Plugins.rev]);

/** Milliseconds for which settings must rest before they are tried: on its way a slider has many. */
const REST_MS = 1000;
const tryLater = debounce(() => redraw('frame'), REST_MS);

/** Until its settings change, or plugins are loaded anew. */
export function isLeftOut(clip: Clip): boolean {
  const memory = memories.get(clip.id);
  if (!memory?.leftOut || S.isExporting()) return false;
  if (memory.leftOut === settingsOf(clip)) return true;
  if (performance.now() - memory.leftOutAt < REST_MS) {
    tryLater();
    return true;
  }
  memory.leftOut = '';
  markSoon(memory);
  return false;
}

/** The latest frame with a widget took long. Only then surfaces are read, which slows them. */
let isSuspected = false;
let isWatched = false;

/** So many the browser may begin before it has shown one. */
const FRAMES_BEHIND = 3;

function watchFrame(): void {
  if (isWatched) return;
  isWatched = true;
  const begun = performance.now();
  const look = (framesLeft: number): void => {
    isSuspected = performance.now() - begun > SLOW_MS;
    isWatched = !isSuspected && framesLeft > 0;
    if (isWatched) requestAnimationFrame(() => look(framesLeft - 1));
  };
  requestAnimationFrame(() => look(FRAMES_BEHIND));
}

/** Surfaces draw later than they are told to. */
function finish(g: Ctx): void {
  if (isSuspected && !S.isExporting()) g.getImageData(0, 0, 1, 1);
}

/** Answers when the widget's picture begins. */
export function beginPicture(g: Ctx): number {
  finish(g);
  return performance.now();
}

/** `begun` as `beginPicture` has answered. */
export function endPicture(clip: Clip, g: Ctx, begun: number): void {
  if (S.isExporting()) return;
  finish(g);
  watchFrame();
  const seconds = Math.floor((performance.now() - begun) / SLOW_MS);
  const memory = memoryOf(clip.id);
  // While it is left out this stays: other settings get one picture to be quicker, not three.
  memory.slow = seconds > 0 ? memory.slow + seconds : 0;
  if (memory.slow < MOST_SLOW) return;
  Object.assign(memory, { leftOut: settingsOf(clip), leftOutAt: performance.now() });
  markSoon(memory);
}
