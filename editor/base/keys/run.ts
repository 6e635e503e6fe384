// Runs the command of a key press. Each runner answers true when the key was its own.
import { combo, safeInField } from './combo';
import { match } from './own';
import { commandById, state, type Command } from './state';

/** Whether typing goes into a field; the keyframe editor may lie in a window of its own. */
export const inField = (page: Document = document): boolean =>
  // While a drop-down list is open, its option has the focus.
  page.activeElement?.matches('input, textarea, select, option') ?? false;

const TYPED_IN =
  'textarea, select, option, input:not([type="range"], [type="checkbox"], [type="color"], [type="button"], [type="radio"])';

/** For dialogs with keys of their own: the control that needs them for what is being typed. */
export function typedIn(page: Document = document): HTMLElement | null {
  const control = page.activeElement as HTMLElement | null;
  return control?.matches(TYPED_IN) ? control : null;
}

/** Whether Ctrl+Z takes back what is typed there. Elsewhere the browser would change the field that was typed in before. */
export const undoesTyping = (): boolean => document.activeElement?.matches(':read-write') ?? false;

/** What the key press stands for, wherever the focus is. */
export const commandOf = (press: KeyboardEvent): Command | undefined =>
  commandById(match(combo(press) ?? '') ?? '');

function take(press: KeyboardEvent, { run, repeats }: Command): true {
  press.stopPropagation();
  if ((press.repeat && !repeats) || run() !== false) press.preventDefault();
  return true;
}

/** Commands that work everywhere. */
export function runAlways(press: KeyboardEvent): boolean {
  const command = commandOf(press);
  if (!command?.always) return false;
  return (safeInField(combo(press)!) || !inField(press.view?.document)) && take(press, command);
}

/** A running recording can always be stopped; in a text field none begins. */
export function runRecord(press: KeyboardEvent): boolean {
  const command = commandOf(press);
  if (!command?.record) return false;
  return (!inField() || state.isRecording(command.record)) && take(press, command);
}

export function run(press: KeyboardEvent): boolean {
  const command = commandOf(press);
  return !!command && !command.always && !command.record && take(press, command);
}
