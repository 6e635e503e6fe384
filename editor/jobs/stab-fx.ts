// Takes the shake out of clips and makes their slow motion smooth.
import { PLYNNE_MAX_DLUGOSC } from '../../common/smooth-slow-motion';
import { smoothOf, strengthOf } from '../model/clips/clip-span';
import { showsFilm } from '../timeline/edits/groups';
import { setSmooth, smoothFps, speedChanged } from './slow-motion';
import { _file, ensureAll, reapply, suspend } from './steady-film';
import { LEVELS, setStrength } from './strength';

export const StabFx = {
  LEVELS,
  SMOOTH_MAX_SRC: PLYNNE_MAX_DLUGOSC,
  setStrength,
  setSmooth,
  speedChanged,
  suspend,
  reapply,
  ensureAll,
  smoothFps,
  strengthOf,
  smoothOf,
  _eligible: showsFilm,
  _file,
};
