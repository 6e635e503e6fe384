// The media library's files: bringing them in, their thumbnails and their sound as a picture.
import type { Clip, MediaItem } from '../model/types';

/** A sound file's peaks in 0..1. */
export interface Wave {
  waveform: ArrayLike<number>;
  /** Peaks per second. */
  rate: number;
}

/** With an id the file comes under it even when the library has it already; null when it was refused. */
async function importPath(_path: string, _id?: string): Promise<MediaItem | null> {
  // not built yet
  return null;
}

/** The picture of a clip's block as an address, "" for none. */
function clipThumb(_clip: Clip, media: MediaItem): string {
  // not built yet
  return media.thumb ?? '';
}

/** Sets the item's `waveform`, or leaves it when the file has no sound. */
async function loadWaveform(_media: MediaItem): Promise<void> {
  // not built yet
}

/** The peaks of any sound file once they are loaded. */
function pathWave(_path: string): Wave | null {
  // not built yet
  return null;
}

async function loadPathWave(_path: string): Promise<Wave | null> {
  // not built yet
  return null;
}

export const Media = { importPath, clipThumb, loadWaveform, pathWave, loadPathWave };
