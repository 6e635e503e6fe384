// Gives clips other files to play, which take long to make.
import { wasCancelled } from '../base/failure';
import { U } from '../base/u';
import { deepClone } from '../base/values/deep-clone';
import { longJob, type Panel } from '../base/window/long-job';
import { I18N } from '../i18n/i18n';
import { askAgain } from '../media/ask-again';
import { Media } from '../media/media';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { Playback } from '../playback/playback';
import type { Pieces } from '../timeline/placing/pieces';
import { renewedCleanSound } from './clean-sound/file';
import { adopt, changed, played, type Change } from './played';

interface Replayed {
  done: number;
  failed: number;
  /** How many of the `done` have their noise again; the user has been told. */
  noisy: number;
}

interface Options {
  /** Changes more in the same undo step, and answers how much. */
  alongside?(changes: [clip: Clip, copy: Clip][]): number;
  /** It belongs to an edit that is made already, and is undone and redone with that. */
  isLate?: boolean;
}

/**
 * The slow `change` works on copies of the clips, one after the other. At the end the clips play what their copies
 * do, in one undo step; one for which `change` rejects stays as it was. Does nothing when the user cancels, nor to a
 * project that was opened meanwhile.
 *
 * `clips` is asked again and again, since the user goes on editing: the pieces of a clip that is cut meanwhile share its
 * file, and count as one.
 */
export const replay = (
  panel: Panel,
  clips: Pieces,
  change: (copy: Clip) => Promise<void>,
  onError: (error: unknown) => void,
  { alongside, isLate = false }: Options = {},
): Promise<Replayed> =>
  longJob(panel, async ({ signal, toClip }) => {
    const { project } = S;
    const made: (Change & { id: string })[] = [];
    const failed = new Set<string>();
    const noisy = new Set<string>();
    const copyIn = (changes: Change[], clip: Clip): Clip | undefined =>
      changes.map((one) => changed(one, clip)).find((copy) => copy !== null);
    /** One that has become longer while its file was made comes a second time. */
    const copyFor = ([clip, id]: [Clip, string]): Clip | undefined =>
      copyIn(
        made.filter((one) => one.id === id),
        clip,
      );

    for (;;) {
      if (S.project !== project) return { done: 0, failed: failed.size, noisy: 0 };
      const all = clips();
      const next = [...all].find((piece) => !failed.has(piece[1]) && !copyFor(piece));
      if (!next) {
        if (!S.isExporting()) break;
        // All files are made; the bar would stand still.
        U.progress.done();
        await Media.exportEnded();
        continue;
      }
      const [clip, id] = next;
      const ids = [...new Set(all.values())];
      const from = deepClone(clip);
      try {
        toClip(ids.indexOf(id), ids.length);
        const copy = await askAgain(signal, async () => {
          const changing = deepClone(from);
          await change(changing);
          return changing;
        });
        if (await renewedCleanSound(copy)) noisy.delete(id);
        else noisy.add(id);
        made.push({ id, from, copy });
      } catch (error) {
        if (wasCancelled(error)) return { done: 0, failed: 0, noisy: 0 };
        failed.add(id);
        onError(error);
      }
    }

    const whole = [...clips()].filter(([, id]) => !failed.has(id));
    const changes = whole
      .map((piece): [Clip, Clip] => [piece[0], copyFor(piece)!])
      .filter(([clip, copy]) => played(copy) !== played(clip));
    let more = 0;
    if (isLate)
      S.amend(
        made.map(({ from }) => JSON.stringify(from.stab)),
        (clip) => {
          const copy = copyIn(made, clip);
          if (copy) adopt(clip, copy);
        },
      );
    else if (changes.length > 0 || alongside)
      more = S.edit(() => {
        const n = alongside?.(changes) ?? 0;
        for (const [clip, copy] of changes) adopt(clip, copy);
        return n;
      });
    for (const [{ id }] of changes) Playback.invalidateClip(id);
    if (noisy.size > 0) U.toast(I18N.t('audio.denoiseRestoreFailed', { n: noisy.size }), true);
    return { done: new Set(whole.map(([, id]) => id)).size + more, failed: failed.size, noisy: noisy.size };
  });
