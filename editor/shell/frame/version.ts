// The program's version on the top bar, with a counter of the edits made in it.
import { zx } from '../../base/bridge';
import { byId } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';
import { S } from '../../model/s';
import { state } from '../state';

const VERSION_KEY = 'zx-ver';
const COUNTER_KEY = 'zx-rev';
const HIGHLIGHT_MS = 350;

const numbersOf = (version: string): number[] => version.split('.').map((part) => parseInt(part, 10) || 0);

/** "0.7.10" is newer than "0.7.9", and everything is newer than "". */
export function _isNewer(a: string, b: string): boolean {
  if (!b) return true;
  const [left, right] = [numbersOf(a), numbersOf(b)];
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0);
    if (difference !== 0) return difference > 0;
  }
  return false;
}

function _renderVersion(): void {
  byId('appVersion').textContent = `v${state.version} · #${state._rev}`;
}

function countEdit(): void {
  state._rev++;
  settings.setItem(COUNTER_KEY, String(state._rev));
  _renderVersion();
  const label = byId('appVersion');
  label.classList.add('on');
  clearTimeout(state._verT);
  state._verT = setTimeout(() => label.classList.remove('on'), HIGHLIGHT_MS);
}

export function initVersion(): void {
  state.version = zx.version || state.version;
  if (_isNewer(state.version, settings.getItem(VERSION_KEY) ?? '')) settings.setItem(COUNTER_KEY, '0');
  state._rev = parseInt(settings.getItem(COUNTER_KEY) ?? '', 10) || 0;
  settings.setItem(VERSION_KEY, state.version);
  _renderVersion();
  S.on('change', countEdit);
}
