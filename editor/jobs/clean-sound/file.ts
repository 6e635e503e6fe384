// The file with a clip's sound without noise, which the host makes from what the clip plays.
import type { DenoiseMode, SoundSegment } from '../../../common/media-records';
import { zx } from '../../base/bridge';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip, ClipAudio, MediaItem } from '../../model/types';
import { _zakres, _zakresKlipu, DN_ZAPAS, srcPathFor } from '../../sound/mix/segments';

/** For a copy of a clip. Without a `stretch` the file holds what the clip plays, and a little more. */
export async function denoiseClip(
  copy: Clip,
  media: MediaItem,
  stretch = _zakres(..._zakresKlipu(copy), DN_ZAPAS),
): Promise<SoundSegment> {
  const denoise = (copy.audio.denoiseMode || 'std') as DenoiseMode;
  const segment = await zx.audioSegment({ filePath: srcPathFor(copy, media), ...stretch, denoise });
  Object.assign(copy.audio, { denoisePath: segment.path, denoiseOff: segment.ss, denoiseLen: segment.t });
  // The clip then shows its wave at once.
  void Media.loadPathWave(segment.path);
  return segment;
}

/** At the end of a job that changed what the copy plays. False when it failed: the clip is heard with its noise then. */
export async function renewedCleanSound(copy: Clip): Promise<boolean> {
  if (!copy.audio.denoise || copy.audio.denoisePath) return true;
  try {
    await denoiseClip(copy, S.mediaById(copy.mediaId)!);
    return true;
  } catch (error) {
    console.warn('odszumianie:', error);
    return false;
  }
}

/** Its files stay in the host's cache. */
export function giveNoiseBack(audio: ClipAudio): void {
  Object.assign(audio, { denoise: false, denoisePath: null });
  delete audio.denoiseOff;
  delete audio.denoiseLen;
}
