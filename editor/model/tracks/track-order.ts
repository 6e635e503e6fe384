// Keeps pictures above the background track and sound at the bottom, and the user's order within.
import { state } from '../state';
import { defaultTrackName, isBgTrack, makeTrack } from './tracks';
import type { TimelineTrack } from '../types';

/** The groups stand in this order from the top: 0 pictures, 1 background, 2 sound. */
export function _trkGrupa(track: TimelineTrack): 0 | 1 | 2 {
  if (track.type === 'audio') return 2;
  return isBgTrack(track) ? 1 : 0;
}

const isPlaced = (track: TimelineTrack): boolean => state._trkZnane.has(track);
const isText = (track: TimelineTrack): boolean => track.type === 'text' && _trkGrupa(track) === 0;
const isNoText = (track: TimelineTrack): boolean => !isText(track);
const byGroup = (a: TimelineTrack, b: TimelineTrack): number => _trkGrupa(a) - _trkGrupa(b);

/** `reorderTracks` will leave this track where it stands among its group. */
export function knowTrack(track: TimelineTrack): void {
  state._trkZnane.add(track);
}

export function knowAllTracks(): void {
  state.project.tracks.forEach(knowTrack);
}

/**
 * Tracks whose place is settled keep their order. A new one at the top or the bottom of the list goes to
 * the top or the bottom of its kind; a new one between settled tracks stays under the one above it.
 */
export function reorderTracks(): void {
  const tracks = state.project?.tracks;
  if (!tracks) return;
  const firstPlaced = tracks.findIndex(isPlaced);
  const lastPlaced = tracks.findLastIndex(isPlaced);
  const head = firstPlaced < 0 ? tracks : tracks.slice(0, firstPlaced);
  const tail = firstPlaced < 0 ? [] : tracks.slice(lastPlaced + 1);
  const order = tracks.filter(isPlaced).sort(byGroup);

  /** Inserts above the first track that the test accepts, else at the bottom. */
  const putAbove = (track: TimelineTrack, test: (other: TimelineTrack) => boolean): void => {
    const place = order.findIndex(test);
    order.splice(place < 0 ? order.length : place, 0, track);
  };

  let above: TimelineTrack | undefined;
  for (const track of tracks.slice(head.length, lastPlaced + 1)) {
    if (isPlaced(track)) above = track;
    else order.splice(order.indexOf(above!) + 1, 0, track);
  }
  for (const track of head.toReversed()) {
    const group = _trkGrupa(track);
    if (isText(track)) order.unshift(track);
    else putAbove(track, group === 0 ? isNoText : (other) => _trkGrupa(other) >= group);
  }
  for (const track of tail) {
    const group = _trkGrupa(track);
    putAbove(track, isText(track) ? isNoText : (other) => _trkGrupa(other) > group);
  }

  order.sort(byGroup).forEach(knowTrack);
  tracks.splice(0, tracks.length, ...order);
}

/** There is always somewhere to put pictures and sound; true when a track had to be added. */
export function ensureBaseTracks(): boolean {
  const { project } = state;
  if (!project) return false;
  project.tracks ??= [];
  const lacking = (['video', 'audio'] as const).filter(
    (type) => !project.tracks.some((t) => t.type === type),
  );
  project.tracks.push(...lacking.map((type) => makeTrack(type, defaultTrackName(type, 1))));
  if (lacking.length > 0) reorderTracks();
  return lacking.length > 0;
}
