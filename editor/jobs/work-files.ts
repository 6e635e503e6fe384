// What the working files of reversed and stabilised clips hold.
import { zx } from '../base/bridge';
import { reversedFile, stabilisedFile } from '../model/clips/clip-span';
import type { Clip, WorkFileRef } from '../model/types';

/** Seconds. */
const STRETCH_MIN = 0.05;

/** Seconds of source that the clip shows. */
export const sourceLength = ({ duration, speed }: Clip): number => duration * (speed || 1);

/** What a new working file of the clip is made from, in the seconds of what it plays now. */
export const shownStretch = (clip: Clip): Omit<WorkFileRef, 'path'> => ({
  srcIn: clip.in,
  srcDur: Math.max(STRETCH_MIN, sourceLength(clip)),
});

/** Those of the clips that show and play nothing, because the file is gone that they play instead of their media. */
export async function filmless(clips: Iterable<Clip>): Promise<Clip[]> {
  const all = [...clips];
  const isGone = await Promise.all(
    all.map(async (clip) => {
      const file = stabilisedFile(clip) ?? reversedFile(clip);
      return !!file && !(await zx.fileExists(file.path).catch(() => true));
    }),
  );
  return all.filter((_, i) => isGone[i]);
}

/**
 * For a clip that plays something else now: its sound without noise was made from what it played before. It is made
 * anew at the end of the running job, or soon after the edit.
 */
export function renewCleanSound({ audio }: Clip): void {
  if (audio.denoise) audio.denoisePath = null;
}
