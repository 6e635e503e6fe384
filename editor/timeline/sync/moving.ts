// Moves clips to their new times with all that belongs to them; the caller holds the edit.
import { endOf } from '../../model/clips/clip-span';
import { goesWith, isSoundOf } from '../../model/clips/detached-sound';
import { S } from '../../model/s';
import type { Clip, ClipEntry, TimelineTrack } from '../../model/types';
import type { Compared } from './state';

type Clips = Pick<Set<Clip>, 'has'>;

/** The clip's group, and the sound that was detached from it. */
function _towarzysze(clip: Clip, skip: Clips): ClipEntry[] {
  return S.project.tracks.flatMap((track) =>
    track.clips
      .filter((other) => other !== clip && !skip.has(other) && goesWith(clip, other))
      .map((other) => ({ clip: other, track })),
  );
}

/** Whether the clip lies on another of the track; those of `skip` will give way. */
const _koliduje = (track: TimelineTrack, clip: Clip, skip?: Clips): boolean =>
  track.clips.some(
    (other) => other !== clip && !skip?.has(other) && S.overlaps(clip.start, endOf(clip), other),
  );

function freeTrackFor({ clip, track: home }: ClipEntry): TimelineTrack {
  const { tracks } = S.project;
  const free = tracks.find(
    (track) => track.type === home.type && S.takesClips(track) && !_koliduje(track, clip),
  );
  if (free) return free;
  const track = S.nextTrack(home.type);
  tracks.splice(tracks.indexOf(home) + 1, 0, track);
  return track;
}

/** Puts a clip that lies on another on a free track, if need be on a new one. */
function _naWolnaSciezke(entry: ClipEntry, skip: Clips): void {
  const { clip, track } = entry;
  if (_koliduje(track, clip, skip)) {
    entry.track = freeTrackFor(entry);
    track.clips = track.clips.filter((other) => other !== clip);
    entry.track.clips.push(clip);
  }
  S.sortTrack(entry.track);
}

/** Every clip moves once, with the first that it belongs to; what belongs to the reference stays. */
function moveTogether(staying: ClipEntry[], chosen: Clips, found: Compared[]): ClipEntry[] {
  const moved = new Map<Clip, ClipEntry>();
  const stays = ({ clip }: ClipEntry): boolean => staying.some((entry) => entry.clip === clip);
  for (const result of found) {
    const { clip } = result.entry;
    const delta = result.start - clip.start;
    const along = _towarzysze(clip, chosen).filter((other) => !stays(other) || isSoundOf(clip, other.clip));
    for (const entry of [result.entry, ...along]) {
      if (moved.has(entry.clip)) continue;
      entry.clip.start += delta;
      moved.set(entry.clip, entry);
    }
    result.delta = delta;
  }
  return [...moved.values()];
}

/**
 * Moves the compared clips to where they play together with the reference. Its pieces stay, unless another would begin
 * before the film. `chosen` are all clips that the command compared.
 */
export function align(references: ClipEntry[], chosen: Clips, found: Compared[]): void {
  const along = references.flatMap(({ clip }) => _towarzysze(clip, chosen));
  const staying = [...new Map([...references, ...along].map((entry) => [entry.clip, entry])).values()];
  let moved = moveTogether(staying, chosen, found);
  const missing = Math.max(0, ...moved.map(({ clip }) => -clip.start));
  if (missing > 0) {
    const rest = staying.filter(({ clip }) => !moved.some((entry) => entry.clip === clip));
    moved = [...rest, ...moved];
    for (const { clip } of moved) clip.start += missing;
    for (const result of found) if (result.czasZdarzenia !== null) result.czasZdarzenia += missing;
  }
  // Two cameras of one track now lie over each other. Each clip gives way to those that have their place.
  const waiting = new Set(moved.map(({ clip }) => clip));
  for (const entry of moved) {
    _naWolnaSciezke(entry, waiting);
    waiting.delete(entry.clip);
  }
}
