// What is written on a key, in the language of the interface.
import { I18N, type TextKey } from '../../i18n/i18n';
import { parts } from './combo';
import { match } from './own';
import { commandById, state } from './state';

const NAMES: Record<string, TextKey> = {
  Ctrl: 'kbd.ctrl',
  Alt: 'kbd.alt',
  Shift: 'kbd.shift',
  Space: 'kbd.space',
  Delete: 'kbd.del',
  Backspace: 'kbd.backspace',
  Home: 'kbd.home',
  End: 'kbd.end',
  PageUp: 'kbd.pageUp',
  PageDown: 'kbd.pageDown',
  Insert: 'kbd.insert',
  Enter: 'kbd.enter',
};
const SIGNS: Record<string, string> = { Escape: 'Esc', '-': '−' };

/** Of one part of a combination. */
export const keyLabel = (part: string): string =>
  Object.hasOwn(NAMES, part) ? I18N.t(NAMES[part]) : Object.hasOwn(SIGNS, part) ? SIGNS[part] : part;

export const label = (combination: string): string => parts(combination).map(keyLabel).join('+');

/** The key that menus name beside a command: the user's own one before the default; empty without any. */
export function keyOf(id: string): string {
  const combinations = [...(state.custom.get(id) ?? []), ...(commandById(id)?.def ?? [])];
  // An own one may have become the default of another command.
  const present = combinations.find((combination) => match(combination) === id);
  return present ? label(present) : '';
}

/** "Undo (Ctrl+Z)": texts are written with the command's default key, and shown with the present one. */
export function withKey(text: string, id: string): string {
  const written = label(commandById(id)?.def[0] ?? '');
  const present = keyOf(id);
  if (present === written) return text;
  return text.replace(/\(([^()]+)\)/g, (brackets, key: string) =>
    key.toLowerCase() === written.toLowerCase() ? `(${present})` : brackets,
  );
}
