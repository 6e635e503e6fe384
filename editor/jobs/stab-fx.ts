// Takes the shake out of clips and makes their slow motion smooth.
import { PLYNNE_MAX_DLUGOSC } from '../../common/smooth-slow-motion';
import { showsFilm } from './replay';
import { _smoothRun, setSmooth, smoothFps, speedChanged } from './slow-motion';
import { _applyClip, _file, _restoreClip, ensureAll, reapply, suspend } from './steady-film';
import { levelName, LEVELS, setStrength } from './strength';
import { smoothOf, strengthOf } from './work-files';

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
