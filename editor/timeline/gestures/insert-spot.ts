// A clip dragged onto the border between two tracks gets a new track there.
import { S } from '../../model/s';
import type { Clip, TimelineTrack, TrackType } from '../../model/types';
import { _compatible } from '../placing/overlap';

export interface TrackInsertSpot {
  /** The new track's place in the list. */
  idx: number;
  type: TrackType;
}

/** Height of the band at a border, in pixels. */
const WSTAW_PAS_PX = 7;
/** Pixels that the mouse must have moved up or down before the bands work. */
export const WSTAW_MIN_DY = 10;
/** Low rows keep most of their height for themselves. */
const LARGEST_SHARE = 0.22;

/** Null where the clip's kind can't lie, and between the background and logo tracks. */
export function _miejsceWstawienia(clip: Clip, idx: number, current: TimelineTrack): TrackInsertSpot | null {
  const neighbours = S.project.tracks.slice(Math.max(0, idx - 1), idx + 1);
  if (neighbours.every((track) => S.isBgTrack(track) || S.isLogoTrack(track))) return null;
  const types = neighbours.filter((track) => _compatible(clip, track)).map((track) => track.type);
  if (types.length === 0) return null;
  return { idx, type: types.includes(current.type) ? current.type : types[0] };
}

/** The border whose band holds the mouse, as the place of a new track there. */
export function borderAt(y: number, row: DOMRect, index: number): number | null {
  const band = Math.min(WSTAW_PAS_PX, row.height * LARGEST_SHARE);
  if (y < row.top + band) return index;
  return y >= row.bottom - band ? index + 1 : null;
}
