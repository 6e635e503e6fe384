// Gives clips other files to play, which take long to make.
import { wasCancelled } from '../base/failure';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import type { Clip, MediaType } from '../model/types';
import { Playback } from '../playback/playback';
import { renewedCleanSound } from './clean-sound/file';
import { adopt, played } from './played';

const mediaType = (clip: Clip): MediaType | undefined => S.mediaById(clip.mediaId)?.type;

/** Whether a film or sound of its own runs in the clip. */
export function playsMedia(clip: Clip): boolean {
  const isPlayed = mediaType(clip) === 'video' || mediaType(clip) === 'audio';
  return isPlayed && !S.isCompound(clip) && clip.type !== 'text' && !clip.freeze;
}

export const showsFilm = (clip: Clip): boolean =>
  playsMedia(clip) && mediaType(clip) === 'video' && !clip.audioOnly;

/** What a command of the properties panel works on: the selected clips that are `fit`, else the panel's own. */
export function fitClips(clip: Clip, fit: (clip: Clip) => boolean): Clip[] {
  const selected = S.selectedClips()
    .map((entry) => entry.clip)
    .filter(fit);
  return selected.length > 0 ? selected : [clip].filter(fit);
}

/**
 * The slow `change` works on copies of the clips, one after the other. At the end the clips play what their copies
 * do, in one undo step; one for which `change` rejects stays as it was. Does nothing when the user cancels, nor to a
 * project that was opened meanwhile. `done` is 0 when the user has been told that some have their noise again.
 */
export async function replay(
  clips: Clip[],
  change: (copy: Clip, i: number) => Promise<void>,
  onError: (error: unknown) => void,
): Promise<{ done: number; failed: number }> {
  const { project } = S;
  const ids = clips.map(({ id }) => id);
  const made = new Map<string, { from: string; copy: Clip }>();
  const failed = new Set<string>();
  const noisy = new Set<string>();
  /** One that was trimmed while its file was made comes a second time. */
  const nextClip = (): Clip | undefined =>
    ids
      .filter((id) => !failed.has(id))
      .flatMap((id) => S.findClip(id)?.clip ?? [])
      .find((clip) => made.get(clip.id)?.from !== played(clip));

  for (let clip = nextClip(); clip; clip = nextClip()) {
    const { id } = clip;
    const [from, copy] = [played(clip), U.deepClone(clip)];
    try {
      await change(copy, ids.indexOf(id));
      if (await renewedCleanSound(copy)) noisy.delete(id);
      else noisy.add(id);
      made.set(id, { from, copy });
    } catch (error) {
      if (wasCancelled(error)) return { done: 0, failed: 0 };
      failed.add(id);
      onError(error);
    }
    if (S.project !== project) return { done: 0, failed: failed.size };
  }

  const present = [...made].filter(([id]) => !failed.has(id) && S.findClip(id));
  const changed = present.filter(([, { from, copy }]) => played(copy) !== from);
  if (changed.length > 0) {
    S.beginChange();
    for (const [id, { copy }] of changed) adopt(S.findClip(id)!.clip, copy);
    S.commitAfter();
    for (const [id] of changed) Playback.invalidateClip(id);
  }
  if (noisy.size === 0) return { done: present.length, failed: failed.size };
  U.toast(I18N.t('audio.denoiseRestoreFailed', { n: noisy.size }), true);
  return { done: 0, failed: failed.size };
}
