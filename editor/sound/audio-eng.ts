// The sound of the film: the live mix, sound files, and what a clip's sound settings mean.
import { denoiseOff, fadeMul, filtersActive, gainFor } from './clip-sound';
import { applyElementFilters, attach, detach, ensureCtx, peak, setElementGain, setMasterMute } from './graph';
import { state } from './state';
import { bufferToWav } from './wav';

export const AudioEng = Object.assign(state, {
  ensureCtx,
  attach,
  detach,
  applyElementFilters,
  setElementGain,
  setMasterMute,
  peak,

  gainFor,
  fadeMul,
  filtersActive,
  denoiseOff,

  bufferToWav,
});
