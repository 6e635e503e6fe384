// Sees to it after every edit that the sounds without noise hold what their clips play.
import { redraw } from '../../base/redraw';
import { debounce } from '../../base/debounce';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _zakresKlipu, denoiseCovers } from '../../sound/mix/segments';
import { cleanClips, renew } from './renew';
import { inTurn } from './turns';

const CHECK_DELAY_MS = 400;

let isChecking = false;

const isUncovered = (clip: Clip): boolean => !clip.freeze && !denoiseCovers(clip, ..._zakresKlipu(clip));

async function makeCovering(id: string): Promise<boolean> {
  try {
    return await renew(id);
  } catch (error) {
    console.warn('odszumianie po przycięciu:', error);
    return false;
  }
}

/** Makes sounds anew that no longer hold what their clips play; answers how many. */
export async function checkDenoiseCoverage(): Promise<number> {
  // The export needs its players undisturbed, and prepares its sounds itself.
  if (isChecking || S.isExporting()) {
    checkDenoiseCoverageSoon();
    return 0;
  }
  isChecking = true;
  let made = 0;
  for (const { id } of cleanClips().filter(isUncovered)) if (await inTurn(() => makeCovering(id))) made++;
  isChecking = false;
  if (S.isExporting()) checkDenoiseCoverageSoon();
  if (made > 0) redraw('timeline');
  return made;
}

export const checkDenoiseCoverageSoon = debounce(() => void checkDenoiseCoverage(), CHECK_DELAY_MS);
