// The sound of the film: the live mix, sound files, and what a clip's sound settings mean.
import { denoiseOff, fadeMul, gainFor, normDb } from './clip-sound';
import { playCompare } from './compare';
import { DENOISE_MODES, denoiseModeName } from './filters/denoise-modes';
import { ensureFilters, FILTERS_DEF, FX_KEYS, FX_TYPES } from './filters/filters';
import {
  applyElementFilters,
  attach,
  detach,
  ensureCtx,
  letFilmSound,
  letSound,
  peak,
  setElementGain,
  setMasterMute,
} from './graph';
import { limitBuffer } from './limiter';
import { renderMix } from './mix/mix';
import { srcPathFor } from './mix/segments';
import { state } from './state';
import { bufferToWav } from './wav';

export const AudioEng = Object.assign(state, {
  ensureCtx,
  attach,
  detach,
  applyElementFilters,
  setElementGain,
  setMasterMute,
  letFilmSound,
  letSound,
  peak,

  gainFor,
  fadeMul,
  denoiseOff,
  srcPathFor,
  DENOISE_MODES,
  denoiseModeName,
  playCompare,
  normDb,

  renderMix,
  limitBuffer,
  bufferToWav,

  FILTERS_DEF,
  FX_KEYS,
  FX_TYPES,
  ensureFilters,
});
