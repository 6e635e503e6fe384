// What the editor tells the user: in the program's notice, and in its own window, where that isn't seen.
import { U } from '../../base/u';
import { state } from '../state';
import { part } from './parts';

const SHOWN_MS = 2600;
let clearing: ReturnType<typeof setTimeout> | undefined;

export function _status(text: string): void {
  clearTimeout(clearing);
  part('kfeStatus').textContent = text;
}

export function say(text: string): void {
  U.toast(text);
  if (!state._child) return;
  _status(text);
  clearing = setTimeout(_status, SHOWN_MS, '');
}
