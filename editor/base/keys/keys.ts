// The keyboard: combinations of keys, the commands that they run, and the user's own ones.
import { combo, latinKey, parts } from './combo';
import { keyLabel, keyOf, label, withKey } from './labels';
import { addCustom, load, removeCustom, resetCustom } from './own';
import { commandOf, inField, run, runAlways, runRecord, typedIn, undoesTyping } from './run';
import { commandById, state, type Recording, type ShortcutGroup } from './state';

export type { Command, Gesture, ShortcutEntry, ShortcutGroup } from './state';

function init(groups: ShortcutGroup[], isRecording: (kind: Recording) => boolean): void {
  state.GROUPS = groups;
  state.byId = new Map(groups.flatMap(({ items }) => items.map((entry) => [entry.id, entry])));
  state.isRecording = isRecording;
  load();
}

export const Keys = Object.assign(state, {
  init,
  latinKey,
  combo,
  parts,
  keyLabel,
  label,
  keyOf,
  withKey,
  commandById,
  commandOf,
  addCustom,
  removeCustom,
  resetCustom,
  inField,
  typedIn,
  undoesTyping,
  runAlways,
  runRecord,
  run,
});
