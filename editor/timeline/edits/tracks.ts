// Commands on whole tracks.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { TrackType } from '../../model/types';
import { _nowaSciezka } from '../placing/overlap';

/** Audio goes to the bottom, everything else to the top; the model puts it in its final place. */
export function addTrack(type: TrackType): void {
  const track = _nowaSciezka(type);
  S.edit(() => {
    if (type === 'audio') S.project.tracks.push(track);
    else S.project.tracks.unshift(track);
  });
}

/** There always remains somewhere to put pictures and sound. */
export function removeEmptyTracks(): void {
  const { tracks } = S.project;
  const empty = tracks.filter(({ locked, clips }) => !locked && clips.length === 0);
  const kept = (['video', 'audio'] as const).flatMap((type) => {
    const ofType = tracks.filter((track) => track.type === type);
    return ofType.every((track) => empty.includes(track)) ? ofType.slice(0, 1) : [];
  });
  const gone = empty.filter((track) => !kept.includes(track));
  const n = gone.length;
  if (n === 0) return U.toast(I18N.t('tl.noEmptyTracks'));
  S.edit(() => (S.project.tracks = tracks.filter((track) => !gone.includes(track))));
  const word = I18N.t(`tl.emptyTrackWord${I18N.countForm(n)}`);
  const notice = I18N.t('tl.emptyTracksRemoved', { n, word });
  U.toast(kept.length > 0 ? `${notice} ${I18N.t('tl.baseTracksKept')}` : notice);
}
