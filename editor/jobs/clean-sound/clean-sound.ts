// Clips without the noise in their sound.
import { checkDenoiseCoverage, checkDenoiseCoverageSoon } from './coverage';
import { denoiseClip } from './file';
import { ensureDenoised } from './restore';
import { setDenoise } from './switch';

export const CleanSound = {
  setDenoise,
  denoiseClip,
  ensureDenoised,
  checkDenoiseCoverage,
  checkDenoiseCoverageSoon,
};
