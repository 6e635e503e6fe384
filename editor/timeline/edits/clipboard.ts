// Copies clips to other places of the film.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { TimelineTrack } from '../../model/types';
import { deleteSelected } from './commands';
import { unlockedSelection } from './groups';
import { _compatible, resolveOverlapRipple } from '../placing/overlap';
import { state, type ClipboardEntry } from '../state';
import { addClip, copyClip } from '../placing/track-clips';

/** True when something was copied. */
export function copySelected(): boolean {
  const entries = unlockedSelection();
  if (entries.length === 0) {
    U.toast(I18N.t('tl.selectClipsToCopy'));
    return false;
  }
  const first = Math.min(...entries.map(({ clip }) => clip.start));
  state._clipboard = entries.map(({ clip, track }) => ({
    clip: U.deepClone(clip),
    trackId: track.id,
    offset: clip.start - first,
  }));
  const n = entries.length;
  const count = `${I18N.t('tl.copiedCount', { n })} ${I18N.t(`tl.clipWord${I18N.countForm(n)}`)}`;
  U.toast(`${count} — ${I18N.t('tl.pasteHint')}`);
  return true;
}

export function cutSelected(): void {
  if (copySelected()) deleteSelected();
}

/** The track it came from, else the first that takes it. */
function trackFor({ clip, trackId }: ClipboardEntry): TimelineTrack | undefined {
  const open = S.project.tracks.filter((track) => !track.locked && _compatible(clip, track));
  return open.find(({ id }) => id === trackId) ?? open[0];
}

/** True when something was pasted. */
export function pasteAtPlayhead(): boolean {
  const places = state._clipboard.flatMap((entry) => {
    const track = trackFor(entry);
    return track ? { ...entry, track } : [];
  });
  if (places.length === 0) return false;
  S.beginChange();
  // A copy that must go behind another clip takes those after it along: they keep their order.
  const delays = new Map<TimelineTrack, number>();
  places.sort((a, b) => a.offset - b.offset);
  const pasted = places.map(({ clip, offset, track }) => {
    const start = S.playhead + offset + (delays.get(track) ?? 0);
    const copy = copyClip(clip, { start });
    delete copy.groupId;
    resolveOverlapRipple(track, copy);
    delays.set(track, copy.start - S.playhead - offset);
    addClip(track, copy);
    return copy.id;
  });
  S.commitAfter();
  S.select(pasted);
  U.toast(I18N.t('tl.pasted'));
  return true;
}

/** Each copy follows its clip, and what comes after makes room. */
export function duplicateSelected(): void {
  const entries = S.selectedClips();
  if (entries.length === 0) return;
  S.beginChange();
  const copies = entries.map(({ clip, track }) => {
    const copy = copyClip(clip, { start: endOf(clip) });
    resolveOverlapRipple(track, copy);
    addClip(track, copy);
    return copy.id;
  });
  S.commitAfter();
  S.select(copies);
}
