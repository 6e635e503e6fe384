// Makes the film.
import { cancel } from './cancel';
import { _kawalkiKopii, _kopiaKlipu, _videoMediaInRange, _zakresKlipu } from './copies';
import {
  _clearSnapshots,
  _frameUsesBgRemove,
  _prepareFrame,
  _snapshot,
  _touchDecoders,
  _trimDecoders,
  getFrame,
} from './frames';
import { _missingInRange } from './missing';
import {
  _closeSeq,
  _mediaTylkoSeq,
  _preOpenSeq,
  _seqFrame,
  _seqOff,
  _seqSrcPath,
  _seqStaty,
  _seqUsable,
} from './seq-path';
import { _straznik } from './stage-limit';
import { state } from './state';

export const Exporter = Object.assign(state, {
  cancel,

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
