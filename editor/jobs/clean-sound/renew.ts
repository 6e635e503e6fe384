// Makes the file with a clip's sound without noise anew, in the background of what the user does.
import { deepClone } from '../../base/values/deep-clone';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { adopt, played } from '../played';
import { denoiseClip } from './file';

/** Also those inside compound clips. */
export const cleanClips = (): Clip[] => [...S.everyClip()].filter(({ audio }) => audio.denoise);

export const cleanClip = (id: string): Clip | undefined => cleanClips().find((clip) => clip.id === id);

/**
 * Makes the clip's file anew, which is no edit of the user's. Rejects when that fails; does nothing to a clip that was
 * changed meanwhile, nor while the film is exported.
 */
export async function renew(id: string, stretch?: { ss: number; t: number }): Promise<boolean> {
  const { project } = S;
  const clip = cleanClip(id);
  const media = clip && S.mediaById(clip.mediaId);
  if (!media || media.missing) return false;
  const [from, copy] = [played(clip), deepClone(clip)];
  await denoiseClip(copy, media, stretch);
  if (S.project !== project || S.isExporting()) return false;
  const present = cleanClip(id);
  if (!present || played(present) !== from || played(copy) === from) return false;
  S.keepSaved(() => adopt(present, copy));
  Playback.invalidateClip(id);
  return true;
}
