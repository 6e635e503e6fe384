// Ends the typing in a title; its words stay, as one undo step.
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import { hidden } from '../../preview/kinds';
import { state } from '../state';

export function closeTextEdit(): void {
  const edit = state._textEdit;
  if (!edit) return;
  // First: the browser takes the focus from a field that goes.
  state._textEdit = null;
  hidden.movesOf = '';
  cancelAnimationFrame(edit.raf);
  edit.ta.remove();
  S.endGesture();
  redraw('frame');
}
