// The keys of the frame editor.
import { Keys } from '../../../base/keys/keys';
import { S } from '../../../model/s';
import { _ctx, _klatki, _stany } from '../context';
import { powiel, przenies, usun } from '../edits';
import { overlay } from '../overlay';
import { _wybierz, state, view, wybierzStan } from '../state';

/**
 * Resets the beginning as well, so the animation doesn't continue from the time that passed while
 * it stood still.
 */
export function togglePlay(): void {
  state._play = !state._play;
  state._t0 = performance.now();
  view._rysuj();
}

const frameCount = (): number => {
  const ctx = _ctx();
  return ctx ? _klatki(ctx, state._stan).klatki.length : 0;
};

/**
 * Stops the animation, so that the chosen frame stays in view. The upper end is limited here and
 * the lower one in `_wybierz`; with no frames, -1 becomes 0 there.
 */
function goTo(j: number): void {
  state._play = false;
  _wybierz(Math.min(j, frameCount() - 1));
}

function move(way: number): void {
  const to = state._sel + way;
  // At either end the press does nothing; frames don't go round to the other side.
  if (to >= 0 && to < frameCount()) przenies(state._sel, to);
}

function goToState(way: number): void {
  const ctx = _ctx();
  const names = ctx ? _stany(ctx).map(({ value }) => value) : [];
  // Beyond the first or last state the index finds undefined, and the state stays as it is.
  const next = names[names.indexOf(state._stan) + way];
  if (next !== undefined) wybierzStan(next);
}

const remove = (): void => usun(state._sel);

/**
 * The names must be spelled as `Keys.combo` gives them, arrows included.
 */
const COMMANDS: Record<string, () => void> = {
  'Ctrl+Z': S.undo,
  'Ctrl+Y': S.redo,
  'Ctrl+Shift+Z': S.redo,
  'Ctrl+D': () => powiel(state._sel),
  Delete: remove,
  Backspace: remove,
  Space: togglePlay,
  'Alt+←': () => move(-1),
  'Alt+→': () => move(1),
  '←': () => goTo(state._sel - 1),
  '→': () => goTo(state._sel + 1),
  '↑': () => goToState(-1),
  '↓': () => goToState(1),
};

/**
 * Escape closes one layer at a time: the import if it is open, and then only when `mayClose`
 * agrees, otherwise the editor.
 */
async function closeUppermost(close: () => void): Promise<void> {
  if (!overlay.otwarte()) close();
  else if (await overlay.mayClose()) overlay.zamknij();
}

/** True when the press was for this window. */
export function handleKey(press: KeyboardEvent, close: () => void): boolean {
  // Stands before the check for typing, so that Escape counts even while a field has the focus.
  if (press.key === 'Escape') {
    void closeUppermost(close);
    return true;
  }
  if (Keys.typedIn()) return false;
  // While the import is open it gets the keys, so that Delete, for example, doesn't remove a frame
  // lying under it.
  if (overlay.otwarte()) return overlay.handleKey(press);
  const pressed = Keys.combo(press) ?? '';
  // Only own entries count, so an inherited name such as "toString" is never taken for a command.
  if (!Object.hasOwn(COMMANDS, pressed)) return false;
  COMMANDS[pressed]();
  return true;
}
