// Finds a track for a clip that comes to the tracks anew; a picture covers no others by it.
import type { Span } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { TimelineTrack, TrackType } from '../../model/types';
import { _nowaSciezka } from './overlap';

/** Adds a track at this row, where it stays; the caller holds the edit. */
export function addLayer(type: TrackType, row: number): TimelineTrack {
  const layer = _nowaSciezka(type);
  S.project.tracks.splice(row, 0, layer);
  S.knowTrack(layer);
  return layer;
}

/** Whether the program may put a clip there, and nothing has to move for it. */
export const hasRoom = (track: TimelineTrack, { start, duration }: Span): boolean =>
  S.takesClips(track) && S.isFree(track, start, duration);

/** What a track leaves out of the film. */
export type LeftOut = Pick<TimelineTrack, 'muted' | 'hidden'>;
const NOTHING: LeftOut = { muted: false, hidden: false };

/**
 * The first track from row `from` to before row `to` that is free there and leaves out the same, else a new one; the
 * caller holds the edit.
 */
export function freeLayer(
  type: TrackType,
  span: Span,
  from: number,
  to: number,
  { muted, hidden } = NOTHING,
): TimelineTrack {
  const { tracks } = S.project;
  const isLike = (track: TimelineTrack): boolean =>
    track.type === type && track.muted === muted && track.hidden === hidden;
  // Hidden tracks take no clips but those that are to be hidden too.
  const free = tracks
    .slice(from, to)
    .find((track) => isLike(track) && hasRoom({ ...track, ...NOTHING }, span));
  if (free) return free;
  // Pictures stay below the texts that stand there.
  const below = tracks.findIndex((track, row) => row >= from && (type === 'text' || track.type !== 'text'));
  const layer = addLayer(type, type === 'audio' || below < 0 ? tracks.length : below);
  return Object.assign(layer, { muted, hidden });
}

/** A video track on which a picture from `track` covers what it covered before, and nothing else. */
export function videoLayerFor(track: TimelineTrack, span: Span): TimelineTrack {
  const { tracks } = S.project;
  const own = track.type === 'audio' ? 0 : tracks.indexOf(track);
  const isTaken = (other: TimelineTrack): boolean => !S.isFree(other, span.start, span.duration);
  const above = tracks.findLastIndex((other, row) => row < own && isTaken(other));
  const below = tracks.findIndex((other, row) => row > own && other.type === 'video' && isTaken(other));
  return freeLayer('video', span, above + 1, below < 0 ? tracks.length : below);
}
