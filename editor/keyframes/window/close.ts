// Closes the editor.
import { redraw } from '../../base/redraw';
import { closeDialog } from '../../base/window/dialogs/dialogs';
import { state } from '../state';
import { stopLoop } from '../view/live';
import { _forgetChild } from './own-window';

export function close(): void {
  state._cancelDrag?.();
  _forgetChild();
  closeDialog('kfModal');
  stopLoop();
  state.clipId = null;
  state.sel = [];
  redraw('panel', 'timeline');
}
