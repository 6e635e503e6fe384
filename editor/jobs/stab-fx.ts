// Takes the shake out of clips and makes their slow motion smooth.
import { PLYNNE_MAX_DLUGOSC } from '../../common/smooth-slow-motion';
import { smoothOf, strengthOf } from '../model/clips/clip-span';
import { showsFilm } from '../timeline/edits/groups';
import { _smoothRun, setSmooth, smoothFps, speedChanged } from './slow-motion';
import { _applyClip, _file, _restoreClip, ensureAll, reapply, suspend } from './steady-film';
import { levelName, LEVELS, setStrength } from './strength';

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
  levelName,
  _eligible: showsFilm,
  _applyClip,
  _restoreClip,
  _file,
  _smoothRun,
};
