// Gives clips other files to play, which take long to make.
import { wasCancelled } from '../base/failure';
import { U } from '../base/u';
import { deepClone } from '../base/values/deep-clone';
import { longJob, type Panel } from '../base/window/long-job';
import { I18N } from '../i18n/i18n';
import { Media } from '../media/media';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { Playback } from '../playback/playback';
import { renewedCleanSound } from './clean-sound/file';
import { adopt, played } from './played';

type Change = (copy: Clip) => Promise<void>;
type OnError = (error: unknown) => void;

interface Replayed {
  done: number;
  failed: number;
  /** How many of the `done` have their noise again; the user has been told. */
  noisy: number;
}

/**
 * The slow `change` works on copies of the clips, one after the other. At the end the clips play what their copies
 * do, in one undo step; one for which `change` rejects stays as it was. Does nothing when the user cancels, nor to a
 * project that was opened meanwhile.
 */
export function replay(panel: Panel, clips: Clip[], change: Change, onError: OnError): Promise<Replayed> {
  const ids = new Set(clips.map(({ id }) => id));
  return replayAll(panel, () => [...S.everyClip()].filter(({ id }) => ids.has(id)), change, onError);
}

/**
 * The same for all clips that `clips` finds, which is asked again and again: the user goes on editing. `alongside`
 * changes more in the same undo step, and answers how much.
 */
export const replayAll = (
  panel: Panel,
  clips: () => Clip[],
  change: Change,
  onError: OnError,
  alongside?: (changed: [clip: Clip, copy: Clip][]) => number,
): Promise<Replayed> =>
  longJob(panel, async ({ toClip }) => {
    const { project } = S;
    const made = new Map<string, { from: string; copy: Clip }>();
    const failed = new Set<string>();
    const noisy = new Set<string>();
    /** One that was trimmed while its file was made comes a second time. */
    const isDone = (clip: Clip): boolean => failed.has(clip.id) || made.get(clip.id)?.from === played(clip);

    for (;;) {
      if (S.project !== project) return { done: 0, failed: failed.size, noisy: 0 };
      const all = clips();
      const i = all.findIndex((clip) => !isDone(clip));
      if (i < 0) {
        if (!S.isExporting()) break;
        // All files are made; the bar would stand still.
        U.progress.done();
        await Media.exportEnded();
        continue;
      }
      const { id } = all[i];
      const [from, copy] = [played(all[i]), deepClone(all[i])];
      try {
        toClip(i, all.length);
        await change(copy);
        if (await renewedCleanSound(copy)) noisy.delete(id);
        else noisy.add(id);
        made.set(id, { from, copy });
      } catch (error) {
        if (wasCancelled(error)) return { done: 0, failed: 0, noisy: 0 };
        failed.add(id);
        onError(error);
      }
    }

    const whole = clips().filter(({ id }) => !failed.has(id));
    const changed = whole.filter((clip) => played(made.get(clip.id)!.copy) !== played(clip));
    let more = 0;
    if (changed.length > 0 || alongside) {
      const pairs = changed.map((clip): [Clip, Clip] => [clip, made.get(clip.id)!.copy]);
      more = S.edit(() => {
        const changes = alongside?.(pairs) ?? 0;
        for (const [clip, copy] of pairs) adopt(clip, copy);
        return changes;
      });
      for (const { id } of changed) Playback.invalidateClip(id);
    }
    if (noisy.size > 0) U.toast(I18N.t('audio.denoiseRestoreFailed', { n: noisy.size }), true);
    return { done: whole.length + more, failed: failed.size, noisy: noisy.size };
  });
