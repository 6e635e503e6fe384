// Who gets a key press: open windows before the timeline, text fields before its commands.
import { zx } from '../../base/bridge';
import { enterDialog, openModal } from '../../base/window/dialogs/dialogs';
import { safeInField } from '../../base/keys/combo';
import { Keys } from '../../base/keys/keys';
import { finishHand } from '../../base/window/hand';
import { Canvas } from '../../canvas/canvas';
import { KfEditor } from '../../keyframes/kf-editor';
import { Library } from '../../library/library';
import { PWFrames } from '../../plugins/frames/pw-frames';
import { Thumb } from '../../thumbnail/thumbnail';
import { Tracker } from '../../tracking/tracker';

function take(press: KeyboardEvent): void {
  press.preventDefault();
  press.stopPropagation();
}

/** Escape leaves what is under way, and closes no dialog but the media viewer. */
function leave(press: KeyboardEvent): void {
  if (KfEditor.capturesMainKeys()) {
    take(press);
    KfEditor.handleEsc();
    return;
  }
  if (PWFrames.otwarte()) {
    take(press);
    PWFrames.handleKey(press);
    return;
  }
  if (Library.isPreviewOpen()) {
    take(press);
    Library.closePreview();
    return;
  }
  if (document.activeElement !== document.body) (document.activeElement as HTMLElement | null)?.blur();
  Tracker.cancel();
  Canvas.exitModes();
}

/** Not for the text in which the user is typing. */
const isUndo = (press: KeyboardEvent): boolean =>
  !Keys.undoesTyping() && /^(un|re)do$/.test(Keys.commandOf(press)?.id ?? '');

/** Where nothing is typed, the focused control keeps only the keys that it uses itself. */
function isSpare(press: KeyboardEvent): boolean {
  const field = Keys.typedIn();
  if (field && !field.matches('select')) return false;
  const keys = Keys.combo(press) ?? '';
  // A closed list opens by all other keys.
  return safeInField(keys) || (field !== null && /^(Home|End)$/.test(keys));
}

function onKey(press: KeyboardEvent): void {
  if (Keys.runAlways(press)) return;
  if (press.key === 'Escape') return leave(press);
  if (Library.isPreviewOpen()) {
    if (Library.previewKey(press)) take(press);
    return;
  }
  if (Keys.runRecord(press)) return;
  if (KfEditor.capturesMainKeys()) {
    if (KfEditor.handleKey(press)) take(press);
    return;
  }
  if (openModal()?.id === 'pwFramesModal') {
    if (PWFrames.handleKey(press)) take(press);
  } else if (openModal()?.id === 'thumbModal') {
    if (Thumb.handleKey(press)) take(press);
  } else if (openModal()) {
    if (press.key === 'Enter') enterDialog(press);
    if (isUndo(press)) take(press);
  } else if (!Keys.inField()) Keys.run(press);
  else if (isUndo(press) || isSpare(press)) {
    // What is chosen from an open list is for the film as it was when the list was opened.
    if (document.activeElement?.matches('option')) return take(press);
    // A slider may be in the middle of its undo step.
    finishHand();
    Keys.run(press);
  }
}

const BESIDE =
  '#topbar, #ribbon, #leftPanel, #rightPanel, .preview-bar, .tl-toolbar, #trackHeaders, #thumbModal, #pwFramesModal';

/**
 * What was used with the mouse beside the timeline doesn't keep the keys to itself: the next one would draw a frame
 * around it, as if Delete were meant for a file of the library and not for the selected clip.
 */
function releaseKeys({ detail }: Event & { detail?: number }): void {
  const control = document.activeElement as HTMLElement | null;
  // An open drop-down list needs them; soon its option has the focus.
  if (!control?.closest(BESIDE) || control.matches(':is(:open, option)')) return;
  // A list that the mouse has closed may look as if a key had led there. The keyboard's clicks count 0.
  const isClicked = Boolean(detail) && control.matches('select');
  if (isClicked || !control.matches(':focus-visible')) control.blur();
}

/** The system-wide recording keys. */
function _recordKey(kind: 'screen' | 'voice'): void {
  Keys.commandById(kind === 'screen' ? 'recScreen' : 'recVoice')?.run();
}

export function wireShortcuts(): void {
  for (const use of ['change', 'click', 'dragend']) document.addEventListener(use, releaseKeys);
  document.addEventListener('keydown', onKey);
  zx.on('recordShortcut', _recordKey);
}
