// Gives clips other files to play, which take long to make.
import { wasCancelled } from '../base/failure';
import { U } from '../base/u';
import { S } from '../model/s';
import type { Clip, MediaType } from '../model/types';
import { Playback } from '../playback/playback';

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

/** These clips, wherever they are by the time of the call. */
export function stillThere(clips: Clip[]): () => Clip[] {
  const ids = new Set(clips.map(({ id }) => id));
  return () => [...S.everyClip()].filter(({ id }) => ids.has(id));
}

/** Which part of which file a clip plays, as a text to compare. */
const played = ({ mediaId, in: from, duration, speed, reversed, reverse, stabilized, stab }: Clip): string =>
  JSON.stringify([mediaId, from, duration, speed, reversed, reverse, stabilized, stab]);

/** Leaves alone whatever else was changed on the clip while the file was made. */
function adopt(clip: Clip, { mediaId, in: from, reversed, reverse, stabilized, stab, audio }: Clip): void {
  Object.assign(clip, { mediaId, in: from, reversed, reverse, stabilized, stab });
  const { denoisePath, denoiseOff } = audio;
  if (clip.audio.denoise) Object.assign(clip.audio, { denoisePath, denoiseOff });
}

/**
 * The slow `change` works on copies of the clips, one after the other. At the end the clips play what their copies
 * do, in one undo step; one for which `change` rejects stays as it was. Does nothing when the user cancels, nor to a
 * project that was opened meanwhile. `clips` is asked anew each time: the user goes on editing.
 */
export async function replay(
  clips: () => Clip[],
  change: (copy: Clip, i: number) => Promise<void>,
  onError: (error: unknown) => void,
): Promise<{ done: number; failed: number }> {
  const { project } = S;
  const made = new Map<string, { from: string; copy: Clip }>();
  const failed = new Set<string>();
  /** One that was trimmed while its file was made comes a second time. */
  const isDone = (clip: Clip): boolean => failed.has(clip.id) || made.get(clip.id)?.from === played(clip);

  for (let all = clips(), i = 0; (i = all.findIndex((clip) => !isDone(clip))) >= 0; all = clips()) {
    const clip = all[i];
    const [from, copy] = [played(clip), U.deepClone(clip)];
    try {
      await change(copy, i);
      made.set(clip.id, { from, copy });
    } catch (error) {
      if (wasCancelled(error)) return { done: 0, failed: 0 };
      failed.add(clip.id);
      onError(error);
    }
    if (S.project !== project) return { done: 0, failed: failed.size };
  }

  const whole = clips().filter(({ id }) => !failed.has(id));
  const changed = whole.filter((clip) => played(made.get(clip.id)!.copy) !== played(clip));
  if (changed.length > 0) {
    S.beginChange();
    for (const clip of changed) adopt(clip, made.get(clip.id)!.copy);
    S.commitAfter();
    for (const { id } of changed) Playback.invalidateClip(id);
  }
  return { done: whole.length, failed: failed.size };
}
