// The properties panel: shows and changes all that the selected clips can be.
import { onRedraw, redrawSoon } from '../base/redraw';
import { finishHand } from '../base/window/hand';
import { _kwant, _liczbaZTekstu, _odwrocFormat, _wpisanaWartosc } from '../base/window/typed-number';
import { _edytowalnaWartosc } from '../base/window/typed-value';
import { onDrag } from '../canvas/kinds';
import { Media } from '../media/media';
import { S } from '../model/s';
import { Playback } from '../playback/playback';
import { titles } from '../timeline/kinds';
import { _convertSection } from './convert';
import { editText } from './edit-text';
import { _elementInfo } from './element-info';
import { _headline } from './headline';
import { _color, _colorOpt, _fmtColor } from './kit/colour';
import { _hideTip, _hint, _showTip } from './kit/hint';
import { refreshControls, refreshMoving } from './kit/refresh';
import { _NO_MIRROR_DEEP, _NO_MIRROR_TOP, _runSet } from './kit/run-set';
import { _applyCollapsed, _section, _toggleSection } from './kit/section';
import { _sectionColor } from './kit/section-colour';
import { _btnRow, _check, _fmtBtn, _select } from './kit/simple';
import { _slider } from './kit/slider';
import { _clipKind, _siblings } from './kit/subject';
import { _przywrocMiejsce, _topW, _zapamietajMiejsce } from './place';
import { render } from './render';
import { state } from './state';
import { _setSpeed } from './tabs/set-speed';

function init(): void {
  onRedraw('panel', render);
  // What was typed or picked belongs to the clips that were selected until now.
  S.on('selection', finishHand);
  S.on('project', finishHand);
  S.on('change', refreshControls);
  Playback.onMove.push(refreshMoving);
  onDrag.push(refreshControls);
  titles.edit = editText;
  // Some of its lists offer what is in the library.
  Media.onImport.push(() => redrawSoon('panel'));
}

export const Properties = Object.assign(state, {
  init,
  render,
  editText,
  _elementInfo,
  _headline,
  _convertSection,
  _topW,
  _zapamietajMiejsce,
  _przywrocMiejsce,

  _section,
  _toggleSection,
  _applyCollapsed,
  _sectionColor,
  _hint,
  _showTip,
  _hideTip,
  _slider,
  _check,
  _select,
  _color,
  _colorOpt,
  _fmtBtn,
  _fmtColor,
  _btnRow,
  _edytowalnaWartosc,
  _wpisanaWartosc,
  _odwrocFormat,
  _liczbaZTekstu,
  _kwant,

  _NO_MIRROR_TOP,
  _NO_MIRROR_DEEP,
  _clipKind,
  _siblings,
  _runSet,
  _setSpeed,
});
