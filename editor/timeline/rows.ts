// The rows of the tracks.
import { S } from '../model/s';
import type { TimelineTrack } from '../model/types';
import { isCompact } from './headers';
import { state } from './state';

function row(track: TimelineTrack): HTMLElement {
  const element = document.createElement('div');
  element.className = 'track-row';
  element.classList.toggle('compact', isCompact(track));
  element.classList.toggle('locked', track.locked);
  element.classList.toggle('hidden-track', track.hidden);
  element.dataset.type = track.type;
  element.dataset.track = track.id;
  // not built yet: the clip blocks
  return element;
}

export function renderTracks(): void {
  state.els.tracks.replaceChildren(...S.project.tracks.map(row));
}
