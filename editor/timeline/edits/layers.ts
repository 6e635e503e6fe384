// Moves pictures in front of others and behind them: the upper track covers the lower.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { ClipEntry, TimelineTrack } from '../../model/types';
import { addLayer, hasRoom } from '../placing/free-layer';
import { addClip, removeClip } from '../placing/track-clips';
import { sayWhyNot, unlockedSelection } from './groups';

type Direction = -1 | 1;

export const isPicture = ({ clip, track }: ClipEntry): boolean =>
  track.type !== 'audio' && clip.type !== 'bg';

/** The next track of the same type that is free there, else a new one right beside the clip's own. */
function layerBeside({ clip, track }: ClipEntry, dir: Direction): TimelineTrack {
  const { tracks } = S.project;
  const from = tracks.indexOf(track);
  for (let i = from + dir; tracks[i]?.type === track.type; i += dir) {
    if (hasRoom(tracks[i], clip)) return tracks[i];
  }
  return addLayer(track.type, dir < 0 ? from : from + 1);
}

/** Moves the selected pictures one layer: -1 to the front, 1 to the back. */
export function moveLayer(dir: Direction): void {
  const rowOf = ({ track }: ClipEntry): number => S.project.tracks.indexOf(track);
  const entries = unlockedSelection()
    .filter(isPicture)
    // The foremost first, so that each frees its place for the next.
    .sort((a, b) => dir * (rowOf(b) - rowOf(a)));
  if (entries.length === 0) return sayWhyNot('tl.selectVisualElement');
  S.edit(() => {
    for (const entry of entries) {
      const layer = layerBeside(entry, dir);
      removeClip(entry);
      addClip(layer, entry.clip);
    }
  });
  redraw('panel');
  U.toast(I18N.t(dir < 0 ? 'tl.movedToTop' : 'tl.movedToBottom'));
}
