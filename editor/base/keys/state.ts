// The keyboard commands, and which combination runs which.
import type { TextKey } from '../../i18n/i18n';

export interface Command {
  /** The user's own combinations are stored under it. */
  id: string;
  desc: TextKey;
  def: string[];
  /** What answers false leaves the key to the page. */
  run: () => unknown;
  /** Goes on while the key is held; everything else happens once for each press. */
  repeats?: boolean;
  /** Also works in text fields and over open dialogs. */
  always?: boolean;
  /** In a text field its key only stops a running recording. */
  record?: Recording;
}

/** What the mouse does, or a key that no command stands for. */
export interface Gesture {
  id: string;
  desc: TextKey;
  /** Sequences of combinations and of words for the mouse. */
  show: (string | { word: TextKey })[][];
}

export type Recording = 'voice' | 'screen';
export type ShortcutEntry = Command | Gesture;

export interface ShortcutGroup {
  cap: TextKey;
  items: ShortcutEntry[];
}

export const state = {
  STORAGE_KEY: 'zx-shortcuts',
  /** Most own combinations for each command. */
  MAX_CUSTOM: 3,
  /** Escape cancels, Tab walks through fields, the others never reach the window. */
  RESERVED: ['Escape', 'Ctrl+Shift+L', 'Ctrl+Shift+R', 'Tab', 'Shift+Tab', 'Alt+F4'],
  /** In the order of the shortcuts window. */
  GROUPS: [] as ShortcutGroup[],
  byId: new Map<string, ShortcutEntry>(),
  /** The user's own combinations by the command's id. */
  custom: new Map<string, string[]>(),
  /** The command's id by the combination. */
  commands: new Map<string, string>(),
  isRecording: (_kind: Recording): boolean => false,
};

export function commandById(id: string): Command | undefined {
  const entry = state.byId.get(id);
  return entry && 'run' in entry ? entry : undefined;
}
