// Computes what a plugin widget shows. It draws nothing and remembers nothing: preview and film are the same.
import { getPath } from '../../model/paths';
import { _los, _szum, behave } from './behaviours';
import { build } from './build';
import { _dopasuj, setPath } from './fields';
import { shiftTimes } from './instance';
import { _bakeKf } from './layer-copy';
import { ease, mix } from './mix';
import { markers, sounds } from './moments';
import { _item, cond, events, source } from './sources';
import { _odKiedy } from './states';
import { fmtTime, format } from './texts';
import { invTime, timeMap } from './time-map';
import { mapValue } from './value-map';
import { _obrazMedia, coerce, params } from './values';

export const PWEngine = {
  timeMap,
  invTime,
  coerce,
  _obrazMedia,
  params,
  getPath,
  setPath,
  _dopasuj,
  ease,
  mix,
  fmtTime,
  format,
  mapValue,

  build,
  source,
  cond,
  _odKiedy,
  behave,
  events,
  _item,
  _bakeKf,
  _szum,
  _los,
  sounds,
  markers,
  shiftTimes,
};
