// The rows of the tracks.
import { U } from '../base/u';
import { S } from '../model/s';
import type { TimelineTrack } from '../model/types';
import { _clipEl } from './blocks';
import { state } from './state';

/** The common frame of a track's row and its header, which have the same height and tint. */
export function trackBox(track: TimelineTrack, className: string): HTMLElement {
  const box = U.el('div', className);
  box.classList.toggle('compact', S.isBgTrack(track) || S.isLogoTrack(track));
  box.dataset.type = track.type;
  box.dataset.track = track.id;
  return box;
}

function row(track: TimelineTrack): HTMLElement {
  const box = trackBox(track, 'track-row');
  box.classList.toggle('locked', track.locked);
  box.classList.toggle('hidden-track', track.hidden);
  box.append(...track.clips.map((clip) => _clipEl(clip, track)));
  return box;
}

export function renderTracks(): void {
  state.els.tracks.replaceChildren(...S.project.tracks.map(row));
}
