// Moves the editor between the program's window and one of its own.
import { Keys } from '../../base/keys/keys';
import { redraw } from '../../base/redraw';
import { settings } from '../../base/settings/settings';
import { U } from '../../base/u';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { I18N } from '../../i18n/i18n';
import { handleEsc, handleKey } from '../input/keys';
import { state } from '../state';
import { startLoop } from '../view/live';
import { render } from '../view/render';
import { close } from './close';
import { _forgetChild, openWindow } from './own-window';
import { _applyPos } from './place';

const DETACHED = 'zx-kfe-detached';

/** Where the user had it last. */
export const wasDetached = (): boolean => settings.getItem(DETACHED) === '1';

function _childKey(press: KeyboardEvent): void {
  if (Keys.runAlways(press) || state._box.inert) return;
  if (press.key === 'Escape') handleEsc();
  else if (!handleKey(press)) return;
  press.preventDefault();
}

export function detach(): boolean {
  if (state._child || state.clipId === null) return false;
  const child = openWindow();
  if (!child) {
    U.toast(I18N.t('kfe.detachFail'), true);
    return false;
  }
  state._cancelDrag?.();
  closeDialog('kfModal');
  state._child = child;
  child.document.body.append(state._box);
  _applyPos();
  child.document.addEventListener('keydown', _childKey);
  child.addEventListener('resize', () => redraw('keyframes'));
  // Closed by the user or the system; the next time the editor opens there again.
  child.addEventListener('pagehide', () => {
    if (state._child === child) close();
  });
  settings.setItem(DETACHED, '1');
  render();
  startLoop();
  child.focus();
  return true;
}

export function showDialog(): void {
  openDialog('kfModal');
  _applyPos();
  render();
  startLoop();
}

export function attach(): boolean {
  if (!state._child) return false;
  _forgetChild();
  settings.setItem(DETACHED, '0');
  showDialog();
  return true;
}
