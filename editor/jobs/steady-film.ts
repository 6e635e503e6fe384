// The films that stabilised clips, and those in smooth slow motion, play instead of their own.
import { zx } from '../base/bridge';
import { reason, wasCancelled } from '../base/failure';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { reversedFile, smoothOf, stabilisedFile, strengthOf } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, MediaItem, WorkFileRef } from '../model/types';
import { renewFiles } from './renew';
import { filmless, renewCleanSound, shownStretch } from './work-files';

export type Strength = ReturnType<typeof strengthOf>;

/** What such a film has been made for. */
export interface Steadied {
  strength: Strength;
  /** Frames per second of smooth slow motion, 0 when off. */
  smooth: number;
}

const steadyFile = (
  clip: Clip,
  media: MediaItem,
  { srcIn: start, srcDur: duration }: Omit<WorkFileRef, 'path'>,
  { strength, smooth }: Steadied,
): Promise<string> => {
  const filePath = reversedFile(clip)?.path || media.path;
  return zx.stabilise({ filePath, start, duration, strength, smooth, hasAudio: media.hasAudio });
};

export async function _applyClip(clip: Clip, steadied: Steadied): Promise<void> {
  const stretch = shownStretch(clip);
  const path = await steadyFile(clip, S.mediaById(clip.mediaId)!, stretch, steadied);
  Object.assign(clip, { stabilized: true, stab: { path, ...stretch, ...steadied }, in: 0 });
  renewCleanSound(clip);
}

/** The clip plays again what its film was made from; it may be a piece of the clip that the film was made for. */
export function _restoreClip(clip: Clip): void {
  if (!clip.stabilized) return;
  clip.in += clip.stab?.srcIn ?? 0;
  Object.assign(clip, { stabilized: false, stab: null });
  renewCleanSound(clip);
}

/** For a change of what the clip plays: answers what `reapply` needs afterwards, null when there was no film. */
export function suspend(clip: Clip): Steadied | null {
  if (!clip.stabilized) return null;
  const steadied = { strength: strengthOf(clip), smooth: smoothOf(clip) };
  _restoreClip(clip);
  return steadied;
}

/** False when it failed; the user has been told, and the clip plays without. */
export async function reapply(clip: Clip, steadied: Steadied | Strength | null): Promise<boolean> {
  const wanted = typeof steadied === 'string' ? { strength: steadied, smooth: 0 } : steadied;
  if (!wanted?.strength && !wanted?.smooth) return true;
  try {
    await _applyClip(clip, wanted);
    return true;
  } catch (error) {
    if (wasCancelled(error)) throw error;
    console.warn('stabilise:', error);
    U.toast(I18N.t('stab.reapplyFailed', { msg: reason(error) }), true);
    return false;
  }
}

/** The path of what a steadied clip plays, made from that media item; the host finds a file that is there. */
export const _file = (clip: Clip, media: MediaItem): Promise<string> =>
  steadyFile(clip, media, clip.stab!, { strength: strengthOf(clip), smooth: smoothOf(clip) });

/** For an opened project, after that of `ReverseFx`. */
export async function ensureAll(): Promise<boolean> {
  const lost = await filmless([...S.everyClip()].filter(stabilisedFile));
  return lost.some(strengthOf)
    ? renewFiles('stab', 'progress.stabilize', 'stab.failed', _file)
    : renewFiles('stab', 'progress.smooth', 'smooth.failed', _file);
}
