// The sequential decoder of films.
import { _dzieci } from './boxes';
import { _hevcCodec, _nal } from './codecs';
import { _parseMoof } from './moof';
import { _parseMoov } from './moov';
import { Mp4Parser } from './mp4-parser';
import { Source } from './source';
import {
  _teraz,
  countFailure,
  dostepny,
  KOLEJKA_MAX,
  LIMIT_MS,
  NA_PRZOD,
  state,
  TLO_MS,
  zbierzZdarzenia,
  zdarz,
  zeruj,
} from './state';

/** Gives a film's frames in order without seeking, for who needs them all: the export above all. */
export const SeqDec = Object.assign(state, {
  NA_PRZOD,
  KOLEJKA_MAX,
  TLO_MS,
  LIMIT_MS,
  dostepny,
  zeruj,
  zdarz,
  zbierzZdarzenia,
  countFailure,
  _teraz,
  Mp4Parser,
  _dzieci,
  _parseMoov,
  _parseMoof,
  _hevcCodec,
  _nal,
  Source,
});
