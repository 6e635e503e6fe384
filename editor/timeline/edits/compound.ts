// Several clips as one: making, wrapping and taking apart.
import { scaleTimes } from '../../model/clips/clip-times';
import { activeChildren, toAbs } from '../../model/clips/compound';
import { explode } from './explode';
import { convertSelected, createFromSelection, wrapAsClip } from './nest';

export const Compound = {
  convertSelected,
  createFromSelection,
  wrapAsClip,
  explode,
  _scaleLocalTimes: scaleTimes,
  activeChildren,
  toAbs,
};
