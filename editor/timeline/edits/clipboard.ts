// Copies clips to other places of the film.
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { fmtTime } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { ColorGrade } from '../../image/grading/color-grade';
import { endOf } from '../../model/clips/clip-span';
import { isSoundOf } from '../../model/clips/detached-sound';
import { mediaIn } from '../../model/clips/media-use';
import { withChildren } from '../../model/clips/walk';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import { Playback } from '../../playback/playback';
import { deleteSelected } from './commands';
import { sayWhyNot, unlockedSelection } from './groups';
import { frames } from '../kinds';
import { withTracks } from '../placing/copied-clips';
import { trackTypesFor } from '../placing/overlap';
import { insertTogether, placeTogether } from '../placing/together';
import { copyEntries } from '../placing/track-clips';
import { state } from '../state';

/** True when something was copied. */
export function copySelected(): boolean {
  const entries = unlockedSelection();
  if (entries.length === 0) {
    U.toast(I18N.t('tl.selectClipsToCopy'));
    return false;
  }
  const first = Math.min(...entries.map(({ clip }) => clip.start));
  const { tracks } = S.project;
  // Another project lacks the tracks: there the order says what covers what.
  entries.sort((a, b) => tracks.indexOf(a.track) - tracks.indexOf(b.track));
  state._clipboard = entries.map(({ clip, track }) => ({
    clip: deepClone(clip),
    trackId: track.id,
    offset: clip.start - first,
    ratio: S.project.ratio,
  }));
  for (const clip of withChildren(state._clipboard.map((entry) => entry.clip))) ColorGrade.takeLut(clip);
  const n = entries.length;
  const count = `${I18N.t('tl.copiedCount', { n })} ${I18N.t(`tl.clipWord${I18N.countForm(n)}`)}`;
  U.toast(`${count} — ${I18N.t('tl.pasteHint')}`);
  return true;
}

export function cutSelected(): void {
  if (copySelected()) deleteSelected();
}

/** Compound clips without their films, and sound without its file, would be empty. */
const hasFiles = (clip: Clip): boolean =>
  [...withChildren([clip])].every(({ mediaId }) => !mediaId || S.mediaById(mediaId));

/** True when something was pasted. */
export function pasteAtPlayhead(): boolean {
  const entries = state._clipboard.filter(({ clip }) => trackTypesFor(clip).length > 0 && hasFiles(clip));
  const lost = state._clipboard.length - entries.length;
  const left = (n: number): string[] => (n > 0 ? [I18N.t('tl.pasteNoMedia', { n })] : []);
  if (entries.length === 0) {
    left(lost).forEach((text) => U.toast(text));
    return false;
  }
  const time = Playback.editTime();
  const wanted = time + Math.min(...entries.map(({ offset }) => offset));
  const { copies, start } = S.edit(() => {
    const copied = copyEntries(withTracks(entries, time));
    for (const { clip } of copied) delete clip.groupId;
    for (const clip of withChildren(copied.map((entry) => entry.clip))) ColorGrade.keepLut(clip);
    frames.turnCopies(copied, entries[0].ratio);
    return { copies: copied, start: placeTogether(copied, wanted) };
  });
  S.select(copies.map(({ clip }) => clip.id));
  const pasted = start === wanted ? I18N.t('tl.pasted') : I18N.t('tl.pastedAt', { t: fmtTime(start) });
  // Widgets have come without the pictures that this project lacks.
  const shown = new Set([...withChildren(copies.map(({ clip }) => clip))].flatMap(mediaIn));
  const pictures = [...shown].filter((id) => !S.mediaById(id)).length;
  U.toast([pasted, ...left(lost + pictures)].join('\n'));
  return true;
}

/** Of a group, or a video and its sound. */
const belongTogether = (a: Clip, b: Clip): boolean =>
  (!!a.groupId && a.groupId === b.groupId) ||
  ((isSoundOf(a, b) || isSoundOf(b, a)) && S.overlaps(a.start, endOf(a), b));

function inSets(entries: ClipEntry[]): ClipEntry[][] {
  let sets: ClipEntry[][] = [];
  for (const entry of entries) {
    const takesIt = (set: ClipEntry[]): boolean => set.some(({ clip }) => belongTogether(clip, entry.clip));
    const set = [...sets.filter(takesIt).flat(), entry];
    sets = [...sets.filter((other) => !takesIt(other)), set];
  }
  return sets;
}

/** Each copy begins where its clip ends, or the last of those that belong with it; what follows makes room. */
export function duplicateSelected(): void {
  const entries = unlockedSelection();
  if (entries.length === 0) return sayWhyNot();
  const sets = inSets(entries);
  // Before any is added, since that may push the clips of the next set apart.
  const copies = sets.map(copyEntries);
  S.edit(() => {
    for (const [i, set] of sets.entries())
      insertTogether(copies[i], Math.max(...set.map(({ clip }) => endOf(clip))));
  });
  S.select(copies.flat().map(({ clip }) => clip.id));
}
