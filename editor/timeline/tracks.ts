// Commands on whole tracks.
import { S } from '../model/s';
import type { TrackType } from '../model/types';

/** Audio goes to the bottom, everything else to the top; the model puts it in its final place. */
export function addTrack(type: TrackType): void {
  S.beginChange();
  const { tracks } = S.project;
  const n = tracks.filter((track) => track.type === type).length + 1;
  const track = S.makeTrack(type, S.defaultTrackName(type, n));
  if (type === 'audio') tracks.push(track);
  else tracks.unshift(track);
  S.commitAfter();
}
