// Finds a text track on which a new title, sticker or shape is seen whole, in front of the film.
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { addLayer, hasRoom } from './free-layer';
import { _compatible } from './overlap';

/** The first free one from the top, but none of `skip`; null when there is none. */
export function freeTextTrack(
  start: number,
  duration: number,
  skip: readonly TimelineTrack[] = [],
): TimelineTrack | null {
  const { tracks } = S.project;
  const film = tracks.findIndex(({ type }) => type === 'video');
  const above = film < 0 ? tracks : tracks.slice(0, film);
  const isFree = (track: TimelineTrack): boolean =>
    track.type === 'text' && !skip.includes(track) && hasRoom(track, { start, duration });
  return above.find(isFree) ?? null;
}

/** Adds a track above all others, named "Text 2" and so on unless told otherwise; the caller holds the edit. */
export function newTopTextTrack(name?: string): TimelineTrack {
  const track = addLayer('text', 0);
  if (name) track.name = name;
  return track;
}

/** Behind a censor it would be hidden too, and a magnifier would show what the censor hides; texts are read on shapes. */
const mustCover = (clip: Clip, other: Clip): boolean =>
  clip.type !== 'censor' && (S.isCensor(other) || (clip.type === 'text' && other.type === 'shape'));

/**
 * For a new clip: the track that it was dropped on if it fits there, else a free one in front of the film and of the
 * censors of its time, for a text also in front of shapes; the caller holds the edit.
 */
export function textTrackFor(clip: Clip, droppedOn?: string, newName?: string): TimelineTrack {
  const { tracks } = S.project;
  const wish = tracks.find(({ id }) => id === droppedOn);
  if (wish && _compatible(clip, wish) && hasRoom(wish, clip)) return wish;
  const isCovered = (other: Clip): boolean =>
    mustCover(clip, other) && S.overlaps(clip.start, endOf(clip), other);
  const row = tracks.findIndex(({ clips }) => clips.some(isCovered));
  const behind = row < 0 ? [] : tracks.slice(row);
  return freeTextTrack(clip.start, clip.duration, behind) ?? newTopTextTrack(newName);
}
