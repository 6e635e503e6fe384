// Clips that move together, and the clips that a command works on.
import { U } from '../../base/u';
import { uid } from '../../base/values/numbers';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip, ClipEntry, MediaType } from '../../model/types';
import { Playback } from '../../playback/playback';
import { straddles } from '../placing/overlap';

const allClips = (): ClipEntry[] =>
  S.project.tracks.flatMap((track) => track.clips.map((clip) => ({ clip, track })));

/** Also those on locked tracks. */
export const _groupMembers = (groupId: string | undefined): ClipEntry[] =>
  groupId ? allClips().filter(({ clip }) => clip.groupId === groupId) : [];

/** What runs on with the film. Texts, shapes, backgrounds and logos only lie over it or behind it. */
export const isFilm = ({ clip, track }: ClipEntry): boolean =>
  track.type !== 'text' && clip.type !== 'bg' && !clip._logo;

const mediaType = (clip: Clip): MediaType | undefined => S.mediaById(clip.mediaId)?.type;

/** Whether a film or sound of its own runs in the clip. */
export function playsMedia(clip: Clip): boolean {
  const isPlayed = mediaType(clip) === 'video' || mediaType(clip) === 'audio';
  return isPlayed && !S.isCompound(clip) && clip.type !== 'text' && !clip.freeze;
}

export const showsFilm = (clip: Clip): boolean =>
  playsMedia(clip) && mediaType(clip) === 'video' && !clip.audioOnly;

/** Commands on the selection leave locked tracks alone. */
export const unlockedSelection = (): ClipEntry[] => S.selectedClips().filter(({ track }) => !track.locked);

/** For a command that finds nothing to work on: what is selected is locked, else the hint counts, if there is one. */
export function sayWhyNot(hint?: TextKey): void {
  const isLocked = S.selectedClips().length > 0 && unlockedSelection().length === 0;
  const reason = isLocked ? 'tl.trackLocked' : hint;
  if (reason) U.toast(I18N.t(reason));
}

/**
 * What the editing commands work on: the selected clips, or without a selection the film under the playhead. Texts,
 * shapes, backgrounds and logos must be selected.
 */
export function _targets(): ClipEntry[] {
  if (S.selectedClips().length > 0) return unlockedSelection();
  const time = Playback.editTime();
  return allClips().filter((entry) => !entry.track.locked && isFilm(entry) && straddles(entry.clip, time, 0));
}

/**
 * What a command of the properties panel works on: the selected clips that are `fit`, else the panel's own. Locked tracks
 * are left alone.
 */
export function fitClips(clip: Clip, fit: (clip: Clip) => boolean): Clip[] {
  const selected = unlockedSelection()
    .map((entry) => entry.clip)
    .filter(fit);
  if (selected.length > 0) return selected;
  return S.findClip(clip.id)?.track.locked ? [] : [clip].filter(fit);
}

export function groupSelected(): void {
  const selected = S.selectedClips();
  if (selected.length < 2) return U.toast(I18N.t('tl.selectAtLeast2'));
  const groupId = uid();
  S.edit(() => {
    for (const { clip } of selected) clip.groupId = groupId;
  });
  U.toast(`${I18N.t('tl.groupedCount', { n: selected.length })} — ${I18N.t('tl.moveTogetherHint')}`);
}

/** Whole groups dissolve, even when only one of their clips is selected. */
export function ungroupSelected(): void {
  const groups = new Set(S.selectedClips().flatMap(({ clip }) => clip.groupId || []));
  if (groups.size === 0) return U.toast(I18N.t('tl.notGrouped'));
  S.edit(() => {
    for (const { clip } of allClips()) if (clip.groupId && groups.has(clip.groupId)) delete clip.groupId;
  });
  U.toast(I18N.t('tl.ungrouped'));
}
