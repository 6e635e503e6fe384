// Several clips as one: making, wrapping and taking apart.
import { explode } from './explode';
import { convertSelected, createFromSelection, wrapAsClip } from './nest';

export const Compound = {
  convertSelected,
  createFromSelection,
  wrapAsClip,
  explode,
};
