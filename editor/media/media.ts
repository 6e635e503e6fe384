// The media library's files: bringing them in, their thumbnails and their sound as a picture.
import { AUDIO_EXT, DVD_EXT, IMAGE_EXT, VIDEO_EXT } from '../../common/media-endings';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { clipThumb } from './clip-thumbs';
import { convertBroken } from './convert-broken';
import { beforeEdit, exportEnded } from './exporting';
import { arrange, FEW_FILES, importDialog, importFiles, importPath, tellResult } from './import';
import { typeOf } from './kinds';
import { init } from './own-project';
import { state } from './state';
import { newItem } from './read-file';
import { quickFirst } from './turns';
import { loadPathWave, loadWaveform, pathWave } from './waves';

/** The library's entry of a file, which comes in when it isn't there, or was lost and is back. */
const entryOf = async (path: string): Promise<MediaItem | null> =>
  S.media.find((item) => item.path === path && !item.missing) ?? Media.importPath(path);

export const Media = Object.assign(state, {
  VIDEO_EXT,
  DVD_EXT,
  AUDIO_EXT,
  IMAGE_EXT,
  FEW_FILES,

  init,
  exportEnded,
  beforeEdit,
  typeOf,
  newItem,
  importPath,
  entryOf,
  importFiles,
  importDialog,
  convertBroken,
  quickFirst,
  arrange,
  tellResult,

  clipThumb,
  loadWaveform,
  pathWave,
  loadPathWave,
});
