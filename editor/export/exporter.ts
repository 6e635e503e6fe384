// Makes the film.
import { samePath } from '../../common/file-names';
import {
  _bitrate,
  _effectiveBitrate,
  AV1_BITRATE_FACTOR,
  bitrateChoice,
  bitrateFactor,
  CRF,
  faststartFor,
  format,
  QUALITY,
  quality,
  szacunekGB,
} from './dialog/bitrate';
import { cancel } from './cancel';
import { _kawalkiKopii, _kopiaKlipu, _videoMediaInRange, _zakresKlipu } from './encoding/copies';
import { initDialog, openModal, pickDir } from './dialog/dialog';
import {
  _makeAv1Encoder,
  _makeEncoder,
  _makePosredniEncoder,
  AV1_CODECS,
  fastModeFor,
  H264_CODECS,
  posredniBitrate,
} from './encoding/encoders';
import { _outCollision, _suggestName, DEFAULT_NAME, safeName } from './dialog/film-name';
import { range, resolution } from './dialog/film-range';
import { _frameUsesBgRemove, _prepareFrame, getFrame } from './frames/frames';
import { formatLabel, torLabel } from './dialog/labels';
import { _touchDecoders, _trimDecoders } from './frames/live-decoders';
import { loadPrefs, PREFS_KEY, savePrefs } from './dialog/preferences';
import { _missingInRange } from './dialog/missing';
import {
  _closeSeq,
  _mediaTylkoSeq,
  _preOpenSeq,
  _seqFrame,
  _seqOff,
  _seqSrcPath,
  _seqStaty,
  _seqUsable,
} from './frames/seq-path';
import { _clearSnapshots, _snapshot } from './frames/snapshots';
import {
  _bladMiejsca,
  _brakMiejsca,
  _gb,
  _sprawdzMiejsce,
  brakiMiejsca,
  szacujMiejsce,
} from './dialog/space';
import { initRun, start } from './run';
import { _straznik } from './frames/stage-limit';
import { state } from './state';
import { fmtMB, updateQualityHint, updateSummary } from './dialog/summary';

export const Exporter = Object.assign(state, {
  initRun,
  start,

  initDialog,
  openModal,
  pickDir,
  cancel,
  updateSummary,
  updateQualityHint,
  fmtMB,

  PREFS_KEY,
  savePrefs,
  loadPrefs,

  DEFAULT_NAME,
  safeName,
  _samePath: samePath,
  _outCollision,
  _suggestName,
  resolution,
  range,

  CRF,
  QUALITY,
  AV1_BITRATE_FACTOR,
  format,
  formatLabel,
  bitrateFactor,
  quality,
  _bitrate,
  bitrateChoice,
  _effectiveBitrate,
  szacunekGB,
  faststartFor,

  H264_CODECS,
  AV1_CODECS,
  _makeEncoder,
  _makeAv1Encoder,
  posredniBitrate,
  _makePosredniEncoder,
  torLabel,
  fastModeFor,

  _sprawdzMiejsce,
  szacujMiejsce,
  brakiMiejsca,
  _gb,
  _brakMiejsca,
  _bladMiejsca,

  _videoMediaInRange,
  _zakresKlipu,
  _kawalkiKopii,
  _kopiaKlipu,
  _missingInRange,

  getFrame,
  _prepareFrame,
  _touchDecoders,
  _trimDecoders,
  _snapshot,
  _clearSnapshots,
  _frameUsesBgRemove,
  _straznik,

  _seqUsable,
  _mediaTylkoSeq,
  _seqSrcPath,
  _seqOff,
  _seqFrame,
  _preOpenSeq,
  _seqStaty,
  _closeSeq,
});
