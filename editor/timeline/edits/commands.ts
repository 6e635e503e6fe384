// Commands on the selected clips.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { fmtTime } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { censorWarning } from '../cutting/left-censors';
import { AudioSync } from '../sync/audio-sync';
import { sayWhyNot, unlockedSelection } from './groups';
import { scrollToPlayhead } from '../view/playhead';
import { removeClip } from '../placing/track-clips';

export function deleteSelected(): void {
  const entries = unlockedSelection();
  if (entries.length === 0) return sayWhyNot();
  S.edit(() => entries.forEach(removeClip));
  S.select([]);
}

/** Seconds that count as no distance. */
const TOUCHING = 0.0005;

/** Moves the clip back to the end of the one before, or to the start; its group stays. */
export function snapToPrevious(clip: Clip, track: TimelineTrack): void {
  if (track.locked) return;
  const before = track.clips.filter((other) => other !== clip && other.start < clip.start);
  const target = Math.max(0, ...before.map(endOf));
  const distance = clip.start - target;
  if (distance < -TOUCHING) return;
  const isFirst = before.length === 0;
  if (distance <= TOUCHING) return U.toast(I18N.t(isFirst ? 'tl.alreadyAtStart' : 'tl.alreadyAdjacent'));
  const warning = censorWarning(new Map([[clip, target]]));
  S.edit(() => {
    clip.start = target;
    S.sortTrack(track);
  });
  U.toast(I18N.t(isFirst ? 'tl.snappedToStart' : 'tl.snappedToPrevious') + warning, warning !== '');
}

/** Lines the selected clips up by their sound, and shows the place where the user can hear it. */
export async function syncSelected(): Promise<void> {
  const before = S.playhead;
  await AudioSync.syncSelected();
  if (S.playhead !== before) scrollToPlayhead();
}

/** Deletes the clip's keys at `time` seconds from its start. */
export function _deleteKf(clip: Clip, time: number): void {
  if (!Object.keys(clip.kf).some((property) => KF.at(clip, property, time)))
    return U.toast(I18N.t('tl.kfNoneHere'), true);
  S.edit(() => KF.removeAllAt(clip, time));
  redraw('panel');
  U.toast(I18N.t('tl.kfRemoved', { t: fmtTime(time) }));
}
