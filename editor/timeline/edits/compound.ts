// Several clips as one: making, wrapping and taking apart.
import { activeChildren, toAbs } from '../../model/clips/compound';
import { _scaleLocalTimes, explode } from './explode';
import { createFromSelection, wrapAsClip } from './nest';

export const Compound = {
  createFromSelection,
  wrapAsClip,
  explode,
  _scaleLocalTimes,
  activeChildren,
  toAbs,
};
