// What the speedometer offers to the rest of the program by name.
import { pchip } from '../../base/values/monotone-curve';
import { radius } from './dial/dial';
import { drawGauge } from './dial/draw-gauge';
import { _nice } from './dial/scale';
import { applyStyle, STYLE_ICO, STYLES } from './dial/styles';
import { _propsSpeedo } from './panel/panel';
import * as reading from './reading/reading';
import { _regionCtx } from './region/context';
import { _dragBox, _regionHitBox } from './region/handles';
import { jumpKey, keyHere, regionKeyLocalTimes, removeKeyAtLocal, setAnimated } from './region/keys';
import { _liveRead } from './region/live';
import { drawOverlay } from './region/overlay';
import { pickRegion, setRegion } from './region/pick';
import { _geom, canvasToSource, sourceToCanvas } from './region/place';
import { _applyRegion, _keyIndexAt, _markDirty, _span, isAnimated, KEY_TOL, regionAt } from './region/region';
import { _scheduleReread } from './region/reread';
import { _autoScale } from './values/auto-scale';
import { _sameVariant, _targetAt, _variant } from './values/film-clips';
import { _clean, _sample, _smooth } from './values/readings';
import { manualValue, valueAt } from './values/value-at';

/**
 * The keys are the imported names themselves, so renaming one of these functions also renames it
 * for whoever calls it from here. The values are copied once, when this module is evaluated: an
 * export reassigned later would still be the old one here, and a constant from a module that a
 * circular import has left unevaluated would throw. The exports of reading are spread last, so one
 * that shares a name with an entry above would silently replace it. A new export there turns up
 * here by itself, while the other modules need a line each.
 */
export const speedoOperations = {
  STYLES,
  STYLE_ICO,
  applyStyle,
  drawGauge,
  radius,
  _nice,
  _propsSpeedo,

  valueAt,
  manualValue,
  pchip,
  _targetAt,
  _variant,
  _sameVariant,
  _sample,
  _smooth,
  _clean,
  _autoScale,

  KEY_TOL,
  _geom,
  canvasToSource,
  sourceToCanvas,
  pickRegion,
  setRegion,
  regionAt,
  isAnimated,
  _keyIndexAt,
  _span,
  _markDirty,
  _applyRegion,
  setAnimated,
  keyHere,
  regionKeyLocalTimes,
  jumpKey,
  removeKeyAtLocal,
  _scheduleReread,
  _regionCtx,
  _regionHitBox,
  _dragBox,
  _liveRead,
  drawOverlay,

  ...reading,
};
