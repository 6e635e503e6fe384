// Lines up clips that several cameras recorded at the same event, by its sound.
import { _wspolne, bestLag, PEWNOSC_OK } from './best-lag';
import { _dzwiek, _zrodlo, MAX_S, POWODY, PRZED_S } from './clip-sound';
import { _fft } from './fft';
import { NCC_OK, RATE } from './match';
import { _koliduje, _naWolnaSciezke, _towarzysze } from './moving';
import { ENV_HZ, onsets } from './onsets';
import { state } from './state';
import { PEWNOSC_MIN, syncSelected } from './sync-selected';
import { verify } from './verify';

export const AudioSync = Object.assign(state, {
  RATE,
  ENV_HZ,
  PRZED_S,
  MAX_S,
  PEWNOSC_OK,
  PEWNOSC_MIN,
  NCC_OK,
  POWODY,

  syncSelected,
  onsets,
  _fft,
  bestLag,
  _wspolne,
  verify,
  _zrodlo,
  _dzwiek,
  _towarzysze,
  _koliduje,
  _naWolnaSciezke,
});
