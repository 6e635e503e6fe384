// The import's own undo: the project hears of nothing before the frames are written.
import { type ImportSource, state, view } from './state';

const MOST_STEPS = 40;

/** Keeps all as it is now, for the step that follows. */
export function remember(): ImportSource[] {
  const before = structuredClone(state._zr);
  state._hist.push(before);
  if (state._hist.length > MOST_STEPS) state._hist.shift();
  return before;
}

/** A change that can be undone. */
export function step(change: () => void): void {
  remember();
  change();
  view.rysuj();
}

export function cofnij(): void {
  const before = state._hist.pop();
  if (!before) return;
  Object.assign(state, { _zr: before, _zazn: new Set(), _pod: null });
  view.rysuj();
}
