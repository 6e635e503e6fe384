// Several clips as one: making, wrapping and taking apart.
import { activeChildren, toAbs } from '../../model/clips/compound';
import { _scaleLocalTimes, explode } from './explode';
import { convertSelected, createFromSelection, wrapAsClip } from './nest';

export const Compound = {
  convertSelected,
  createFromSelection,
  wrapAsClip,
  explode,
  _scaleLocalTimes,
  activeChildren,
  toAbs,
};
