// Encodes a screen recording by the hardware, at a constant frame rate.
import { _wyslijPaczke } from './delivery';
import { suchaProba } from './dry-test';
import { UDZIALY_BITRATE, WARIANTY, wspierany } from './ladder';
import { _docelowo, _dopelnij, _tik, _wyslij, TICK_MS } from './pump';
import { _petla } from './reader';
import { przerwij, start, stop, wynik } from './recording';
import { state } from './state';

export type { CaptureVariant, DryCapture } from './dry-test';
export type { RecordedFilm } from './recording';
export type { TrackCounts } from './track-frames';

export const ScreenEnc = Object.assign(state, {
  TICK_MS,
  WARIANTY,
  UDZIALY_BITRATE,
  wspierany,
  start,
  stop,
  wynik,
  przerwij,
  suchaProba,

  _tik,
  _dopelnij,
  _docelowo,
  _wyslij,
  _wyslijPaczke,
  _petla,
});
