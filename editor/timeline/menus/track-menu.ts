// The menu of a track's header.
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { TimelineTrack } from '../../model/types';
import { showMenu } from './menu';
import { _trackRange, moveTrack } from '../edits/track-place';

export function _trackMenu(event: MouseEvent, track: TimelineTrack): void {
  if ((event.target as Element).closest('input')) return;
  event.preventDefault();
  const place = S.project.tracks.indexOf(track);
  const [lowest, highest] = _trackRange(track);
  const item = (label: TextKey, target: number, dim: boolean) => ({
    label: I18N.t(label),
    action: () => void moveTrack(track, target),
    dim,
    title: dim ? I18N.t(S._trkGrupa(track) === 1 ? 'tl.trackBgTip' : 'tl.trackGroupTip') : undefined,
  });
  const [isFirst, isLast] = [place <= lowest, place >= highest];
  showMenu(event, [
    { head: track.name },
    item('tl.trackUp', place - 1, isFirst),
    item('tl.trackDown', place + 1, isLast),
    item('tl.trackTop', lowest, isFirst),
    item('tl.trackBottom', highest, isLast),
  ]);
}
