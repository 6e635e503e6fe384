// Moves whole tracks up and down among their kind.
import { clamp } from '../../base/values/numbers';
import { S } from '../../model/s';
import type { TimelineTrack } from '../../model/types';

/** The lowest and the highest index that the track can have; the background track can't move. */
export function _trackRange(track: TimelineTrack): [lowest: number, highest: number] {
  const { tracks } = S.project;
  const group = S._trkGrupa(track);
  if (group === 1) return [tracks.indexOf(track), tracks.indexOf(track)];
  const isOfGroup = (other: TimelineTrack): boolean => S._trkGrupa(other) === group;
  return [tracks.findIndex(isOfGroup), tracks.findLastIndex(isOfGroup)];
}

/** Goes as far as the track's range allows; false when it stays where it is. */
export function moveTrack(track: TimelineTrack, target: number): boolean {
  const { tracks } = S.project;
  const from = tracks.indexOf(track);
  if (from < 0) return false;
  const to = clamp(Math.round(target), ..._trackRange(track));
  if (to === from) return false;
  S.edit(() => {
    // Else the order rule would take the tracks for new ones and sort them.
    S.knowAllTracks();
    tracks.splice(to, 0, ...tracks.splice(from, 1));
  });
  return true;
}
