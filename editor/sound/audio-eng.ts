// The sound of the film: the live mix, sound files, and what a clip's sound settings mean.
import { _buildChain, _buildFilterNodes, _connectChain, _teardownChain } from './filters/chain';
import { denoiseOff, fadeMul, filtersActive, gainFor, normDb } from './clip-sound';
import { playCompare } from './compare';
import { _fxDeess } from './filters/de-esser';
import { DENOISE_MODES, denoiseModeName } from './filters/denoise-modes';
import { ensureFilters, FILTERS_DEF, filtKey, FX_KEYS, FX_TYPES, hasFilters, hasFx } from './filters/filters';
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
import { _analysisSource, TARGET_MEAN, TARGET_PEAK } from './loudness';
import { renderMix } from './mix/mix';
import { _collectAudioJobs } from './mix/mix-jobs';
import { _mixSource } from './mix/mix-source';
import { _impulse } from './filters/reverb';
import { _zakres, _zakresKlipu, denoiseCovers, srcPathFor } from './mix/segments';
import { state } from './state';
import { bufferToWav } from './wav';
import { _fxStage } from './filters/voice-effects';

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
  denoiseCovers,
  srcPathFor,
  _zakresKlipu,
  _zakres,
  DENOISE_MODES,
  denoiseModeName,
  playCompare,
  normDb,
  TARGET_PEAK,
  TARGET_MEAN,
  _analysisSource,

  renderMix,
  _collectAudioJobs,
  _mixSource,
  limitBuffer,
  bufferToWav,
  FILTERS_DEF,
  FX_KEYS,
  FX_TYPES,
  ensureFilters,
  hasFilters,
  hasFx,
  filtersActive,
  filtKey,

  _buildChain,
  _buildFilterNodes,
  _connectChain,
  _teardownChain,
  _fxStage,
  _fxDeess,
  _impulse,
});
