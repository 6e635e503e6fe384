// Brings back the sounds without noise of an opened project.
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { longJob, type Bar } from '../../base/window/long-job';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { filmless, renewCleanSound } from '../work-files';
import { checkDenoiseCoverageSoon } from './coverage';
import { giveNoiseBack } from './file';
import { cleanClip, cleanClips, renew } from './renew';
import { inTurn } from './turns';

/** Asks for the same file again: the host then keeps it, or makes another when the source has changed. */
async function keep({ id, audio: { denoiseOff = 0, denoiseLen } }: Clip): Promise<void> {
  try {
    await renew(id, denoiseLen ? { ss: denoiseOff, t: denoiseLen } : undefined);
  } catch {
    // The clip goes on playing the file that it has.
  }
}

/** False when that failed, and the clip is heard with its noise from now on. */
async function restore(id: string): Promise<boolean> {
  let failed = false;
  try {
    if (await renew(id)) return true;
  } catch (error) {
    console.warn('odtwarzanie odszumienia:', error);
    failed = true;
  }
  const media = S.mediaById(cleanClip(id)?.mediaId ?? null);
  // Its drive may have fallen silent only now.
  const isLater = media && (media.missing || !failed || !(await zx.fileExists(media.path)));
  const clip = cleanClip(id);
  if (clip && isLater) {
    // Its sound comes later: once the film is there again, the export has ended, or the user has trimmed the clip.
    checkDenoiseCoverageSoon();
  } else if (clip) giveNoiseBack(clip.audio);
  return !failed;
}

/** After its reversed and stabilised films are back. The temporary folder may have been cleaned. */
export async function ensureDenoised(): Promise<void> {
  const gone: string[] = [];
  const clips = cleanClips();
  const waiting = new Set(await filmless(clips));
  for (const clip of clips) {
    // Its sound comes once its film is there again.
    if (waiting.has(clip)) continue;
    const { denoisePath } = clip.audio;
    if (denoisePath && (await zx.fileExists(denoisePath).catch(() => false))) await keep(clip);
    else {
      gone.push(clip.id);
      // It is heard with its noise until then, and pieces that the user cuts off it get sounds of their own.
      S.keepSaved(() => renewCleanSound(clip));
      // After an undo too the sound is then made anew.
      S.replaceInHistory(`"denoisePath":${JSON.stringify(denoisePath)}`, '"denoisePath":null');
    }
  }
  const n = gone.length;
  if (n === 0) return;
  // The notice that files are missing stays.
  if (!S.media.some(({ missing }) => missing)) U.toast(I18N.t('audio.denoiseRestoring', { n }));
  let failed = 0;
  const restoreAll = async ({ toClip }: Bar): Promise<void> => {
    for (const [i, id] of gone.entries()) {
      toClip(i, n);
      if (!(await restore(id))) failed++;
    }
  };
  const title = I18N.t('progress.denoiseRestore');
  await inTurn(() => longJob({ title, host: 'sound', noCancel: true }, restoreAll));
  if (failed > 0) U.toast(I18N.t('audio.denoiseRestoreFailed', { n: failed }), true);
}
