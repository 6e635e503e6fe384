// The keys of the thumbnail creator: while its window is open none of them reaches the timeline.
import { Keys } from '../../base/keys/keys';
import { changed } from '../changed';
import { _twins, copySel, deleteSel, duplicateSel, pasteClip } from '../document/elements';
import { redo, touch, undo } from '../document/history';
import { state } from '../state';

const ARROWS: Record<string, [x: number, y: number]> = {
  arrowleft: [-1, 0],
  arrowright: [1, 0],
  arrowup: [0, -1],
  arrowdown: [0, 1],
};

function nudge([x, y]: [number, number], step: number): boolean {
  const element = state.elements[state.sel];
  if (!element) return false;
  touch(`nudge:${state.sel}`);
  for (const one of _twins(element)) {
    one.x += x * step;
    one.y += y * step;
  }
  changed();
  return true;
}

const done = (action: () => unknown): true => {
  action();
  return true;
};

/** False leaves the key to the browser: a picture on the system's clipboard then arrives as a paste. */
export function handleKey(press: KeyboardEvent): boolean {
  if (Keys.undoesTyping()) return false;
  const key = Keys.latinKey(press).toLowerCase();
  const isCommand = press.ctrlKey || press.metaKey;
  if (isCommand && key === 'z') return done(press.shiftKey ? redo : undo);
  if (isCommand && key === 'y') return done(redo);
  if (Keys.typedIn()) return false;
  if (isCommand) {
    if (key === 'c') return done(copySel);
    if (key === 'x') return done(() => copySel() && deleteSel());
    if (key === 'v') return pasteClip();
    if (key === 'd') return done(duplicateSel);
  }
  if (key === 'delete' || key === 'backspace') return done(deleteSel);
  return Object.hasOwn(ARROWS, key) && nudge(ARROWS[key], press.shiftKey ? 10 : 1);
}
