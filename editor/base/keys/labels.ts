// What is written on a key, in the language of the interface.
import { I18N, type TextKey } from '../../i18n/i18n';
import { parts } from './combo';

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
