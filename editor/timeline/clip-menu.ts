// The menu of a clip's block.
import type { Clip, TimelineTrack } from '../model/types';

export function _clipContextMenu(_event: MouseEvent, _clip: Clip, _track: TimelineTrack): void {
  // not built yet
}
