// Clips without the noise in their sound.
import { checkDenoiseCoverageSoon } from './coverage';
import { ensureDenoised } from './restore';
import { setDenoise } from './switch';

export const CleanSound = { setDenoise, ensureDenoised, checkDenoiseCoverageSoon };
