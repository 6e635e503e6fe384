// A press in the field of a title that moves away drags the title.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { moveFrom } from '../moving/move';
import { state } from '../state';
import { closeTextEdit } from './close';

/** Pixels of the screen. */
const TEXT_EDIT_DRAG_PX = 4;

export function watchPress(press: PointerEvent, clip: Clip): void {
  if (press.button !== 0) return;
  const watching = new AbortController();
  const { signal } = watching;
  const onMove = (event: PointerEvent): void => {
    const isOver = event.buttons === 0 || state._textEdit?.clip !== clip;
    const distance = Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY);
    if (!isOver && distance < TEXT_EDIT_DRAG_PX) return;
    watching.abort();
    if (!isOver) _textEditToDrag(clip, press);
  };
  // The drag listens at the window, so this movement is its first.
  document.addEventListener('pointermove', onMove, { signal });
  document.addEventListener('pointerup', () => watching.abort(), { signal });
}

/** What was typed becomes an undo step of its own. */
function _textEditToDrag(clip: Clip, press: PointerEvent): void {
  getSelection()?.removeAllRanges();
  closeTextEdit();
  S.select([clip.id]);
  // Without words there is nothing to be seen moving.
  if (clip.text?.content) moveFrom(press, clip);
}
