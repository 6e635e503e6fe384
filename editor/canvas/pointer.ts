// Who takes the mouse on the picture: pointing modes before handles, and these before the clips.
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { byId, takeTyped } from '../base/window/elements';
import { setTitle } from '../base/window/tooltips';
import { I18N } from '../i18n/i18n';
import { shownTime } from '../playback/shown-time';
import { overlays } from '../preview/kinds';
import { Preview } from '../preview/preview';
import { hitTest } from './boxes/hits';
import { HANDLES } from './gizmo/drags';
import { _drawGizmo } from './gizmo/draw';
import { handleAt } from './gizmo/handles';
import { panFrom } from './gizmo/pan';
import { onWheel } from './gizmo/wheel';
import { type Grip, onPutAway, ownHandles } from './kinds';
import { pressObject } from './moving/move';
import { _kfDragPoint } from './path/drag-key';
import { _kfBarClick, buttonTitle } from './path/key-bar';
import { _kfNearPath, barHit, keyHit } from './path/key-hits';
import { exitModes, fadeHint, modeAt } from './picking/mode';
import { state } from './state';
import type { Point, Press } from './types';
import { closeTextEdit } from './typing/close';
import { keepTyping, typeInto } from './typing/typing';
import { _mousePos } from './view';

const MIDDLE_BUTTON = 1;

function gripUnder(point: Point, time: number): Grip | null {
  for (const { gripAt } of ownHandles) {
    const grip = gripAt(point, time);
    if (grip) return grip;
  }
  const button = barHit(point, time);
  if (button) {
    const { id, clip } = button;
    return { cursor: 'pointer', title: buttonTitle(id, clip), take: () => _kfBarClick(id, clip) };
  }
  const handle = handleAt(point, time);
  if (handle) {
    const { cursor, take } = HANDLES[handle.kind];
    return { cursor, take: (press) => take(press, handle.hit) };
  }
  const key = keyHit(point, time);
  if (!key) return null;
  const { clip, t } = key;
  return {
    cursor: 'grab',
    title: 'preview.kfPointTip',
    key: t,
    take: (press) => _kfDragPoint(press, clip, t),
  };
}

/** Motion paths stand out while the mouse is near. */
function showNear(isNear: boolean, key: number | null): void {
  if (state._kfNear === isNear && state._kfHot === key) return;
  Object.assign(state, { _kfNear: isNear, _kfHot: key });
  redraw('frame');
}

function onMove(event: PointerEvent): void {
  const time = shownTime();
  const mode = modeAt(time);
  if (event.buttons !== 0 && !mode?.isTool) return;
  if (mode) {
    fadeHint(event);
    setTitle(Preview.canvas, '');
    Preview.canvas.style.cursor = mode.hover(event);
    return;
  }
  const point = _mousePos(event);
  const grip = gripUnder(point, time);
  showNear(grip?.title !== undefined || _kfNearPath(point, time), grip?.key ?? null);
  setTitle(Preview.canvas, grip?.title ? I18N.t(grip.title) : '');
  Preview.canvas.style.cursor = grip?.cursor ?? (hitTest(time, point.x, point.y) ? 'move' : 'default');
}

function onPress(press: Press): void {
  const time = shownTime();
  // As long as the user types there are no handles to press.
  const grip = gripUnder(_mousePos(press), time);
  closeTextEdit();
  // In the panel: the press may move the playhead, or what the value belongs to.
  takeTyped();
  if (press.button === MIDDLE_BUTTON) return panFrom(press);
  const mode = modeAt(time);
  if (mode) {
    if (press.button === 0 || !mode.isTool) mode.press(press);
    return;
  }
  // Keys are for the first button alone.
  if (grip && (press.button === 0 || !grip.title)) grip.take(press);
  else pressObject(press);
}

function onDoubleClick(event: MouseEvent): void {
  const time = shownTime();
  if (modeAt(time)?.isTool) return;
  const { x, y } = _mousePos(event);
  const clip = hitTest(time, x, y)?.clip;
  if (clip?.type !== 'text') return;
  typeInto(clip);
}

function onRightClick(event: MouseEvent): void {
  if (!modeAt(shownTime())?.isTool) return;
  event.preventDefault();
  exitModes();
  for (const listener of onPutAway) listener();
  U.toast(I18N.t('preview.pickCancelled'));
}

export function initGizmo(): void {
  const { canvas } = Preview;
  overlays.push(_drawGizmo);
  canvas.addEventListener('pointermove', onMove);
  canvas.addEventListener('pointerleave', ({ buttons }) => {
    fadeHint(null);
    if (buttons === 0) showNear(false, null);
  });
  canvas.addEventListener('pointerdown', (press) => {
    // The browser's own use of the middle button.
    if (press.button === MIDDLE_BUTTON) press.preventDefault();
    onPress(press);
  });
  canvas.addEventListener('dblclick', onDoubleClick);
  window.addEventListener('mousedown', keepTyping, true);
  canvas.addEventListener('contextmenu', onRightClick);
  byId('pickHintClose').addEventListener('click', exitModes);
  canvas.addEventListener('wheel', onWheel, { passive: false });
}
