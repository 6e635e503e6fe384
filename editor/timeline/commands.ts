// Commands on the selected clips.
import type { Clip, TimelineTrack } from '../model/types';

export function snapToPrevious(_clip: Clip, _track: TimelineTrack): void {
  // not built yet
}

/** Deletes the clip's keys at `time` seconds from its start. */
export function _deleteKf(_clip: Clip, _time: number): void {
  // not built yet
}
