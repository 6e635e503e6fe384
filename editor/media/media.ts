// The media library's files: bringing them in, their thumbnails and their sound as a picture.
import { AUDIO_EXT, DVD_EXT, IMAGE_EXT, VIDEO_EXT } from '../../common/media-endings';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import {
  clipThumb,
  _czasMiniatury,
  KLIP_MIN_LIMIT,
  _nastepnaMiniatura,
  _odrysujOsWkrotce,
} from './clip-thumbs';
import { convertBroken } from './convert-broken';
import { exportEnded } from './exporting';
import { _decodeGif, gifFrame } from './gif';
import { arrange, FEW_FILES, importDialog, importFiles, importPath, tellResult } from './import';
import { isDvd, typeOf } from './kinds';
import { init } from './own-project';
import { _is10bit, _isHdr, _needsTranscode, _SUPPORTED_CODECS } from './playable';
import { state } from './state';
import { newItem } from './read-file';
import { captureFrame, _drawThumb } from './thumbnails';
import { quickFirst } from './turns';
import { loadPathWave, loadWaveform, pathWave } from './waves';

export type { Wave } from './state';

/** The library's entry of a file, which comes in when it isn't there, or was lost and is back. */
const entryOf = async (path: string): Promise<MediaItem | null> =>
  S.media.find((item) => item.path === path && !item.missing) ?? Media.importPath(path);

export const Media = Object.assign(state, {
  VIDEO_EXT,
  DVD_EXT,
  AUDIO_EXT,
  IMAGE_EXT,
  _SUPPORTED_CODECS,
  KLIP_MIN_LIMIT,
  FEW_FILES,

  init,
  exportEnded,
  typeOf,
  isDvd,
  newItem,
  importPath,
  entryOf,
  importFiles,
  importDialog,
  convertBroken,
  quickFirst,
  arrange,
  tellResult,
  _needsTranscode,
  _is10bit,
  _isHdr,

  captureFrame,
  _drawThumb,
  clipThumb,
  _czasMiniatury,
  _nastepnaMiniatura,
  _odrysujOsWkrotce,

  loadWaveform,
  pathWave,
  loadPathWave,

  _decodeGif,
  gifFrame,
});
