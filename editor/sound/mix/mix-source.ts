// Where the film's mix takes a clip's sound from.
import { zx } from '../../base/bridge';
import type { DenoiseMode } from '../../../common/bridge';
import type { Clip, MediaItem } from '../../model/types';
import { denoiseOff } from '../clip-sound';
import { _zakres, denoiseCovers, DN_ZAPAS, MIX_ZAPAS, srcPathFor } from './segments';

/** A WAV file that holds seconds `a` to `b` of what the clip plays, and the source second at which it begins. */
export async function _mixSource(
  clip: Clip,
  media: MediaItem,
  a: number,
  b: number,
): Promise<{ path: string; off: number }> {
  const { denoise, denoisePath, denoiseMode = 'std' } = clip.audio;
  if (denoise && denoisePath && denoiseCovers(clip, a, b) && (await zx.fileExists(denoisePath)))
    return { path: denoisePath, off: denoiseOff(clip) };
  const { path, ss } = await zx.audioSegment({
    filePath: srcPathFor(clip, media),
    ..._zakres(a, b, denoise ? DN_ZAPAS : MIX_ZAPAS),
    denoise: denoise && (denoiseMode as DenoiseMode),
    forExport: true,
  });
  return { path, off: ss };
}
