// The keyboard: combinations of keys, the commands that they run, and the user's own ones.
import { combo, latinKey, parts, safeInField } from './combo';
import { keyLabel, keyOf, label, withKey } from './labels';
import { addCustom, combosOf, load, match, removeCustom, resetCustom, save } from './own';
import { inField, run, runAlways, runRecord, typedIn } from './run';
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
  safeInField,
  parts,
  keyLabel,
  label,
  keyOf,
  withKey,
  commandById,
  match,
  combosOf,
  load,
  save,
  addCustom,
  removeCustom,
  resetCustom,
  inField,
  typedIn,
  runAlways,
  runRecord,
  run,
});
