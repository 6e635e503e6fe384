// The keys of the editor.
import { Keys } from '../../base/keys/keys';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { copySel, paste } from '../operations/clipboard';
import { deleteSel, setEase, toggleKey } from '../operations/keys';
import { fit, jumpKey, seekLocal, zoom } from '../operations/navigate';
import { selectAll } from '../operations/selection';
import { moveSelFrames } from '../operations/timing';
import { editedClip, state } from '../state';
import { close } from '../window/close';
import { releaseHeld, whileHeld } from './held';

type Commands = Record<string, () => unknown>;

const ONCE: Commands = {
  'Ctrl+A': selectAll,
  'Ctrl+C': copySel,
  'Ctrl+V': paste,
  Space: Playback.toggle,
  Home: () => seekLocal(0),
  End: () => seekLocal(editedClip()!.duration),
  K: toggleKey,
  'Shift+K': toggleKey,
  '0': fit,
};
KF.EASES.forEach((ease, i) => (ONCE[i + 1] = () => setEase(ease)));

const REPEATED: Commands = {
  'Ctrl+Z': S.undo,
  'Ctrl+Y': S.redo,
  'Ctrl+Shift+Z': S.redo,
  '+': () => zoom(0.5),
  '=': () => zoom(0.5),
  '-': () => zoom(2),
  _: () => zoom(2),
};
/** One undo step for each press, however long. */
const HELD: Commands = {};
for (const [arrow, way] of [
  ['←', -1],
  ['→', 1],
] as const) {
  REPEATED[arrow] = () => Playback.stepFrame(way);
  REPEATED[`Shift+${arrow}`] = () => Playback.stepFrame(10 * way);
  for (const control of ['Ctrl+', 'Ctrl+Shift+']) REPEATED[control + arrow] = () => jumpKey(way);
  HELD[`Alt+${arrow}`] = () => moveSelFrames(way);
  HELD[`Alt+Shift+${arrow}`] = () => moveSelFrames(10 * way);
}

/** What is typed belongs to the keys and the moment that are chosen: before others are chosen the field is left. */
export const leaveField = (): void => typedIn()?.blur();

const typedIn = (): HTMLElement | null => Keys.typedIn(state._box.ownerDocument);

/** True when the key was the editor's own. */
export function handleKey(press: KeyboardEvent): boolean {
  if (state.clipId === null || typedIn()) return false;
  if (!press.repeat) releaseHeld();
  const pressed = Keys.combo(press) ?? '';
  const find = (commands: Commands) => (Object.hasOwn(commands, pressed) ? commands[pressed] : null);
  const held = find(HELD);
  const repeated = find(REPEATED);
  const once = /(Delete|Backspace)$/.test(pressed) ? deleteSel : find(ONCE);
  if (held) whileHeld(press, held);
  else if (repeated) repeated();
  else if (once && !press.repeat) once();
  return !!(held ?? repeated ?? once);
}

export function handleEsc(): void {
  const field = typedIn();
  if (state._cancelDrag) state._cancelDrag();
  else if (field) field.blur();
  else close();
}
