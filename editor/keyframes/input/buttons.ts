// The buttons of the editor.
import { S } from '../../model/s';
import type { Ease } from '../../model/types';
import { Playback } from '../../playback/playback';
import { copySel, paste } from '../operations/clipboard';
import { clearProp, deleteSel, keyAll, setEase, toggleKey } from '../operations/keys';
import { fit, jumpKey, zoom } from '../operations/navigate';
import { clearSel, selectAll } from '../operations/selection';
import { distributeSel, moveSelFrames, reverseSel, scaleSel, snapSel } from '../operations/timing';
import { state } from '../state';
import { propertyOf } from '../view/parts';
import { close } from '../window/close';
import { attach, detach } from '../window/dock';
import { takePercent } from './fields';

const COMMANDS: Record<string, (button: HTMLElement) => unknown> = {
  close,
  dock: () => (state._child ? attach() : detach()),
  prevKey: () => jumpKey(-1),
  nextKey: () => jumpKey(1),
  prevFrame: () => Playback.stepFrame(-1),
  nextFrame: () => Playback.stepFrame(1),
  play: Playback.toggle,
  keyAll,
  selectAll,
  zoomIn: () => zoom(0.5),
  zoomOut: () => zoom(2),
  fit,
  undo: S.undo,
  redo: S.redo,
  toggle: (button) => toggleKey(propertyOf(button)),
  clear: (button) => clearProp(propertyOf(button)!),
  deselect: clearSel,
  ease: (button) => setEase(button.dataset.ease as Ease),
  move: (button) => moveSelFrames(Number(button.dataset.frames)),
  reverse: reverseSel,
  distribute: distributeSel,
  snapSel,
  stretch: () => scaleSel(takePercent()),
  copy: copySel,
  paste,
  delete: deleteSel,
};

export function wireButtons(): void {
  state._box.addEventListener('click', ({ target }) => {
    const button = (target as Element).closest<HTMLElement>('[data-kfe]');
    if (button) COMMANDS[button.dataset.kfe!](button);
  });
}
