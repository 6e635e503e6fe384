// The block of a clip on its track's row.
import type { Clip, TimelineTrack } from '../model/types';

export function _clipEl(_clip: Clip, _track: TimelineTrack): HTMLElement {
  // not built yet
  return document.createElement('div');
}
