// The thumbnail creator: makes the picture that stands for the film on video sites.
import { _u, FORMATS, isVertical } from './document/format';
import { add, copySel, deleteSel, duplicateSel, pasteClip } from './document/elements';
import { _restore, _snap, checkpoint, redo, undo } from './document/history';
import { grabFrame, loadImage, pasteImageBlob } from './document/pictures';
import { setFormat } from './document/switch-format';
import { _bbox, _hit } from './drawing/boxes';
import { draw } from './drawing/draw';
import { state } from './state';
import { applyTemplate, colorsOf } from './templates/apply';
import { TEMPLATES } from './templates/list';
import { handleKey } from './window/keys';
import { _dataUrlBytes, save } from './window/save';
import { init, isOpen, open, showTab } from './window/window';

export const Thumb = Object.assign(state, {
  FORMATS,
  TEMPLATES,
  init,
  open,
  isOpen,
  showTab,
  handleKey,
  setFormat,
  isVertical,
  _u,
  grabFrame,
  loadImage,
  pasteImageBlob,
  add,
  copySel,
  deleteSel,
  duplicateSel,
  pasteClip,
  checkpoint,
  undo,
  redo,
  _snap,
  _restore,
  draw,
  _bbox,
  _hit,
  applyTemplate,
  colorsOf,
  save,
  _dataUrlBytes,
});
