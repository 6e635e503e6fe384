// Edits on the picture: clips are selected, moved, scaled and turned where they are seen.
import { ROT_MAX, ROT_MIN } from '../model/prop-access';
import { _clipBox } from './boxes/clip-box';
import { _aabb } from './boxes/geometry';
import { _hitsAt, _pickAt, hitTest } from './boxes/hits';
import { _png, _ustawZrodla, copyFrame } from './copy-frame';
import { _drawGizmo, _outlineBox } from './gizmo/draw';
import { handleAt, handlesOf } from './gizmo/handles';
import { _grupaRuchu, _przesunGrupe, _zasiejKlatki } from './moving/group';
import { _snapCandidates, _snapMove } from './moving/snap';
import { _kfDragPoint } from './path/drag-key';
import { _drawKfPath } from './path/draw-path';
import { _kfBar, _kfBarClick, kfTogglePos } from './path/key-bar';
import { _kfNearPath } from './path/key-hits';
import { _kfBarState, _posTimes } from './path/key-times';
import { _motionPath } from './path/motion-path';
import { _maskGeom, _maskToSource } from './masks/geometry';
import { _maskHit } from './masks/gizmo';
import { startMaskEdit } from './masks/edit';
import { startMaskPaint } from './masks/brush';
import { startColorPick } from './picking/colour-pick';
import { exitModes } from './picking/mode';
import { startRectPick } from './picking/rect-pick';
import { initGizmo } from './pointer';
import { state } from './state';
import { closeTextEdit } from './typing/close';
import { _textEditToDrag } from './typing/to-drag';
import { _layoutTextEdit, editTextInline, typeInto } from './typing/typing';
import { _mousePos } from './view';

export const Canvas = Object.assign(state, {
  initGizmo,
  ROT_MIN,
  ROT_MAX,

  _clipBox,
  _aabb,
  _hitsAt,
  hitTest,
  _pickAt,
  _mousePos,

  _drawGizmo,
  _outlineBox,
  handlesOf,
  handleAt,

  _grupaRuchu,
  _zasiejKlatki,
  _przesunGrupe,
  _snapCandidates,
  _snapMove,

  _posTimes,
  _motionPath,
  _kfBar,
  _kfBarState,
  _kfBarClick,
  _kfDragPoint,
  _kfNearPath,
  _drawKfPath,
  kfTogglePos,

  startColorPick,
  startRectPick,
  startMaskPaint,
  startMaskEdit,
  exitModes,
  _maskGeom,
  _maskToSource,
  _maskHit,
  editTextInline,
  typeInto,
  closeTextEdit,
  _layoutTextEdit,
  _textEditToDrag,

  copyFrame,
  _ustawZrodla,
  _png,
});
