// Clips that move together, and the clips that a command works on.
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { ClipEntry } from '../../model/types';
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

export function groupSelected(): void {
  const selected = S.selectedClips();
  if (selected.length < 2) return U.toast(I18N.t('tl.selectAtLeast2'));
  S.beginChange();
  const groupId = U.uid();
  for (const { clip } of selected) clip.groupId = groupId;
  S.commitAfter();
  U.toast(`${I18N.t('tl.groupedCount', { n: selected.length })} — ${I18N.t('tl.moveTogetherHint')}`);
}

/** Whole groups dissolve, even when only one of their clips is selected. */
export function ungroupSelected(): void {
  const groups = new Set(S.selectedClips().flatMap(({ clip }) => clip.groupId || []));
  if (groups.size === 0) return U.toast(I18N.t('tl.notGrouped'));
  S.beginChange();
  for (const { clip } of allClips()) if (clip.groupId && groups.has(clip.groupId)) delete clip.groupId;
  S.commitAfter();
  U.toast(I18N.t('tl.ungrouped'));
}
