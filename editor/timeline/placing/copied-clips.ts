// Finds tracks for copied clips, whose own may be locked, gone or in another project.
import { endOf, type Span } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { ClipEntry, TimelineTrack } from '../../model/types';
import type { ClipboardEntry } from '../state';
import { addLayer, freeLayer, hasRoom } from './free-layer';
import { _compatible, trackTypesFor } from './overlap';

/** Its own track alone if that takes the clip back, else all that take it. */
function tracksFor({ clip, trackId }: ClipboardEntry): TimelineTrack[] {
  const tracks = S.project.tracks.filter((track) => _compatible(clip, track));
  const own = tracks.find(({ id, locked }) => id === trackId && !locked);
  return own ? [own] : tracks.filter(S.takesClips);
}

const isAway = (entry: ClipboardEntry): number => Number(tracksFor(entry)[0]?.id !== entry.trackId);

const rowOf = ({ trackId }: ClipboardEntry): number => S.project.tracks.findIndex(({ id }) => id === trackId);

/** The nearest one above that is free then and none of `skip`, or a new one. */
function trackOver(track: TimelineTrack, span: Span, skip: TimelineTrack[]): TimelineTrack {
  const { tracks } = S.project;
  const row = tracks.indexOf(track);
  const isFree = (other: TimelineTrack): boolean =>
    other.type === track.type && !skip.includes(other) && hasRoom(other, span);
  return tracks.slice(0, row).findLast(isFree) ?? addLayer(track.type, row);
}

/**
 * Gives each clip the first of its tracks. Where another of them lies there at that time, it gets a new one above or
 * below, as they lay before. The earliest come first, to begin at `time`. There must be a kind of track for each; the
 * caller holds the edit.
 */
export function withTracks(entries: readonly ClipboardEntry[], time: number): ClipEntry[] {
  const isTaken = ({ clip, offset }: ClipboardEntry, track: TimelineTrack): boolean =>
    !S.isFree(track, time + offset, clip.duration);
  const pushesFilm = entries.some((entry) => {
    const [home] = tracksFor(entry);
    return home?.type === 'video' && !S.isCensor(entry.clip) && isTaken(entry, home);
  });
  const placed: (ClipboardEntry & ClipEntry)[] = [];
  // Who has its own track can't give way.
  for (const entry of entries.toSorted((a, b) => isAway(a) - isAway(b) || rowOf(a) - rowOf(b))) {
    const { clip } = entry;
    const tracks = tracksFor(entry);
    const rivals = placed.filter(
      (other) => tracks.includes(other.track) && S.overlaps(clip.start, endOf(clip), other.clip),
    );
    // It stays below those that covered it.
    const over = rivals.filter((rival) => rowOf(rival) <= rowOf(entry)).map((rival) => rival.track);
    const below = tracks.slice(tracks.findLastIndex((other) => over.includes(other)) + 1);
    let track = below.find((free) => !rivals.some((rival) => rival.track === free));
    if (tracks.length === 0) track = freeLayer(trackTypesFor(clip)[0], clip, 0, S.project.tracks.length);
    else if (!track) {
      const beside = rivals.at(-1)!;
      const row = S.project.tracks.indexOf(beside.track);
      track = addLayer(beside.track.type, rowOf(entry) < rowOf(beside) ? row : row + 1);
    }
    // It would push another one off its film, unless that is pushed too.
    if (S.isCensor(clip) && !pushesFilm && isTaken(entry, track)) {
      const skip = rivals.map((rival) => rival.track);
      track = trackOver(track, { ...clip, start: time + entry.offset }, skip);
    }
    placed.push({ ...entry, track });
  }
  return placed.sort((a, b) => a.offset - b.offset);
}
