// What all speedometers share while a film is read or the region moves.

interface LiveReading {
  /** Source second of the frame. */
  srcT: number;
  v: number | null;
}

export const state = {
  /** Id of the speedometer for which a film is being read. */
  _busy: null as string | null,
  /** Ends that reading. */
  _cancel: false,
  /** The region is being dragged on the picture. */
  _drag: false,
  /** What was read in the shown frame after its region has moved, by the ids of speedometers. */
  _live: new Map<string, LiveReading>(),
};
